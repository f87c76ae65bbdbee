namespace Kav.Features.Classic.Capsule;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CCapsuleResultPopupPresenter
{
    public Observable<int> ObserveOpenBoxes() => m_OnOpenBoxes;

    private readonly Subject<int> m_OnOpenBoxes = new();
}
