using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Popups;

/// <summary>A popup that comes and goes by states of its own animator, with the input locked meanwhile.</summary>
/// <remarks>Its buttons and the back key all close it the same way, and closed it is destroyed.</remarks>
public abstract class AnimatedPopup : UiPopup
{
    private bool _isLeaving;

    /// <summary>Without one, the popup comes and goes at once.</summary>
    protected virtual Animator? popupAnimator => Object.Get<Animator>();

    protected virtual string AppearState => "appear";

    protected virtual string DisappearState => "disappear";

    // The base would play it only once the popup has gone.
    protected sealed override string? ClosingSound => null;

    public override void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        _isLeaving = false;
        Object.SetAsLastSibling();
        base.OnShow(0, finished, data);
        PlayLocked(AppearState).Forget();
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null) => OnHideAsync(duration, finished).Forget();

    public override async Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        if (_isLeaving)
            return;

        _isLeaving = true;
        Sounds.Play("ui.popup.close");
        await PlayLocked(DisappearState);

        if (this != null && _isLeaving)
            await base.OnHideAsync(0, finished);
    }

    private async Task PlayLocked(string state)
    {
        using var busy = EventSystemScope.Lock();

        if (popupAnimator is { } animator)
            await animator.PlayAsync(state);
    }
}
