using Engine.Animation;
using Kav.Features.Scanner.Effects;
using Kav.Sound;

namespace Kav.Features.EventBoard;

// A freed jewel on its way from the wall to its socket.
public sealed partial class ScannerEventGame
{
    private const float ShownScale = 1.5f;

    private SceneObject jewelMovingParent = null!;
    private UiRect trs_Halo = null!;

    private static void Place(UiRect rect, Vector2 canvasPoint) => rect.AnchoredPosition = rect.PlaceOf(canvasPoint);

    private Tween Resize(UiRect rect, float scale, float seconds) =>
        this.Tween(rect.Object.LocalScale.X, scale, seconds, Clock.Scaled, size => Scale(rect, size), Ease.OutQuint);

    private async Task FlyToSlot(UiRect jewel, UiRect dest)
    {
        await this.Delay(100, Clock.Scaled);
        Lift(jewel);
        trs_Laser.Cheer(isGreat: true);
        Sounds.Play("reward.rare");

        await Resize(jewel, ShownScale, 0.5f);
        await this.Tween(Punch, 0.5f, Clock.Scaled, swing => Scale(jewel, ShownScale + 0.1f * swing));

        Sounds.Play("reward.fly");
        var target = dest.CanvasBounds.Centre;
        _ = this.FlyTo(trs_Halo, target, 0.4f, Ease.OutQuint);
        _ = Resize(trs_Halo, 0.4f, 0.4f);
        _ = Resize(jewel, 0.6f, 0.4f);
        await this.FlyTo(jewel, target, 0.4f, Ease.OutQuint);

        SetInto(dest, jewel, jewel.Object.LocalScale.X / trs_Found.LocalScale.X);
        trs_Halo.Object.SetActive(false);
        await this.Delay(300, Clock.Scaled);
        await Resize(jewel, 0.75f, 0.2f);
        await Resize(jewel, FoundScale, 0.1f);

        dest.Object.Get<Animator>()!.Play("hit", 0);
        stoneMachine.Play("hit", 0);
        trs_Laser.Calm();
        Sounds.Play("grow.equip");

        static float Punch(float time) => float.SinPi(3 * time) * (1 - time);
    }

    /// <summary>Takes the jewel out of the wall, where it is seen, and lights the halo behind it.</summary>
    private void Lift(UiRect jewel)
    {
        var place = jewel.CanvasBounds.Centre;

        jewel.Object.SetParent(jewelMovingParent);
        Scale(jewel, trs_Wall.Object.LocalScale.X);
        Place(jewel, place);

        trs_Halo.Object.SetActive(true);
        Scale(trs_Halo, 1);
        Place(trs_Halo, place);
    }
}
