using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Draws;
using Kav.Features.Shop;

namespace Benchmarks;

/// <summary>The fabricator with a draw chosen and all its lights on.</summary>
public class FabricatorIdle() : FrameBenchmark("fabricator_idle")
{
    internal static Pilot Enter(Func<UiBase> open)
    {
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        SampleSpender.Prepare();

        var pilot = new Pilot(GameLoop.Current);

        open();
        pilot.Tap("\"Got it\"");
        pilot.Run(7);
        return pilot;
    }

    protected override void Build()
    {
        var pilot = Enter(() => Fabricator.Open());

        pilot.Tap("BTN_Persona10");
        pilot.Run(1);
    }
}

/// <summary>The shop with all its products.</summary>
public class ShopIdle() : FrameBenchmark("shop_idle")
{
    protected override void Build() => FabricatorIdle.Enter(Panel_Shop.Open);
}
