using Kav.Sound;

namespace Kav.Ui.Framework;

/// <summary>A view that lies over the others until it is closed. Its child PopupFrame, if it has one, grows in and shrinks away.</summary>
public class UiPopup : UiBase
{
    private static readonly Curve show = new(new CurveKey(0, 0, 0, 1.5f), new CurveKey(1, 1, -0.5f));
    private static readonly Curve hide = new(new CurveKey(0, 0, 0, -0.5f), new CurveKey(1, 1, 1.5f));

    [Child("PopupFrame")]
    protected UiRect? frame;

    private Tween? windowFadeInOutTween;

    /// <summary>How its opener takes it away once <see cref="OnHideAsync"/> has ended.</summary>
    public Action<UiPopup>? actClose { get; set; }

    /// <summary>Whether it is a remark beside the open panel, which stays usable and in sight.</summary>
    public virtual bool IsRemark => false;

    /// <summary>Whether its gold button decides nothing, but goes on to the next page or closes.</summary>
    public virtual bool OnlyTells => false;

    protected virtual string? OpeningSound => "ui.popup.open";

    protected virtual string? ClosingSound => "ui.popup.close";

    public virtual bool PopupEscapeKeyAvailable() => true;

    public virtual Task OnPopupEscapeAsync(Action<UiBase>? finished = null) => OnHideAsync(UiManager.Instance.fadeDuration, finished);

    /// <summary>What a close button does: the same as the back key.</summary>
    public void Close() => OnHideAsync(UiManager.Instance.fadeDuration).Forget();

    public override void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        if (!Object.ActiveSelf)
            ScaleFrame(0, show, 0);

        if (!IsShown)
            Play(OpeningSound);

        ScaleFrame(1, show, duration);
        base.OnShow(duration, finished, data);
    }

    public override async Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        if (IsShown)
            Play(ClosingSound);

        ScaleFrame(0, hide, duration);
        await base.OnHideAsync(duration, finished);

        if (!Object.ActiveSelf)
            actClose?.Invoke(this);
    }

    private static void Play(string? sound)
    {
        if (sound is not null)
            Sounds.Play(sound);
    }

    private void ScaleFrame(float scale, Curve curve, float seconds)
    {
        windowFadeInOutTween?.Kill();

        if (frame == null)
            return;

        var (target, from, to) = (frame.Object, frame.Object.LocalScale, new Vector3(scale));

        if (seconds <= 0)
            Apply(1);
        else
            windowFadeInOutTween = this.Tween(curve.At, seconds, Clock.Unscaled, Apply);

        void Apply(float share) => target.LocalScale = Vector3.Lerp(from, to, share);
    }
}
