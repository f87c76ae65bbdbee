using System.Diagnostics;
using Engine.Hosting;
using Engine.Ui;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Lab.Cargo;

namespace Benchmarks;

/// <summary>A hold with 500 gears, scrolled by a third of a row in every frame.</summary>
public class CargoScrolling() : FrameBenchmark("cargo_scrolling")
{
    private RecyclingList _grid = null!;

    internal static Pilot FillHold()
    {
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        SampleHold.Stock(gears: 500);

        var pilot = new Pilot(GameLoop.Current);

        Panel_Cargo.Open();
        pilot.Tap("\"Got it\"");
        pilot.Run(1);
        return pilot;
    }

    protected override void Build()
    {
        FillHold();
        _grid = UiManager.Instance.GetPanel<Panel_Cargo>()!.Object.InChildren<RecyclingList>()!;
    }

    protected override void Drive() => _grid.Offset = (_grid.Offset + 60) % _grid.Range;
}

/// <summary>Opening, sorting and filtering a hold with 500 gears, each with the frame that shows it. The slowest of a few tries.</summary>
public sealed class CargoLists : IQuickBenchmark
{
    public IEnumerable<Reading> Measure()
    {
        using var loop = new GameLoop();
        var pilot = CargoScrolling.FillHold();

        return
        [
            Slowest("cargo_sort", ["tgl_Filter_Level", "tgl_Filter_CombatPower", "tgl_Filter_MostRecent", "tgl_Filter_Grade"], Choose),
            Slowest("cargo_filter", ["tgl_Weapon", "tgl_Armour", "tgl_Relic", "tgl_All"], Choose),
            Slowest("cargo_open", [Panel_Cargo.Key, Panel_Cargo.Key, Panel_Cargo.Key], key =>
            {
                UiManager.Instance.GetPanel(key)!.Object.Destroy();
                Panel_Cargo.Open();
            }),
        ];

        static void Choose(string toggle) => UiManager.Instance.GetPanel<Panel_Cargo>()!.Object.FindByName<Toggle>(toggle)!.IsOn = true;

        Reading Slowest(string name, string[] tries, Action<string> work) => new(name, tries.Max(what =>
        {
            var began = Stopwatch.GetTimestamp();

            work(what);
            pilot.Frames();
            return Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        }), "ms");
    }
}
