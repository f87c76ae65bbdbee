namespace Kav.Battle.Adventure;

// What the player is asked while a saved adventure waits. Both answer whether they have asked, and the caller then stops.
public sealed partial class CAdventureSaveManager
{
    /// <summary>Asks on the map whether to go on with the saved adventure or to give it up. Dismissing it leads back aboard.</summary>
    /// <param name="givenUp">Runs when the adventure is gone for good.</param>
    public bool ShowSaveNoticeForPlay(Action okAction, Action? givenUp = null)
    {
        ButtonInfo giveUp = new(Words.Of("ADVENTURE_GIVE_UP"), () => AskOnceMore(() => ShowSaveNoticeForPlay(okAction, givenUp), givenUp))
        {
            isLoss = true,
        };

        return baseNoticePopup("SAVE_SYSTEM_PLAY", GoAboard, new(Words.Of("COMMON_CAMPAIGN_CONFIRM_TEXT"), okAction), giveUp);
    }

    /// <summary>Before a change to heroes, personas or gear, which the saved squad would not match.</summary>
    public bool ShowSaveNoticeForReset()
    {
        ButtonInfo giveUp = new(Words.Of("ADVENTURE_GIVE_UP"), () => AskOnceMore(keep: null, givenUp: null)) { isLoss = true };

        return baseNoticePopup("SAVE_SYSTEM_RESET", dismissed: null, giveUp, new(Words.Of("COMMON_CANCEL_TEXT")));
    }

    /// <summary>Drops the server's save and the running adventure. False if the server still has it.</summary>
    public async Task<bool> GiveUpAsync()
    {
        if (!await SendResetProtocol())
            return false;

        CModelManager.Instance.Remove<AdventureStageModel>();
        return true;
    }

    /// <param name="otherwise">Asks again if the server still has it, since the next adventure's save would take its place.</param>
    private async Task GiveUp(Action? givenUp, Action? otherwise)
    {
        if (await GiveUpAsync())
            givenUp?.Invoke();
        else if (!CGameNetwork.Instance.IsEndingSession)
            otherwise?.Invoke();
    }

    private static void GoAboard() => CSceneModel.Current.SetNextScene(SceneType.Lobby);

    /// <param name="keep">Asks the first question again, where it must be answered.</param>
    private void AskOnceMore(Action? keep, Action? givenUp)
    {
        ButtonInfo yes = new(Words.Of("ADVENTURE_GIVE_UP"), () => GiveUp(givenUp, keep).Forget()) { isLoss = true };
        ButtonInfo no = new(Words.Of("COMMON_CANCEL_TEXT"), keep);
        var text = $"{Words.Of("ADVENTURE_GIVE_UP_QUESTION")}\n{Words.Of("ADVENTURE_GIVE_UP_WARNING")}";

        Ask(text, keep, yes, no);
    }

    private bool baseNoticePopup(string strTable, Action? dismissed, params ButtonInfo[] buttons)
    {
        if (!CUserInfo.Instance.HasBattlePlayData)
            return false;

        Ask(Words.Of(strTable), dismissed, buttons);
        return true;
    }

    private static void Ask(string text, Action? dismissed, params ButtonInfo[] buttons) =>
        UiManager.Instance.DisplayDialog(new MessageBoxInfo(Words.Of("ADVENTURE_WAITING_TITLE"), text, MessageBoxInfo.UsualSize, buttons)
        {
            dismissed = dismissed,
        });
}
