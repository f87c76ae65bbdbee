using Kav.MockServer.Records;
using Kav.ScanRules;

namespace Kav.MockServer;

// While an event runs, marked cells on paying lines fill a gauge, and each full gauge is a point to spend on the boards.
public sealed partial class MockCommonServer
{
    private const int GaugePerPoint = 100;

    public MockUserScannerEvent? SelectUserScannerEvent() => Records.userScannerEventRepository.FirstOrDefault();

    /// <summary>Ends an event whose time is up, starts one that is due, and tells of the one that runs.</summary>
    public CScanEventInfoPacket CheckScannerEventInfo()
    {
        var run = Only(Records.userScannerEventRepository, () => new() { useridx = User.useridx });

        // A start in the future means that the clock was set back. The event would then run for as long as that.
        if (run.start_date > Now)
            run.start_date = Now;

        if (SecondsLeft(run) <= 0)
        {
            run.is_enabled = false;

            // The next event would take the boards of this one away, and with them a reward that was earned.
            if (WaitingBoardReward() is null
                && SelectUserContentStat((int)CONTENT_BASE_TYPE.CARGO) is { is_exposed: true } && DueEvent(run) is { } due)
                Records.userScannerEventRepository[0] = run = StartEvent(due);
        }

        if (!run.is_enabled)
            return new();

        return new()
        {
            event_id = run.event_id,
            gauge = run.gauge,
            gauge_unit = run.gauge_unit,
            point = run.point,
            remain_time = SecondsLeft(run),
        };
    }

    /// <summary>What a spin adds to the running event; null if none runs.</summary>
    public CScanEventPacket? GetScannerEventInfo(NextScan_Result result, int[,]? wantedMarks)
    {
        if (SelectUserScannerEvent() is not { is_enabled: true } run || !(run.is_enabled = SecondsLeft(run) > 0))
            return null;

        var marks = wantedMarks ?? GetScannerEventPlaylineSymbols(result.reels, run.probability);
        var hits = result.linePayouts.Sum(line => line.position.Where((row, reel) => marks[reel, row] == 1).Count());
        var gain = result.scanState.totalBet * hits * run.gauge_unit;

        run.point += (run.gauge + gain) / GaugePerPoint;
        run.gauge = (run.gauge + gain) % GaugePerPoint;
        return new() { reel = marks, remain_time = SecondsLeft(run), gauge = run.gauge, gauge_diff = gain, point = run.point };
    }

    private int SecondsLeft(MockUserScannerEvent run) =>
        (int)Math.Clamp(run.duration - (Now - run.start_date).TotalSeconds, 0, int.MaxValue);

    // Events that count their days from the first login come round again after the last of them. Each turn is played once.
    private ScannerEventTableData? DueEvent(MockUserScannerEvent last)
    {
        var events = Tables.ScannerEventTable.Values;
        var cycle = events.Where(row => row.end_date.StartsWith('+')).Select(row => int.Parse(row.end_date)).DefaultIfEmpty().Max();
        var daysPassed = (Now - FirstDay).Days;
        var cycleStart = cycle > 0 ? daysPassed - daysPassed % cycle : 0;

        return events.FirstOrDefault(row => InCycle(row.start_date) <= Now && Now < InCycle(row.end_date)) is { } open
            && (open.id != last.event_id || last.start_date < InCycle(open.start_date))
                ? open
                : null;

        DateTimeOffset InCycle(string date) => DateOf(date).AddDays(date.StartsWith('+') ? cycleStart : 0);
    }

    private MockUserScannerEvent StartEvent(ScannerEventTableData row) => new()
    {
        useridx = User.useridx,
        is_enabled = true,
        event_id = row.id,
        start_date = Now,
        probability = row.probability,
        duration = row.duration,
        gauge_unit = row.gauge,
        current_board_idx = 1,
        boards =
            new(Tables.ScannerEventStageTable.Values.Where(stage => stage.id == row.id).ToDictionary(stage => stage.stage_no, BuildBoard)),
    };

    private int[,] GetScannerEventPlaylineSymbols(NextScan_Reel[] reels, int probability)
    {
        var marks = new int[ScanSpaceSimulator.ReelCount, ScanSpaceSimulator.RowCount];

        foreach (var reel in reels)
        {
            for (var row = 0; row < ScanSpaceSimulator.RowCount; row++)
                marks[reel.reelIndex, row] = dice.Range(0, 100) < probability && reel.playlines[row] > 0 ? 1 : 0;
        }

        return marks;
    }
}
