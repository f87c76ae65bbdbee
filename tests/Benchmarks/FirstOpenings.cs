using System.Diagnostics;
using Engine.Hosting;
using Engine.Ui;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Battles;
using Kav.DevTools.Samples;
using Kav.Features.Draws;
using Kav.Features.Lab;
using Kav.Features.Lab.Cargo;
using Kav.Features.Shop;

namespace Benchmarks;

/// <summary>The slowest frame of a run's first visit to the lobby's rooms and to the tactics, for a player with 500 gears.</summary>
public sealed class FirstOpenings : IQuickBenchmark
{
    private const int WatchedFrames = 40;
    private const int Stage = 18100004;

    public IEnumerable<Reading> Measure() => FreshProcess.Measure(this, () =>
    {
        using var loop = new GameLoop();
        var pilot = new Pilot(loop);
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        SampleHold.Stock(gears: 500);
        LabPlayers.SkipGuides();
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        pilot.Finish(CSceneModel.Current.Switching);
        pilot.Run(2);

        return
        [
            Visit("cargo_first_open", () => Panel_Cargo.Open()),
            Visit("lab_first_open", () => Panel_Lab_Main.Open(new())),
            Visit("fabricator_first_open", () => Fabricator.Open()),
            Visit("shop_first_open", () => Panel_Shop.Open()),
            VisitTactics(),
        ];

        Reading VisitTactics()
        {
            var fight = new CBattleSceneConfig
            {
                StageId = Stage,
                heroesInfoArr = ExpectedSquads.Load().For(Stage),
                strategyBtnCooltime = BattleManager.STRATEGY_USE_COOLTIME,
            };

            CSceneModel.Current.SetNextScene(SceneType.Battle, fight);
            pilot.Finish(CSceneModel.Current.Switching);
            pilot.RunUntil(() => BattleManager.Instance.CanUseStrategyMode);
            pilot.Run(1);
            return Visit("tactics_first_open", () => Sight.Find("btn_strategy")!.Get<Button>()!.Click());
        }

        Reading Visit(string name, Action open)
        {
            var slowest = Enumerable.Range(0, WatchedFrames).Max(frame =>
            {
                var began = Stopwatch.GetTimestamp();

                if (frame == 0)
                    open();

                pilot.Frames();
                return Stopwatch.GetElapsedTime(began).TotalMilliseconds;
            });

            UiManager.Instance.OnEscapeHUD();
            pilot.Run(1);
            return new(name, slowest, "ms");
        }
    });
}
