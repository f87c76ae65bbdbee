using Kav.App;
using Kav.Sound;

namespace Kav.Features.Lobby;

// Opening the card in the middle, by tap or by key.
public sealed partial class Panel_LobbyNew
{
    private const int SelectMilliseconds = 300;

    /// <summary>A card that the player has just chosen is what they mean, and so is the one that a lesson points to.</summary>
    public override bool EnterPressesMain => !scrollView.IsChosen && tutorialMode == TutorialMode.None;

    private bool HasKeyboard => scrollView.SelectedIndex >= 0 && !InputLock.Current.IsLocked && !scrollView.Dragging.CurrentValue
        && UiEvents.Current.Focus == null && HitTest.Top(Vector2.Zero) is { } top && top.IsBelow(Object);

    public void OnSelectionCellClick(GridItem_LobbyCell cell, int index, int subIndex, Data_PanelLobbyNew? wish = null)
    {
        onLobbyCardClickedSubject.OnNext(Unit.Default);
        var card = menuItems[index];
        var content = card.ContentOf(subIndex);

        if (card.LockOf(subIndex) == CellLockState.UnLock && IsBuilt(content))
        {
            Enter(cell, card, subIndex, wish).Forget();
            return;
        }

        cell.Object.Get<UiClips>()!.Play(ClipSet.Hit);

        if (!IsBuilt(content))
            trs_Pilot.Exclaim(CardWords.Excuse(content), PilotMood.Flickering);

        if (card.LockOf(subIndex) != CellLockState.UnLock)
        {
            Sounds.Play("ui.locked");
            Contents.ShowLockInfoToastMessage(content);
        }
    }

    protected override void OnUpdate()
    {
        var keys = InputState.Current;
        var step = ArrowKeys.Step;

        // Not while the Enter key would go elsewhere.
        scrollView.Invite(!EnterPressesMain);

        if (step != 0 && HasKeyboard)
        {
            scrollView.Step(step);
        }
        else if ((keys.WasPressed(Key.Space) || (keys.WasPressed(Key.Enter) && !EnterPressesMain)) && HasKeyboard)
        {
            var half = SelectedCard.isDual ? GridItem_LobbyCell.LowerHalf : GridItem_LobbyCell.Whole;
            scrollView.CellAt(scrollView.SelectedIndex).Face(half).btn_Menu.Click();
        }
    }

    private void Continue()
    {
        var index = GetCellIdxByContentType(ContentType.Campaign);

        if (OnSelectionBlock(index))
            return;

        scrollView.FocusCell(index, Carousel.SnapSeconds);
        OnSelectionCellClick(scrollView.CellAt(index), index, GridItem_LobbyCell.Whole, new() { destContent = ContentType.Bridge });
    }

    private async Task Enter(GridItem_LobbyCell cell, Data_GridItemLobbyCell card, int subIndex, Data_PanelLobbyNew? wish = null)
    {
        using var busy = EventSystemScope.Lock();
        scrollView.IsChosen = false;
        cell.PlaySelect(subIndex);
        Sounds.Play("ui.confirm");
        await this.Delay(SelectMilliseconds, Clock.Unscaled);
        CLogManager.Instance.SendActionLog("LOBBY", "", "ENTER", $"{card.contentType} / {subIndex}");

        if (LobbyDoors.Current.Find(card.ContentOf(subIndex)) is not { } door)
        {
            await OpenMailBoxAsync();
            return;
        }

        await door.Enter(wish).For(this);

        if (door.IsPanel)
            OnHide(0);
    }
}
