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

/// <summary>
/// How long the main thread works in the slowest frame of a run's first visit to the lobby's rooms, a battle and its tactics, for a player
/// with 500 gears.
/// </summary>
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

        // Nobody finds a door sooner, and the runtime uses the time to compile what the lobby has called.
        Thread.Sleep(500);

        return
        [
            VisitRoom("cargo_first_open", () => Panel_Cargo.Open()),
            VisitRoom("lab_first_open", () => Panel_Lab_Main.Open(new())),
            VisitRoom("fabricator_first_open", () => Fabricator.Open()),
            VisitRoom("shop_first_open", () => Panel_Shop.Open()),
            VisitBattle(),
            VisitTactics(),
        ];

        Reading VisitBattle()
        {
            var fight = new CBattleSceneConfig
            {
                StageId = Stage,
                heroesInfoArr = ExpectedSquads.Load().For(Stage),
                strategyBtnCooltime = BattleManager.STRATEGY_USE_COOLTIME,
            };

            return new("battle_first_open", SlowestFrame(
                () => CSceneModel.Current.SetNextScene(SceneType.Battle, fight), _ => CSceneModel.Current.Switching.IsCompleted), "ms");
        }

        Reading VisitTactics()
        {
            pilot.RunUntil(() => BattleManager.Instance.CanUseStrategyMode);
            pilot.Run(1);
            return VisitRoom("tactics_first_open", () => Sight.Find("btn_strategy")!.Get<Button>()!.Click());
        }

        Reading VisitRoom(string name, Action open)
        {
            var slowest = SlowestFrame(open, frames => frames == WatchedFrames);

            UiManager.Instance.OnEscapeHUD();
            pilot.Run(1);
            return new(name, slowest, "ms");
        }

        double SlowestFrame(Action open, Func<int, bool> isOver)
        {
            var times = new List<double>();

            do
            {
                var began = ThreadClock.Now;

                if (times.Count == 0)
                    open();

                pilot.Frames();
                times.Add((ThreadClock.Now - began).TotalMilliseconds);
            }
            while (!isOver(times.Count));

            return times.Max();
        }
    });
}
