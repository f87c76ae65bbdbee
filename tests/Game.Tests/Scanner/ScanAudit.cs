using Engine.Hosting;
using Kav.Features.Scanner.Reels;
using Kav.ScanRules;
using static Kav.ScanRules.ScanSimulatorBase;

namespace Game.Tests.Scanner;

/// <summary>Watches a scan frame by frame, and holds what it showed against what the server decided.</summary>
internal sealed class ScanAudit(ScannerVisit visit)
{
    private readonly HashSet<(int Reel, int Row, string Symbol)> _shown = [];
    private readonly HashSet<(int Reel, int Row)> _lit = [];
    private readonly HashSet<(int Reel, int Row)> _golden = [];

    /// <summary>Presses the button, and answers what was wrong once the machine is idle again.</summary>
    public static List<string> OfOneScan(ScannerVisit visit) => new ScanAudit(visit).Play();

    private List<string> Play()
    {
        visit.Pilot.AfterFrame = Look;
        visit.Press();
        var started = !visit.Model.IsIdle;
        visit.AwaitIdle();
        visit.Pilot.AfterFrame = null;

        if (visit.Game.User.IsLevelUp)
        {
            visit.Pilot.Tap("\"Collect\"");
            visit.Pilot.WaitUntilGone(Popup_MessageBox.Key);
        }

        // The counters roll for half a second.
        visit.Pilot.Run(0.6f);
        return started ? [.. WindowFaults(visit.Model.Scan_Result!), .. AmountFaults()] : ["the press started no scan"];
    }

    private void Look()
    {
        foreach (var reel in visit.Model.ScanReelManager.Reels)
        {
            for (var row = 0; row < RowCount; row++)
                Look(reel.View, row);
        }
    }

    private void Look(CScanReelView reel, int row)
    {
        if (reel.SymbolActions[row].areaComponent.IconComponent is not { ActiveObject: { } icon, IsGone: false })
            return;

        _shown.Add((reel.ReelIndex, row, icon.Name));

        if (reel.SymbolActions[row].IconAction)
            _lit.Add((reel.ReelIndex, row));

        if (reel.PayBox[row].ActiveBox is { IsActiveAndEnabled: true } box && box.IsPlaying("loop"))
            _golden.Add((reel.ReelIndex, row));
    }

    private IEnumerable<string> WindowFaults(NextScan_Result result)
    {
        var scatters = (result.scatterPayouts?.position ?? []).Select(cell => Math.DivRem(cell, RowCount));
        var lines = result.linePayouts.SelectMany(line => line.position.Index()).ToList();
        var plainLines = result.linePayouts.Where(line => line.symbolId != CScanConstans.ICON_JACKPOT_ID);

        foreach (var cell in _shown.Where(cell => cell.Symbol != $"{result.reels[cell.Reel].playlines[cell.Row]}"))
            yield return $"{cell} is not the server's symbol";

        if (!_lit.IsSupersetOf(lines.Concat(scatters)))
            yield return $"of the winning cells only {string.Join(' ', _lit)} were seen to win";

        if (!_golden.SetEquals(plainLines.SelectMany(line => line.position.Index())))
            yield return $"{string.Join(' ', _golden)} were lit, but the lines are {string.Join(' ', lines)}";
    }

    private IEnumerable<string> AmountFaults()
    {
        var (server, user, view) = (visit.Game.Server, visit.Game.User, visit.View);

        foreach (var (type, amount) in visit.ServersAmounts)
        {
            if (Sight.Find($"panel_scanhud/grp_Resources@{type}/txt_Value")!.Get<Label>()!.Text is var text && text != $"{amount:N0}")
                yield return $"counter {type} shows {text} for {amount}";
        }

        if (user.ScannerInfo.Sum(scanner => scanner.TicketCount.CurrentValue)
            != server.Records.userScannerRepository.Values.Sum(scanner => scanner.ticket_count))
            yield return "the tickets are not the server's";

        if (server.SelectUserScannerEvent() is { is_enabled: true } run && (run.point, run.gauge) != (view.EventCount, view.EventGauge))
            yield return $"the event shows {view.EventCount} and {view.EventGauge}% for {run.point} and {run.gauge}%";

        foreach (var entry in visit.Log.Errors.Concat(visit.Log.Warnings))
            yield return $"logged: {entry}";
    }
}
