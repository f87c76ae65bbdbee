/*
 * Pays out a finished scan one win at a time. IconEffectPlay takes the plain lines from three hits
 * up to five, and each goes through PayLine: event marks fly off, the symbols gather, the large
 * icon shows the win and flies to its counter, and HudEffectPlay adds the amount. Jackpot lines
 * are kept out of that path and have JackpotIconMove and JackpotIconEffectLoop, while scatters
 * have BonusScatterEffect. Lines share one large icon, so each is awaited before the next begins.
 */
using Kav.ScanRules;
using Kav.Sound;
using Kav.Ui.Hud;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

// A win's symbols gather in the middle as one large icon, which flies to its counter. The amount is added when it lands.
public sealed partial class CScanReelManager
{
    private const int GatherSteps = 20;
    private const int JackpotSwarms = 10;
    /// <summary>
    /// Ten swarms of this many make 200 icons in all.
    /// </summary>
    private const int IconsInSwarm = 20;

    private static readonly Pace SmallWin = new(MarkFlight: 25, Shown: 30, Rest: 10);
    private static readonly Pace BigWin = new(MarkFlight: 20, Shown: SCAN_BIG_ICON_APPEAR, Rest: 20);

    /// <summary>Each further line of a scan sounds a step higher.</summary>
    private int _linesPaid;

    /// <summary>
    /// May be null. Amounts are then still handed to CUserInfo, and only the display is skipped.
    /// </summary>
    private static IScanCounters? Counters => CScanModel.Current.Counters;

    /// <summary>
    /// Throws if the scan has no five-hit jackpot line, so the jackpot methods may run only when
    /// there is one.
    /// </summary>
    private static NextScan_LinePayout JackpotLine => Lines.First(line => line is { symbolId: ICON_JACKPOT_ID, hitCount: 5 });

    public async Task IconEffectPlay()
    {
        (currentHitSymbolId, _linesPaid) = (0, 0);

        if (LinesOf(3) is { Length: > 0 } threes)
        {
            await PayEach(threes, ThreeHitIconMove);
            await this.FixedSteps(20);
        }

        if (LinesOf(4) is { Length: > 0 } fours)
            await BigHitIconEffect(fours);

        // A five-hit jackpot on its own does not count here, which spares a 50-step wait with no
        // line to pay after it.
        if (LinesOf(5).Any(IsPlain))
            await BigHitIconEffect(LinesOf(5));

        static NextScan_LinePayout[] LinesOf(int hitCount) => Array.FindAll(Lines, line => line.hitCount == hitCount);
    }

    public async Task BigHitIconEffect(NextScan_LinePayout[] payouts)
    {
        // The counters start their effect before the wait, so it already runs when the first line
        // is paid.
        foreach (var line in payouts.Where(IsPlain))
            Counters?.SetLoopEffect(line.symbolId);

        await this.FixedSteps(50);
        await PayEach(payouts, BigHitIconMove);
    }

    public Task ThreeHitIconMove(NextScan_LinePayout payout) => PayLine(payout, SmallWin);

    public Task BigHitIconMove(NextScan_LinePayout payout) => PayLine(payout, BigWin);

    public void HudEffectPlay(NextScan_LinePayout payout)
    {
        // A symbol's id is also the number of the resource that it pays, which is why the cast
        // below works.
        CUserInfo.Instance.HandOver(payout.symbolId, payout.payout);
        Counters?.UpdateChangeResource(payout.symbolId, payout.payout, bigHit: payout.hitCount > 3);

        Sounds.Play((USER_RESOURCE_TYPE_12)payout.symbolId switch
        {
            USER_RESOURCE_TYPE_12.Minerals => "reward.mineral",
            USER_RESOURCE_TYPE_12.Fuels => "reward.fuel",
            _ => "scan.land",
        });
    }

    public async Task JackpotIconMove()
    {
        await CollectMarks(CellsOf(JackpotLine), BigWin.MarkFlight);
        await Gather(JackpotLine);
        AllIconOff();
    }

    public async Task JackpotIconEffectLoop()
    {
        var jackpot = JackpotLine;

        Counters?.SetJackpotEffect();
        BigHitIconPresenter.PlayBigHitEffect(ICON_JACKPOT_ID, jackpot.hitCount);
        Stage.winDisplay.WinDisplay(ICON_JACKPOT_ID, jackpot.payout);
        // The amount is handed over before the rain, which lasts ten seconds. The counter follows
        // only when the large icon lands.
        CUserInfo.Instance.HandOver(ICON_JACKPOT_ID, jackpot.payout);
        BigHitIconPresenter.PrepareJackpots();

        for (var swarm = 0; swarm < JackpotSwarms; swarm++)
        {
            BigHitIconPresenter.JackpotIconMove(IconsInSwarm);
            // The sound climbs through four steps over the ten swarms: 0, 0, 0, 1, 1, 2, 2, 2, 3,
            // 3.
            Sounds.PlayInRun("scan.rain", swarm * 4 / JackpotSwarms);
            await this.DelaySeconds(1, Clock.Scaled);
        }

        BigHitIconPresenter.HitIconMove(ICON_JACKPOT_ID);
        await this.FixedSteps(SCAN_HIT_ICON_MOVE);
        Counters?.UpdateChangeResource(ICON_JACKPOT_ID, jackpot.payout, bigHit: true);
        Sounds.Play("reward.fuel");
        await this.FixedSteps(SCAN_HIT_ICON_MOVE);
        BigHitIconPresenter.ActiveObjectOff();
    }

