using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;

namespace Benchmarks;

/// <summary>A screen of the older lab, reached by these taps, with nobody touching it.</summary>
public abstract class ClassicLabIdle(string name, params string[] taps) : FrameBenchmark(name)
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);

        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        ClassicLabSample.Stock();
        CSceneBase.UseNewUiSystem = false;
        LabEntrance.Open();
        Array.ForEach(taps, pilot.Tap);
        pilot.Run(3);
    }
}

public class ClassicHeroIdle() : ClassicLabIdle("classic_hero_idle", "tgl_Menu@HEROES", "btn_Cell");

public class ClassicCargoIdle() : ClassicLabIdle("classic_cargo_idle", "tgl_Menu@GEARS_ALL");
