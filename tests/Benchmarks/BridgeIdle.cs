using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.Features.Bridge;

namespace Benchmarks;

/// <summary>The bridge with five living figures and its hero list open, with nobody touching it.</summary>
public class BridgeIdle() : FrameBenchmark("bridge_idle")
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);
        var user = OfflineSession.LogIn();
        OfflineSession.Recruit(Tables.HeroBasicTable.Count);
        OfflineSession.SendAtOnce(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.BRIDGE });
        UiBoot.RunStandalone();

        UiManager.Instance.OpenPanel<Panel_Bridge>(new Data_PanelBridge { stageID = user.CurrentStageId });
        pilot.Tap("btn_Change");
        pilot.Tap("btn_Auto");
        pilot.Run(5);
    }
}
