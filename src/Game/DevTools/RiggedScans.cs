using Kav.Features.GrowthGoals;
using Kav.Features.Scanner;
using Kav.MockServer;
using Kav.ScanRules;

namespace Kav.DevTools;

/// <summary>Results of a scan that each play differently.</summary>
public enum ScanKind
{
    /// <summary>The first two reels have nothing in common.</summary>
    Miss,
    Three,

    /// <summary>A line of three that takes four reels, since it crosses a bridge.</summary>
    Bridged,
    Four,
    Five,
    Fuel,
    Minerals,
    Scatter,

    /// <summary>A scatter win on the last three reels, which are not opened after a miss.</summary>
    HiddenScatter,
    Jackpot,
}

/// <summary>Takes an offline player to the scanner and decides what it shows, for samples and tests.</summary>
public static class RiggedScans
{
    private const int StagesWon = 9;
    private const int SpareFuel = 600;
    private const int MostTries = 200_000;

    /// <summary>The player has been there before, has a well-filled tank, and an event is running.</summary>
    public static Task EnterScanner(Action<MockCommonServer>? prepare = null)
    {
        OfflineSession.WinUpTo(OfflineSession.OrdinaryStage(StagesWon));
        OfflineSession.SendAtOnce(new CSetContentStatProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO, is_exposed = true });
        OfflineSession.SendAtOnce(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.SCANNER });

        OfflineSession.Cheat(server =>
        {
            server.Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, SpareFuel));

            // A newcomer's first scans are scripted.
            server.User.scan_spin_count = Tables.ConfigTable12.Data.scan_tutorial_array.Length;
            prepare?.Invoke(server);
        });

        // What the lobby and the map would have done on the way.
        var user = CUserInfo.Instance;
        CGrowthGoalManager.Instance.SetData();
        user.SetCurrentScannerName(Tables.ScannerTable[user.CurrentScannerIdx]?.scan_name ?? "");

        CSceneModel.Current.SetNextScene(SceneType.Scan, new CScanSceneConfig { scannerId = user.CurrentScannerIdx });
        return CSceneModel.Current.Switching;
    }

    /// <summary>Loads the offline server's dice, so that the next scan is of that kind.</summary>
    public static void Rig(ScanKind kind)
    {
        if (CScanModel.Current.ForceJackpot = kind == ScanKind.Jackpot)
            return;

        var dice = new Dice(0);
        var simulator = new ScanSpaceSimulator(CScanModel.Current.ScanManager.GetScanType(), dice);

        Dice.Rules.Reseed(Enumerable.Range(0, MostTries).First(seed =>
        {
            dice.Reseed(seed);
            return Is(kind, simulator.NextScan(new() { totalBet = 1 }));
        }));
    }

    private static bool Is(ScanKind kind, NextScan_Result result) => (kind, result.linePayouts, result.scatterPayouts) switch
    {
        (ScanKind.Miss, [], null) => HasNothingToHope(result),
        (ScanKind.Three, [{ hitCount: 3, position: [0, 2, 1] }], null) => true,
        (ScanKind.Bridged, [{ hitCount: 3, position.Length: 4 }], null) => true,
        (ScanKind.Four, [{ hitCount: 4, position.Length: 4 }], null) => true,
        (ScanKind.Five, [{ hitCount: 5, position: [1, 1, 2, _, 0] }], null) => true,
        (ScanKind.Fuel, [{ resourceType: USER_RESOURCE_TYPE_12.Fuels }], null) => true,
        (ScanKind.Minerals, [{ hitCount: 3, resourceType: USER_RESOURCE_TYPE_12.Minerals }], null) => true,
        (ScanKind.Scatter, [], { position: [< 6, < 9, >= 12] }) => true,
        (ScanKind.HiddenScatter, [], not null) => HasNothingToHope(result),
        _ => false,
    };

    private static bool HasNothingToHope(NextScan_Result result) =>
        !result.reels[1].playlines.Intersect([.. result.reels[0].playlines, CScanConstans.ICON_SCATTER_ID]).Any();
}
