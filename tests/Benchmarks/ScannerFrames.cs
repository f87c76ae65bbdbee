using Engine.Hosting;
using Kav.DevTools;
using Kav.Features.Scanner;

namespace Benchmarks;

/// <summary>The scanner with nobody touching it, while an event counts down.</summary>
public class ScannerIdle() : FrameBenchmark("scanner_idle")
{
    internal static void Enter()
    {
        var pilot = new Pilot(GameLoop.Current);
        OfflineSession.LogIn();
        UiBoot.RunStandalone();

        // At the last level and with this much fuel, nothing stops auto spin.
        pilot.Finish(RiggedScans.EnterScanner(server =>
        {
            while (server.ObtainExp(1_000_000).is_levelup)
                server.CollectLevelUpReward();

            server.User.fuels = 100_000;
        }));

        pilot.Run(2);
    }

    protected override void Build() => Enter();
}

/// <summary>The scanner on auto spin, the offline server's work and saves included.</summary>
public class ScannerAutoSpin() : FrameBenchmark("scanner_auto_spin")
{
    // Until the cells have shown most of their pictures.
    protected override int SettlingFrames => 60_000;

    protected override void Build()
    {
        ScannerIdle.Enter();
        CScanUIPresenter.Find()!.View.ButtonController.SetAuto();
    }
}
