using Kav.Features.Tutorial;
using Kav.Sound;

namespace Kav.Features.Lobby;

// A card that has become open keeps its lock, and is marked as new, until the player brings it to the middle.
public sealed partial class Panel_LobbyNew
{
    private const int UnlockMilliseconds = 1600;

    // The moment of the card's animation at which the lock gives way.
    private const int BreakMilliseconds = 800;

    /// <summary>What the player has asked to be taken to, and enters as soon as its lock is gone.</summary>
    private ContentType _destination = ContentType.None;

    public void SetContentCellLockState()
    {
        foreach (var card in menuItems)
        {
            (card.lockState, card.dualLockState) = (StateOf(card.contentType), StateOf(card.dualContentType));
            card.isNew = IsDue(card, GridItem_LobbyCell.UpperHalf);
        }

        scrollView.UpdateData(menuItems);

        static CellLockState StateOf(ContentType content) =>
            User.PrefDebugContentAllOpen || isBaseOpenContent(content) || Contents.IsExposedByLobbyContentType(content)
                ? CellLockState.UnLock
                : CellLockState.Lock;
    }

    private static bool IsDue(Data_GridItemLobbyCell card, int half) =>
        card.LockOf(half) == CellLockState.Lock && Contents.IsUnlockingContent(card.ContentOf(half));

    private async Task UnlockIfDue(Data_GridItemLobbyCell card)
    {
        if (IsDue(card, GridItem_LobbyCell.UpperHalf))
            await Unlock(card, GridItem_LobbyCell.UpperHalf);

        if (card.isDual && IsDue(card, GridItem_LobbyCell.LowerHalf))
            await Unlock(card, GridItem_LobbyCell.LowerHalf);
    }

    private async Task Unlock(Data_GridItemLobbyCell card, int half)
    {
        using var busy = EventSystemScope.Lock();
        var content = Contents.ContentTypeToContentBaseType(card.ContentOf(half));
        Contents.SendContentStatProtocol(content).Forget();
        await CSceneModel.Current.Switching.For(this);

        card.LockOf(half) = CellLockState.UnLocking;
        scrollView.UpdateData(menuItems);
        Sounds.Play("ui.locked");
        await this.Delay(BreakMilliseconds, Clock.Unscaled);

        Sounds.Play("ui.new");
        var news = IsBuilt(card.ContentOf(half)) ? "LOBBY_SAY_UNLOCKED" : "LOBBY_SAY_UNLOCKED_EARLY";
        trs_Pilot.Exclaim(Words.Of(news), PilotMood.Blazing);
        await this.Delay(UnlockMilliseconds - BreakMilliseconds, Clock.Unscaled);

        card.LockOf(half) = CellLockState.UnLock;
        card.isNew = false;
        Contents.gotoContentType = CONTENT_OPEN_TYPE.NONE;
        scrollView.UpdateData(menuItems);
        EntryTutorialManager.Instance.OnLobbyAfterContentOpenWithLockerUnlocked(content);

        var isDestination = _destination == card.ContentOf(half);
        _destination = ContentType.None;

        // The scanner's own lesson follows at once.
        if (content == CONTENT_BASE_TYPE.SCANNER)
            return;

        if (isDestination && IsBuilt(card.ContentOf(half)))
        {
            Enter(scrollView.CellAt(menuItems.IndexOf(card)), card, card.isDual ? half : GridItem_LobbyCell.Whole).Forget();
            return;
        }

        // It waits for a free hand.
        busy.Dispose();
        await ShowGift();
    }
}
