using Engine.Hosting;
using Kav.DevTools.Minigames;
using Kav.Minigames.Shooter;

namespace Benchmarks;

/// <summary>The arena shooter in the last wave of its last zone, which goes on for ever around a hero who cannot sink.</summary>
public class ShooterBusy() : FrameBenchmark("shooter_busy")
{
    protected override void Build()
    {
        MiniGameEntry.Named("shooter").StartAlone(mode: 0, zone: 6, PlayerSkill.Good);

        var game = CTTMain.Instance;
        var stage = game.StageData;

        // Without bombs, which would empty the sea.
        stage = stage with { waveDataList = [stage.waveDataList[^1] with { waveStartTime = 0 }], dropItemList = [] };
        game.ttStageData = game.ttStageData with { testNeverDie = true, StageDataList = [new([stage])] };
        game.Hud.SetTimer(90_000);
        new Pilot(GameLoop.Current).Run(120);
    }
}
