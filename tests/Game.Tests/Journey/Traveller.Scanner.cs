using Engine.Hosting;
using Game.Tests.Tutorial;
using Kav.DevTools.Minigames;
using Kav.Features.Collection;
using Kav.Features.Scanner;
using Kav.Features.Scanner.Widgets;
using Kav.Minigames;
using Kav.ScanRules;

namespace Game.Tests.Journey;

// The scanner whose game was played least, and what its finds open: the event board and the minigames.
internal sealed partial class Traveller
{
    private const int FuelWorthAVisit = 20;

    // The bet is the highest at which the fuel lasts for so many scans: a newcomer has hours and risks little, later visits are short.
    private const int ScansInATankOnTheFirstDay = 40;
    private const int ScansInATank = 20;

    private const int MostScansInARow = 60;
    private const int Gold = 3;

    // The medals seen, by scanner and zone.
    private readonly Dictionary<(int Scanner, int Zone), int> _medals = [];

    // The rounds played, by scanner. Each scanner has a game of its own.
    private readonly Dictionary<int, int> _rounds = [];

    private long _fuelBurned;

    private void VisitScanner()
    {
        if (!IsOpen(CONTENT_OPEN_TYPE.SCANNER) || User.Fuels.CurrentValue < FuelWorthAVisit)
            return;

        Enter(ContentType.Scanner, "UI_CollectionMap");
        var open = OnScreen<CCollectionScannerItemPresenter>().FindAll(card => card.IsOpen);
        var next = open.MinBy(card => (HasAllGold(card.ScannerId), _rounds.GetValueOrDefault(card.ScannerId)))!;
        var card = $"snap_Scanners/\"{next.ScannerName}\"";

        if (next.ScannerId != User.CurrentScannerIdx)
        {
            Repeat(TurnRow, () => CanTap(card), next.ScannerName);
            Tap(card);
        }

        WatchZones();

        var scans = 0;

        do
        {
            Tap("Btn_ScanMachine");
            Await(() => Sees("UI_ScanBtn"), "the scanner");
            Settle();

            for (var hasTicket = false; CanScan() && !hasTicket; hasTicket = User.MiniGameTicketCount > 0)
                Scan();

            Tap("panel_scanhud/btn_Back");
            WatchZones();

            while (HasTime && PlayMinigame())
                continue;
        }
        while (CanScan());

        if (HasTime && CanTap("btn_Event") && OnScreen<CScannerEventTimerPresenter>() is [{ laserPoint: > 0 }, ..])
            ShootWalls();

        bool CanScan() => scans++ < MostScansInARow && HasTime && User.Fuels.CurrentValue > 0;

        void TurnRow()
        {
            var isAhead = next.Object.Get<UiRect>()!.CanvasBounds.Centre.X > OnScreen<ScannerStrip>()[0].Rect.CanvasBounds.Centre.X;

            Pilot.TurnWheel("snap_Scanners", isAhead ? -1 : 1);
            Settle();
        }
    }

    private bool HasAllGold(int scanner) =>
        _medals.Count(medal => medal.Key.Scanner == scanner && medal.Value == Gold) == MiniGameZones.Count;

    private void WatchZones()
    {
        Await(() => Scene == SceneType.Collection && OnScreen<CCollectionMapUIPresenter>() is [{ IsMachineReady: true }], "the zones");
        Settle();

        foreach (var zone in OnScreen<CCollectionZonePresenter>())
        {
            var place = (User.CurrentScannerIdx, zone.CollectionId);

            if (zone.CollectionStatus < _medals.GetValueOrDefault(place))
                throw Fault($"zone {place} has lost its medal {_medals[place]}");

            _medals[place] = zone.CollectionStatus;
        }
    }

    private void Scan()
    {
        var scans = Day == 1 ? ScansInATankOnTheFirstDay : ScansInATank;
        var bet = ScanSpaceSimulator.BetList.LastOrDefault(step => step * scans <= User.Fuels.CurrentValue, 1);

        // The bet is kept until it is twice too high or too low.
        if (User.ScanBet > 2 * bet || 2 * User.ScanBet < bet || User.ScanBet > User.Fuels.CurrentValue)
            Repeat(() => Tap(User.ScanBet < bet ? "btn_More" : "btn_Less"), () => User.ScanBet == bet, $"a bet of {bet}");

        _fuelBurned += User.ScanBet;
        Tap("UI_ScanBtn/Button");
        Await(() => CScanModel.Current is { IsIdle: true } && Pupil.IsFree, "the end of the scan");
        Did("scan", $"at {User.ScanBet}, {User.Fuels} fuel left");
    }

    private void ShootWalls()
    {
        Tap("btn_Event");
        Await(() => Scene == SceneType.ScannerEventGame, "the event board");
        Settle();

        while (HasTime && Sight.Find("trs_Shots") is { } shots && Sight.TextsOf(shots) is not ["0"] && !Sees("txt_AllClear"))
        {
            var blocks = Sight.Find("trs_Board")!.Tree()
                .Where(block => block.Name.StartsWith("Block_", StringComparison.Ordinal) && Sight.IsVisible(block)).ToArray();

            Tap(_dice.GetItems(blocks, 1)[0].Name);
            Settle();
            Did("event shot");
        }

        Tap("btn_Back");
        WatchZones();
    }

    /// <summary>Plays the zone with the least medal. False without a ticket, or if all are gold.</summary>
    private bool PlayMinigame()
    {
        var card = OnScreen<CCollectionScannerItemPresenter>().First(card => card.ScannerId == User.CurrentScannerIdx);
        var zones = OnScreen<CCollectionZonePresenter>();

        if (!card.HasTicket || zones.MinBy(zone => zone.CollectionStatus) is not { CollectionStatus: < Gold } zone)
            return false;

        var game = MiniGameEntry.All().First(entry => entry.Index == card.MinigameId);

        Tap($"\"{MiniGameZones.NameOf(card.MinigameId, zone.CollectionId)}\"");
        Await(() => CanTap("btn_Start"), "the minigame's cover");
        var scenes = SceneManager.Current.All.Count;

        Press("btn_Start");
        Await(() => SceneManager.Current.All.Count > scenes, "the minigame");
        var player = game.AddPlayer(PlayerSkill.Decent);

        Await(() => CMiniGameLoader.isShowMiniGameResult || player.Fault is not null, "the round's end", seconds: 600, () => { });

        if (player.Fault is { } fault)
            throw Fault(fault);

        _rounds[card.ScannerId] = _rounds.GetValueOrDefault(card.ScannerId) + 1;
        Did("minigame", $"{card.ScannerName} {zone.CollectionId + 1}, medal {User.MiniGameResult}");
        LetGo();
        WatchZones();

        foreach (var reward in OnScreen<CCollectionRewardPresenter>().Where(reward => reward is { IsFull: true, IsCollected: false }))
        {
            Pilot.Run(3);
            Tap($"btn_Reward:{reward.RewardIndex}");
            Agree();
            Settle();
            Did("medal reward");
        }

        return true;
    }

    /// <summary>Releases whatever the minigame's player still holds.</summary>
    private void LetGo()
    {
        foreach (var key in Enum.GetValues<Key>())
            InputState.Current.SetKey(key, down: false);

        Pilot.Release();
    }
}
