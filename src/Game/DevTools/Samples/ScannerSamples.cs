/*
 * Samples of the scanner with chosen outcomes, of the scanner just short of a level, and of two of
 * its dialogs. A ScannerScene enters the scanner, then rigs one scan for each listed kind and
 * follows the model's status through EFFECT before it turns to the next. The levels sample alters
 * the server's user on the way in, and the dialog samples need only fixed data or a table row.
 */
using Kav.Features.Scanner;
using static Kav.DevTools.RiggedScans;
using static Kav.ScanRules.CScanConstans;

namespace Kav.DevTools.Samples;

/// <summary>The scanner, whose first scans come out as listed.</summary>
internal abstract class ScannerScene(string key, params ScanKind[] firstScans) : IScreenSample
{
    public string Key => key;

    public async Task Open()
    {
        await EnterScanner();
        var (model, reels) = (CScanModel.Current, CScanModel.Current.ScanReelManager);

        foreach (var kind in firstScans)
        {
            Rig(kind);
            await reels.Until(() => model.status == GAMESTATUS.EFFECT);
            // Dropped once the effects have begun, so that a forced jackpot does not carry over to
            // the next scan. The wait below keeps the next kind from being rigged while the
            // effects still run.
            model.ForceJackpot = false;
            await reels.Until(() => model.status != GAMESTATUS.EFFECT);
        }
    }
}

/// <summary>
/// Without listed kinds the loop does nothing, and Open ends once the scanner is entered.
/// </summary>
internal sealed class ScannerSample() : ScannerScene("panel_scanui");

internal sealed class ScanHudSample() : ScannerScene("panel_scanhud");

internal sealed class ScannerWinsSample()
    : ScannerScene("scanner_wins", ScanKind.Miss, ScanKind.Three, ScanKind.Bridged, ScanKind.Five, ScanKind.Scatter, ScanKind.Jackpot);

/// <summary>The scanner one scan before a new Captain level, with the notice of a higher bonus still to be read.</summary>
internal sealed class ScannerLevelsSample : IScreenSample
{
    public string Key => "scanner_levels";

    public Task Open()
    {
        var entering = EnterScanner(server =>
        {
            server.User.acc_exp = server.User.max_acc_exp - 1;
            server.User.scan_more_rate = Tables.ScannerLevelTable.Values.ElementAt(2).more_rate;
        });

        // Set while the entry may still be under way, since its task is returned and not awaited
        // here.
        CUserInfo.Instance.SetIsLeaderLevelUp(true);
        return entering;
    }
}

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
    pieceData = Data_PieceScannerOpenNotice.Of(Tables.ScannerTable.Require(10001003)),
    mb_BtnInfos = [new ButtonInfo(Words.Of("COMMON_OK_TEXT"))],
}));
