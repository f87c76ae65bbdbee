using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;

namespace Benchmarks;

/// <summary>A screen of the campaign with nobody touching it.</summary>
public abstract class CampaignIdle(string name, string sample, string ready) : FrameBenchmark(name)
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);
        OfflineSession.LogIn();
        UiBoot.RunStandalone();

        pilot.Finish(TypeFinder.Make<IScreenSample>(typeof(IScreenSample).Assembly).Single(screen => screen.Key == sample).Open());
        pilot.Reach(ready);
        pilot.Run(8);
    }
}

public class MapIdle() : CampaignIdle("campaign_map", "panel_campaignmap", "btn_Enter");

public class WarpIdle() : CampaignIdle("warp", "panel_warp", "btn_Warp");

public class RouteIdle() : CampaignIdle("route_choice", "panel_minimapselect", "btn_Main");
