using Kav.Features.Campaign;
using Kav.Features.Scanner;
using Kav.MockServer;

namespace Kav.DevTools.Samples;

/// <summary>The scanner with a well-filled tank, while an event runs. Its first scans can be set, for a look at each kind of result.</summary>
internal abstract class ScannerScene(string key, params string[] firstStops) : IScreenSample
{
    /// <summary>In the place of stops: the server is asked for a jackpot.</summary>
    protected const string Jackpot = "jackpot";

    private const int StagesWon = 9;
    private const int SpareFuel = 600;

    public string Key => key;

    /// <summary>Takes the player to the scanner as one who has been there before.</summary>
    public static async Task Enter(Action<MockCommonServer>? prepare = null)
    {
        OfflineSession.WinUpTo(CampaignRoad.Stages.ElementAt(StagesWon).stage_id);

        foreach (var seen in (CONTENT_BASE_TYPE[])[CONTENT_BASE_TYPE.SCANNER, CONTENT_BASE_TYPE.CARGO])
            await ContentManager.Instance.SendContentStatProtocol(seen);

        OfflineSession.Cheat(server =>
        {
            server.Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, SpareFuel));
            server.User.scan_spin_count = SpareFuel;
            prepare?.Invoke(server);
        });

        CSceneModel.Current.SetNextScene(SceneType.Scan, new CScanSceneConfig { scannerId = CUserInfo.Instance.CurrentScannerIdx });
        await CSceneModel.Current.Switching;
    }

    public async Task Open()
    {
        await Enter();
        var (model, reels) = (CScanModel.Current, CScanModel.Current.ScanReelManager);

        foreach (var stops in firstStops)
        {
            (model.ForceJackpot, model.PredictionArray) = (stops == Jackpot, stops == Jackpot ? null : NumberList.Parse<int>(stops));
            await reels.Until(() => !model.IsIdle);
            model.ForceJackpot = false;
            await reels.Until(() => model.IsIdle);
        }
    }
}

internal sealed class ScannerSample() : ScannerScene("panel_scanui");

/// <summary>A miss, a line of three, one over a bridge, a line of five, and a scatter.</summary>
internal sealed class ScannerWinsSample() : ScannerScene(
    "scanner_wins", "24,26,0,18,21", "7,18,17,4,11", "7,25,8,29,28", "28,18,18,3,22", "25,12,21,3,23");

internal sealed class ScannerJackpotSample() : ScannerScene("scanner_jackpot", Jackpot);

internal sealed class ScanLevelUpSample() : ScreenSample(Piece_ScanLevelUp.Key, () => UiManager.Instance.DisplayDialogWithPiece(new()
{
    windowSize = new Vector2(1000, 700),
    str_PieceName = Piece_ScanLevelUp.Key,
    pieceData = new Data_PieceScanLevelUp { level = 6, rewardFuel = 25, maxFuel = 70 },
    mb_BtnInfos = [new ButtonInfo(Words.Of("SCAN_LEVELUP_POPUP_COLLECT"))],
}));

internal sealed class ScannerOpenSample() : ScreenSample(Piece_ScannerOpenNotice.Key, () => UiManager.Instance.DisplayDialogWithPiece(new()
{
    str_PieceName = Piece_ScannerOpenNotice.Key,
    pieceData = new Data_PieceScannerOpenNotice { noticeList = [.. Tables.ScannerTable.Values.Select(row => $"The {row.scan_name} is open.")] },
    mb_BtnInfos = [new ButtonInfo(Words.Of("COMMON_OK_TEXT"))],
}));
