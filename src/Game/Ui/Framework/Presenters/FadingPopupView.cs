namespace Kav.Ui.Framework;

/// <summary>A tagged popup that leaves by playing its elements' entrances backwards, and takes no presses meanwhile.</summary>
public class FadingPopupView : CPopupView
{
    public override void Disappear() => Leave().Forget();

    private async Task Leave()
    {
        using var busy = EventSystemScope.Lock();

        await this.DelaySeconds(UiClips.PlayAll(Object, ClipSet.Disappear), Clock.Unscaled);
        base.Disappear();
    }
}
