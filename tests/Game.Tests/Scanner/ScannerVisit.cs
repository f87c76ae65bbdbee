using Engine.Hosting;
using Kav.DevTools;
using Kav.Features.Scanner;
using Kav.Features.Scanner.Widgets;
using Kav.MockServer;

namespace Game.Tests.Scanner;

/// <summary>A player who stands at the scanner, in the real scene without a window.</summary>
internal sealed class ScannerVisit : IDisposable
{
    private const float LongestScanSeconds = 60;

    public ScannerVisit(int seed = 0, Action<MockCommonServer>? prepare = null)
    {
        Game = new HeadlessGame(seed);
        UiBoot.RunStandalone();
        Pilot.Finish(RiggedScans.EnterScanner(prepare));
        Pilot.Run(0.6f);
    }

    public HeadlessGame Game { get; }

    public LogRecorder Log { get; } = new();

    public Pilot Pilot => Game.Pilot;

    public CScanModel Model => CScanModel.Current;

    public CScanUIView View => CScanUIPresenter.Find()!.View;

    public CScanSpinButton Button => View.ButtonController;

    public bool CanLeave => Sight.Find("panel_scanhud/btn_Back")!.Get<Button>()!.IsUsable;

    /// <summary>What the server holds of everything that a scan can pay, by resource type.</summary>
    public Dictionary<int, long> ServersAmounts => new()
    {
        [1] = Game.Server.User.minerals,
        [2] = Game.Server.User.fuels,
        [3] = Game.Server.User.skill_books,
        [4] = Game.Server.User.equip_boxes,
        [6] = Game.Server.User.special_pieces,
        [9] = Game.Server.User.dnas,
    };

    public Dictionary<int, long> PlayersAmounts =>
        ServersAmounts.Keys.ToDictionary(type => type, type => Game.User.GetUserResource((USER_RESOURCE_TYPE_12)type));

    public void Press(float seconds = 0)
    {
        Pilot.Press(Pilot.Reach("UI_ScanBtn/Button"));
        Pilot.Run(seconds);
        Pilot.Release();
    }

    public void Start(ScanKind kind)
    {
        RiggedScans.Rig(kind);
        Press();
    }

    public void AwaitIdle() => Pilot.RunUntil(() => Model.IsIdle, () => $"the scan hangs in {Model.status}", LongestScanSeconds);

    public void SetFuel(long amount) => OfflineSession.Cheat(server => server.User.fuels = amount);

    public void SetBetStep(int step)
    {
        var betting = View.BettingView.Object.Get<CScanBettingPresenter>()!;

        while (Game.User.ScanBetLevel < step)
            betting.UpClick();

        while (Game.User.ScanBetLevel > step)
            betting.DownClick();
    }

    public void Dispose()
    {
        Log.Dispose();
        Game.Dispose();
    }
}
