/*
 * Opens the board in one of two ways. In the normal game InitScene shows the board and HUD and
 * loads the walls, returning false if the server did not answer, while EnterScene unlocks shooting
 * and starts the countdown. In a test OnStarted lays out walls from the tables and unlocks
 * shooting itself.
 */
using Kav.Features.Scanner;
using Kav.Ui.Hud;

namespace Kav.Features.EventBoard;

/// <summary>The scene of the scanner event: fetches the player's walls and frames the board with the top HUD.</summary>
public sealed class ScannerEventScene : CSceneBase
{
    /// <summary>Set by the test scene, which plays the first event of the tables without a server.</summary>
    public bool isTest;

    [Child("trs_Board")]
    private ScannerEventGame scannerEventGamePrefab = null!;

    private ScannerEventGameData gameData => scannerEventGamePrefab.gameData;

    public static void GoBack() => CScanScene.GoBack();

    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        await base.InitScene(sceneType, hudObj);
        ShowBoard();

        await UiManager.Instance.SetHUDAsync(new Data_PanelMainHud
        {
            isBack = true,
            isOption = true,
            contentType = ContentType.ScannerEventGame,
            resources = [HUD_RESOURCE_TYPE.FuelsWithTimer],
            actBack = GoBack,
        }).For(this);

        UiManager.Instance.SetHudTitle(Words.Of("EVENT_BOARD_TITLE"));
        return await scannerEventGamePrefab.GetGameInfoAndInitBoard();
    }

    public override void EnterScene(SceneType sceneType)
    {
        scannerEventGamePrefab.StartGame();

        // Without an entry config there is no countdown. It is left to run on its own, since it
        // lasts until the event ends.
        if (CSceneModel.Current.TryGetParam(out ScannerEventSceneConfig? entry))
            scannerEventGamePrefab.CountDownTo(entry!.EndsAt).Forget();
    }

    protected override void OnStarted()
    {
        if (!isTest)
            return;

        var size = scannerEventGamePrefab.mapSize;
        // Must be set before InitBoard, which reads it to start at gameData.stage instead of the
        // first wall not completed.
        gameData.isTest = true;
        gameData.LayOut(Tables.ScannerEventTable.Keys.First(), size.Columns, size.Rows);

        ShowBoard();
        scannerEventGamePrefab.InitBoard();
        scannerEventGamePrefab.StartGame();
    }

    private void ShowBoard()
    {
        var board = scannerEventGamePrefab.Object;

        board.SetParent(UiManager.Instance.dicCanvas[CanvasType.Panel]);
        board.ResetPlacement();
        board.GetOrAdd<UiRect>().Fill();
        board.SetActive(true);
    }
}
