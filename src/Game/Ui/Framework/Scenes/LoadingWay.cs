namespace Kav.Ui.Framework;

/// <summary>Chooses the kind of loading screen, its tip and its picture for a change of scene.</summary>
internal static class LoadingWay
{
    public static Data_PanelLoading To(SceneType next, SceneType current, int stageId) => next switch
    {
        SceneType.Login => new() { sceneType = SceneLoadType.InLogin },
        SceneType.Lobby => new() { sceneType = SceneLoadType.InMainLobby, tip = Tip("MAIN_LOBBY") },
        SceneType.ScanNew => new() { sceneType = SceneLoadType.InScanner },
        SceneType.Campaign => new() { sceneType = SceneLoadType.InCampaign, tip = Tip("CAMPAIGN") },
        SceneType.Collection or SceneType.ScannerEventGame => current == SceneType.ScanNew
            ? new() { sceneType = SceneLoadType.OutScanner }
            : new() { sceneType = SceneLoadType.InScanLobby, tip = Tip("SCAN_LOBBY") },
        _ => new()
        {
            sceneType = next == SceneType.MiniGame ? SceneLoadType.InScanLobby : SceneLoadType.InBattle,
            tip = Tip("INGAME"),
            resourceKey = stageId > 0 ? ThemeOf(stageId) : "",
            isGreatLampDark = stageId > 0 && IsGreatLampDark(stageId),
        },
    };

    private static string Tip(string family) => Sayings.Next($"LOADING_TIP_TEXT_{family}");

    private static string ThemeOf(int stageId) =>
        Tables.CampaignStageTable13[Tables.CampaignAdvStageTable13[stageId]?.stage_id ?? stageId]?.theme_id ?? "";

    private static bool IsGreatLampDark(int stageId) =>
        Tables.CampaignStageTable13[CampaignStages.MainStageId(stageId)] is { } stage
        && !CUserInfo.Instance.IsGreatLampLit(stage.space_id);
}
