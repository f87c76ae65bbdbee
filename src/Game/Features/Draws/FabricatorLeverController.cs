using Kav.Sound;

namespace Kav.Features.Draws;

/// <summary>The handle of the fabricator's lever. Dragged down to its stop it starts a draw; let go earlier, it springs back.</summary>
/// <remarks>Heights are canvas units above the stop.</remarks>
public sealed class FabricatorLeverController : TouchArea, IDragsAtOnce
{
    private const float StickFactor = 0.35f;
    private const float StickStop = -37;
    private const float Growth = 0.12f;
    private const float CompleteBelow = 1;

    /// <summary>Share of the way over which the stop draws the handle in.</summary>
    private const float Catch = 0.1f;

    private const int Notches = 8;
    private const float SpringSeconds = 0.35f;
    private const float PullSeconds = 0.4f;
    private const float NodTravel = 90;
    private const float NodSeconds = 0.5f;
    private const float ShortestPull = 4;

    private List<SceneObject> leverCompleteEffect = null!;
    private UiRect stick = null!;
    private Image _strain = null!;

    private bool isDragging;
    private bool isWaitingReset;
    private Vector2 initialObjectPosition;
    private Vector2 stickOriginPos;
    private int _notch;

    private Fabricator fabricator => field ??= Object.InParents<Fabricator>()!;

    /// <summary>Goods can arrive meanwhile, and must not wake what rests until it is let go.</summary>
    public bool IsHeld => isDragging;

    private bool IsAtStop => Rect.AnchoredPosition.Y <= CompleteBelow;

    public override void OnPointerDown(PointerEvent pointer) => Grip();

    public override bool TakesDrag(PointerEvent pointer) => true;

    public override void OnDrag(PointerEvent pointer) => Move(pointer.Travel.Y);

    public override void OnPointerUp(PointerEvent pointer) => LetGo();

    /// <summary>Pulls the lever to its stop as a hand would.</summary>
    public void PullDown()
    {
        if (!isDragging && Grip())
            this.Tween(0, -initialObjectPosition.Y, PullSeconds, Clock.Unscaled, Move, Ease.InQuad).OnComplete(LetGo);
    }

    /// <summary>Whether the lever is now in hand.</summary>
    private bool Grip()
    {
        if (!fabricator.IsSelectedBtn() || isWaitingReset)
            return false;

        this.KillTweens();
        Pull(0);
        fabricator.HoldFrame(true);
        fabricator.SetDownArrow(false);
        Sounds.Play("ui.tap");
        return isDragging = true;
    }

    private void Move(float travel)
    {
        if (!isDragging)
            return;

        fabricator.SetToggleBtnActive(false);

        var notch = (int)(Pull(travel) * Notches);

        if (IsAtStop && !leverCompleteEffect[0].ActiveSelf)
            Sounds.Play("fab.lever");
        else if (notch != _notch)
            Sounds.Play("fab.ratchet", pitch: 1 + (float)notch / Notches);

        _notch = notch;
        leverCompleteEffect.ForEach(effect => effect.SetActive(IsAtStop));
    }

    private void LetGo()
    {
        if (!isDragging)
            return;

        (isDragging, isWaitingReset) = (false, true);
        fabricator.SetDownArrow(true);

        if (IsAtStop && fabricator.IsSelectedBtn())
        {
            fabricator.ActiveMachine();
            return;
        }

        var travel = Rect.AnchoredPosition.Y - initialObjectPosition.Y;

        Reset();

        if (travel > -ShortestPull)
            Nod();
        else
            this.Tween(travel, 0, SpringSeconds, Clock.Unscaled, left => Pull(left), Ease.OutBounce);
    }

    /// <summary>Shows someone who only clicks which way the lever goes.</summary>
    private void Nod()
    {
        if (isDragging || isWaitingReset)
            return;

        this.KillTweens();
        Sounds.Play("fab.ratchet");
        this.Tween(0, MathF.PI, NodSeconds, Clock.Unscaled, swing => Pull(-NodTravel * MathF.Sin(swing)));
    }

    /// <summary>Puts the lever at rest, ready for the next pull.</summary>
    public void Reset()
    {
        (isDragging, isWaitingReset, _notch) = (false, false, 0);
        fabricator.SetToggleBtnActive(true);
        fabricator.HoldFrame(false);
        leverCompleteEffect.ForEach(effect => effect.SetActive(false));
        Pull(0);
    }

    protected override void OnCreated() => (initialObjectPosition, stickOriginPos) = (Rect.AnchoredPosition, stick.AnchoredPosition);

    /// <summary>Poses the lever for a pointer that has moved so far up, and answers the share of the way to the stop.</summary>
    private float Pull(float travel)
    {
        var height = Math.Clamp(initialObjectPosition.Y + travel, 0, initialObjectPosition.Y);

        if (height < Catch * initialObjectPosition.Y)
            height = 0;

        var root = Math.Clamp(stickOriginPos.Y + StickFactor * travel, StickStop, stickOriginPos.Y);
        var share = 1 - height / initialObjectPosition.Y;
        var scale = 1 + Growth * share;

        // The stick swings towards the viewer, and so looks shorter.
        stick.SizeDelta = stick.SizeDelta with { Y = (height - root) / scale };
        (Rect.AnchoredPosition, stick.AnchoredPosition) = (initialObjectPosition with { Y = height }, stickOriginPos with { Y = root });
        Object.LocalScale = stick.Object.LocalScale = new Vector3(scale);
        _strain.Alpha = share * share;
        return share;
    }
}
