using Engine.Animation;

namespace Kav.Features.Scanner.Reels;

/// <summary>The mark on a symbol that charges the event's gauge if the symbol wins.</summary>
public sealed partial class CScanEventIconPresenter : Presenter<CScanEventIconView>
{
    public UiRect Rect => View.EventIcon.Object.Get<UiRect>()!;

    public void PlayIconAppear()
    {
        View.EventIcon.Object.SetActive(true);
        PlayIfShown("appear");
    }

    public void PlayIconHit() => PlayIfShown("hit");

    public void IconOff() => View.EventIcon.Object.SetActive(false);

    private void PlayIfShown(string state)
    {
        if (View.EventIcon.Object.ActiveSelf)
            View.EventIcon.Play(state, 0);
    }
}

/// <summary>A cell's event mark.</summary>
public sealed class CScanEventIconView : View
{
    public Animator EventIcon { get; private set; } = null!;
}
