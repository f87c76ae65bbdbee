using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Features.Adventure;

namespace Kav.Features.Campaign;

// The way back into a saved adventure.
public sealed partial class CCampaignSceneBase
{
    /// <summary>Puts the saved adventure's route choice in the map's place, and starts the battle of the stage that is chosen.</summary>
    public async Task ShowAdventrueSelect()
    {
        if (!await Adventures.Fetch().For(this))
        {
            // Any other battle from here would overwrite it.
            if (!CGameNetwork.Instance.IsEndingSession)
                AskAboutAdventure();

            return;
        }

        var adventure = AdventureStageModel.Current ?? CModelManager.Instance.Add(new AdventureStageModel());

        if (AdventureSaveCheck.IsBroken(Adventures) || !adventure.LoadAdventureStatusAsync())
        {
            await DropBrokenAdventure();
            return;
        }

        // The waiting adventure is a trip of its own, and ends where its player wants it to.
        CUserInfo.Instance.ClearLobbyDestContent();

        var squad = CBattleSceneConfig.CreateWithSavedDataRecovery(-1);
        var panel = (Panel_MinimapSelect)await Screens.OpenPanelAsync(nameof(Panel_MinimapSelect), duration: 0).For(this);

        Screens.HideMainHUD();
        uiPanel.SetActive(false);
        panel.Setup(AdventureStageModel.GetNextAdvStagesByAdvStageId(adventure.CurrentAdvStageId), squad, fromBattle: false);

        m_CutSceneManager = await PlayCampaignCutScene(adventure.CurrentAdvStageId, CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE, skip: true);
        await panel.ChooseNextStage(m_CutSceneManager).For(this);
        DestroyCutSceneManager();
        CSceneModel.Current.SetNextScene(SceneType.Battle, squad);
    }

    // That the server has only just heard of it is told first.
    private async Task ShowWaitingAdventure()
    {
        ShowAsItStands();
        await this.Until(() => !Screens.HasOpenedSystemPopup(Popup_System.Key));
        AskAboutAdventure();
    }

    private void AskAboutAdventure() => Adventures.ShowSaveNoticeForPlay(() => ShowAdventrueSelect().Forget(), GoOnToBridge);

    private void GoOnToBridge()
    {
        if (Config is { enterBridgeAtStartup: true } config)
            OpenBridge(config.stageId).Forget();
    }

    private async Task DropBrokenAdventure()
    {
        var (title, text) = (Words.Of("ADVENTURE_SAVE_BROKEN_TITLE"), Words.Of("ADVENTURE_SAVE_BROKEN"));

        await Screens.DisplaySystemDialogAsync(title, text, "COMMON_OK_TEXT").For(this);
        await Adventures.GiveUpAsync().For(this);
        await StartPlayAnimation();
    }
}
