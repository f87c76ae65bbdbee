using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.EventBoard;

/// <summary>The foot of the event's wall: the lens that aims and fires, its count of shots, and Dwindle, who looks on.</summary>
public sealed class EventLaser : UiComponent
{
    private const float TurnSeconds = 0.1f;
    private const float RaySeconds = 0.12f;
    private const float RayWidth = 56;
    private const float EmptyLight = 0.6f;

    private UiRect trs_Mount = null!;
    private Image sp_Lens = null!;
    private UiRect sp_Ray = null!;
    private Animator trs_Dwindle = null!;
    private Image sp_Dwindle = null!;
    private SceneObject txt_Lasers = null!;
    private SceneObject txt_NoLasers = null!;

    /// <summary>Radians, anticlockwise from pointing up.</summary>
    private float _turn;

    private Tween? _turning;
    private Tween? _fading;

    public bool IsCharged
    {
        get;
        set
        {
            var light = (field = value) ? 1 : EmptyLight;

            sp_Lens.Color = new Color(light, light, light, 1);
            txt_Lasers.SetActive(value);
            txt_NoLasers.SetActive(!value);
            Calm();
        }
    }

    private Animator Look => Object.Get<Animator>()!;

    public void TurnTo(Vector2 canvasPoint)
    {
        _turning?.Kill();
        _turning = this.Tween(_turn, TurnFor(canvasPoint), TurnSeconds, Clock.Scaled, Turn);
        Sounds.Play("ui.notch");
    }

    public void Fire(Vector2 canvasPoint)
    {
        _turning?.Kill();
        _fading?.Kill();
        Turn(TurnFor(canvasPoint));

        sp_Ray.Object.SetActive(true);
        sp_Ray.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, _turn + MathF.PI / 2);
        sp_Ray.Size = new Vector2(WayTo(canvasPoint).Length(), RayWidth);

        _fading = this.Tween(RayWidth, 0, RaySeconds, Clock.Scaled, width => sp_Ray.Height = width, Ease.InQuad)
            .OnComplete(() => sp_Ray.Object.SetActive(false));

        Look.Play("shot", 0);
        Sounds.Play("ship.laser");
    }

    /// <summary>Shows that there is no shot to fire.</summary>
    public void Refuse()
    {
        Look.Play("refused", 0);
        Sounds.Play("ui.locked");
    }

    /// <param name="isGreat">Dwindle also blazes, until he is calmed.</param>
    public void Cheer(bool isGreat)
    {
        trs_Dwindle.Play("hop", 0);

        if (isGreat)
            sp_Dwindle.Show("mascot/blazing");
    }

    public void Calm() => sp_Dwindle.Show(IsCharged ? "mascot/glowing" : "mascot/guttering");

    private Vector2 WayTo(Vector2 canvasPoint) => canvasPoint - trs_Mount.CanvasBounds.Centre;

    private float TurnFor(Vector2 canvasPoint) => MathF.Atan2(-WayTo(canvasPoint).X, WayTo(canvasPoint).Y);

    private void Turn(float radians) => trs_Mount.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, _turn = radians);
}