    public async Task BonusScatterEffect()
    {
        // Needs a scatter win. Cells are numbered reel by reel with three rows to each, so cell 7
        // is reel 2, row 1.
        var cells = Played.scatterPayouts!.position.Select(cell => Math.DivRem(cell, ScanSpaceSimulator.RowCount));
        await CollectMarks(cells, BigWin.MarkFlight);

        PlayScatterHit();
        Sounds.Play("scan.scatter");
        await this.FixedSteps(125);

        PlayScatterDisappear();
        BigHitIconPresenter.PlayScatterHitEffect(Played.scanState.totalBet);
        Sounds.Play("scan.ticket");
        await this.FixedSteps(SCAN_SCATTER_APPEAR_EFFECT);
        BigHitIconPresenter.ActiveObjectOff();
    }

    public void PlayScatterHit() => OnEveryReel(reel => reel.ScatterIconHit());

    public void PlayScatterDisappear() => OnEveryReel(reel => reel.ScatterIconDisappear());

    public void EventEffectPlay(int hitCount) => CScanUIPresenter.Find()?.UpdateEventInfo(hitCount);

    private static bool IsPlain(NextScan_LinePayout line) => line.symbolId != ICON_JACKPOT_ID;

    /// <summary>
    /// The place in position is the reel and the value there is the row: [0, 2, 1] gives (0, 0),
    /// (1, 2) and (2, 1).
    /// </summary>
    private static IEnumerable<(int Reel, int Row)> CellsOf(NextScan_LinePayout line) => line.position.Index();

    private async Task PayEach(NextScan_LinePayout[] lines, Func<NextScan_LinePayout, Task> pay)
    {
        foreach (var line in lines.Where(IsPlain))
        {
            currentHitSymbolId = line.symbolId;
            await pay(line);
        }
    }

    /// <summary>
    /// A small win without marks takes 20 + 30 + 10 = 60 fixed steps besides SCAN_HIT_ICON_MOVE.
    /// Marks add 25 for their flight and 25 after it.
    /// </summary>
    private async Task PayLine(NextScan_LinePayout line, Pace pace)
    {
        await CollectMarks(CellsOf(line), pace.MarkFlight);
        await Gather(line);

        BigHitIconPresenter.PlayBigHitEffect(line.symbolId, line.hitCount);
        Stage.winDisplay.WinDisplay(line.symbolId, line.payout);

        // Only the small fanfare rises with each line: the two greater ones would be out of tune at another pitch.
        if (line.hitCount == 3)
            Sounds.PlayInRun("scan.win.small", _linesPaid++);
        else
            Sounds.Play(line.hitCount == 4 ? "scan.win.medium" : "scan.win.big");

        await this.FixedSteps(pace.Shown);
        BigHitIconPresenter.HitIconMove(line.symbolId);
        await this.FixedSteps(SCAN_HIT_ICON_MOVE);

        BigHitIconPresenter.ActiveObjectOff();
        // Comes after the wait for the flight, so that the counter moves when the icon reaches it.
        HudEffectPlay(line);
        await this.FixedSteps(pace.Rest);
    }

    private async Task Gather(NextScan_LinePayout line)
    {
        // The cells all start together, so one wait covers them, however long the line is.
        foreach (var (reel, row) in CellsOf(line))
        {
            Reels[reel].HitIconMoveToCenter(row);
            Reels[reel].PayBoxDisappear(row);
        }

        Sounds.Play("scan.gather");
        await this.FixedSteps(GatherSteps);
    }

    /// <summary>Sends the event marks among the cells of a win to the event gauge. Takes no time if there are none.</summary>
    private async Task CollectMarks(IEnumerable<(int Reel, int Row)> cells, int flightSteps)
    {
        // Listed before any mark flies, so that its leaving cannot change the count that the gauge
        // gets.
        var marked = cells.Where(cell => Reels[cell.Reel].HasEventMark(cell.Row)).ToList();

        if (marked.Count == 0)
            return;

        marked.ForEach(cell => Reels[cell.Reel].HitEventIconMove(cell.Row));
        Sounds.Play("reward.fly");
        await this.FixedSteps(flightSteps);
        EventEffectPlay(marked.Count);
        await this.FixedSteps(25);
    }

    /// <summary>Fixed steps: until the event marks arrive, while the large icon stands, and after it has landed.</summary>
    private readonly record struct Pace(int MarkFlight, int Shown, int Rest);
}
