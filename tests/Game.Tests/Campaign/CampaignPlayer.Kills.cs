using Kav.Battle.Scene;
using Kav.Framework.Json;

namespace Game.Tests.Campaign;

// Adventures that are broken off.
public sealed partial class CampaignPlayer
{
    /// <summary>More frames than pass between a win and the moment at which the next way can be chosen.</summary>
    public const int FramesOfALeg = 360;

    /// <summary>Accepts the map's offer to rejoin the saved adventure.</summary>
    public void Rejoin()
    {
        OpenMap();
        DismissUntil(() => Sees("panel_minimapselect") && !UiManager.Instance.HasOpenPopups);
    }

    /// <summary>
    /// Wins two legs, ends the game some frames after the second win, and rejoins. Answers whether the run goes on after that win.
    /// </summary>
    /// <exception cref="InvalidOperationException">The run is neither as the first win left it, nor as the second did.</exception>
    public bool KillAfterSecondWin(int stageId, int frames)
    {
        OpenMap();
        WatchMap();
        Enter(stageId);
        var first = WinHurt(hp: 300, clock: 200);

        DismissUntil(() => Sees("panel_minimapselect") && Run.EndPlaySeq);
        TakeWay(1);
        var second = WinHurt(hp: 100, clock: 120);

        Pilot.Frames(frames);
        Restart();
        Rejoin();
        var resumed = Describe(Run.Squad!, Run.RemainLimitTime);

        TakeWay(0);
        AwaitFight();

        if ((resumed != first && resumed != second) || Math.Abs(Battle.BattleTimeLimitSecondsInt - Run.RemainLimitTime) > 1)
            throw new InvalidOperationException($"Killed after {frames} frames, the run goes on as\n{resumed}\nand not as\n{second}");

        return resumed == second;
    }

    private string WinHurt(int hp, int clock)
    {
        AwaitFight();
        Battle.HeroList[0].CurrentHP = hp;
        Battle.SetupTime(Run.BaseRemainLimitTime, clock + 0.9f);
        Run.FeedMissionEvent(
            ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS,
            Run.AdventureMissions.MaxBy(info => info.mission.clear_condition)!.mission.uid);
        Battle.cheatWin = true;
        Pilot.RunUntil(() => Battle.State == BattleManager.GameState.Win);
        return Describe(CBattleSceneConfig.CreateFromCurrentState(), clock);
    }

    private string Describe(CBattleSceneConfig squad, int clock) => GameJson.Serialize(new
    {
        stage = Run.CurrentAdvStageId,
        clock,
        heroes = squad.heroesInfoArr,
        wounds = squad.heroesRetainInfoDic.Values.Select(hero => hero.hp).ToList(),
        buffs = squad.stageBuffList.ConvertAll(buff => buff.Item1),
        missions = Run.AdventureMissions,
    });
}
