namespace Kav.Ui.Framework;

/// <summary>Chooses the kind of loading screen, its tip and its picture for a change of scene.</summary>
internal static class LoadingWay
{
    public static Data_PanelLoading To(SceneType next, SceneType current, int stageId) => next switch
    {
        SceneType.Login => new() { sceneType = SceneLoadType.InLogin },
        SceneType.Lobby => new() { sceneType = SceneLoadType.InMainLobby, tip = Tip("MAIN_LOBBY", 12) },
        SceneType.ScanNew => new() { sceneType = SceneLoadType.InScanner },
        SceneType.Campaign => new() { sceneType = SceneLoadType.InCampaign, tip = Tip("CAMPAIGN", 7) },
        SceneType.Collection or SceneType.ScannerEventGame => current == SceneType.ScanNew
            ? new() { sceneType = SceneLoadType.OutScanner }
            : new() { sceneType = SceneLoadType.InScanLobby, tip = Tip("SCAN_LOBBY", 5) },
        _ => new()
        {
            sceneType = next == SceneType.MiniGame ? SceneLoadType.InScanLobby : SceneLoadType.InBattle,
            tip = Tip("INGAME", 20),
            resourceKey = stageId > 0 ? ThemeOf(stageId) : "",
        },
    };

    private static string Tip(string family, int count) => Words.Of($"LOADING_TIP_TEXT_{family}_{Dice.Effects.Range(1, count + 1)}");

    private static string ThemeOf(int stageId) =>
        Tables.CampaignStageTable13[Tables.CampaignAdvStageTable13[stageId]?.stage_id ?? stageId]?.theme_id ?? "";
}
