namespace Kav.Battle.Adventure;

// What the player is asked while a saved adventure waits. Both answer whether they have asked, and the caller then stops.
public sealed partial class CAdventureSaveManager
{
    /// <summary>Asks on the map whether to go on with the saved adventure or to give it up.</summary>
    public bool ShowSaveNoticeForPlay(Action okAction) =>
        baseNoticePopup("SAVE_SYSTEM_PLAY", okAction, "COMMON_CAMPAIGN_CONFIRM_TEXT", GiveUp, closeOnlyButton: true);

    /// <summary>Before a change to heroes, personas or gear, which the saved squad would not match.</summary>
    public bool ShowSaveNoticeForReset() => baseNoticePopup("SAVE_SYSTEM_RESET", GiveUp, "COMMON_OK_TEXT", null, closeOnlyButton: false);

    /// <summary>Drops the server's save and the running adventure. False if the server still has it.</summary>
    public async Task<bool> GiveUpAsync()
    {
        if (!await SendResetProtocol())
            return false;

        CModelManager.Instance.Remove<AdventureStageModel>();
        return true;
    }

    private void GiveUp() => GiveUpAsync().Forget();

    private bool baseNoticePopup(string strTable, Action okAction, string okStringKey, Action? cancelAction, bool closeOnlyButton)
    {
        if (!IsLoaded || !CUserInfo.Instance.HasBattlePlayData)
            return false;

        var givesUpByOk = cancelAction is null;

        ButtonInfo[] buttons =
        [
            new(Words.Of(okStringKey), okAction) { isLoss = givesUpByOk },
            new(Words.Of("COMMON_CANCEL_TEXT"), cancelAction) { isLoss = !givesUpByOk },
        ];

        var (title, text) = (Words.Of("ADVENTURE_WAITING_TITLE"), Words.Of(strTable));

        UiManager.Instance.DisplayDialog(
            new MessageBoxInfo(title, text, MessageBoxInfo.UsualSize, buttons) { closeOnlyMainButton = closeOnlyButton });
        return true;
    }
}
