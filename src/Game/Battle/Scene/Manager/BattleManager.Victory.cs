using Kav.Battle.Units;

namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    private const float TestTimeLimit = 600;

    private readonly Subject<int> mobKilledSubject = new();
    private float originalBattleLimitSeconds;
    private float battleTimeLimitSeconds;
    private int monsterTotalKilledCnt;

    public VictoryCondition VictoryCondition { get; private set; }

    public float VC_TimeElapse { get; private set; }

    public int VC_MonsterId { get; private set; }

    public int VC_MonsterCount { get; private set; }

    public int VC_CurrentMonsterKilledCnt =>
        VictoryCondition == VictoryCondition.MonsterCount ? monsterTotalKilledCnt : MonsterDeathDic.GetValueOrDefault(VC_MonsterId);

    public float VC_CurrentTimeElapsed => singlePassedTimeSeconds;

    /// <summary>The playing time of this battle alone; the limit may have run since an adventure's start.</summary>
    public float singlePassedTimeSeconds { get; private set; }

    public float PassedTimeSeconds => originalBattleLimitSeconds - battleTimeLimitSeconds;

    /// <summary>As the clock on the screen counts them: a second that has begun counts.</summary>
    public int PassedTimeSecondsInt => OriginalBattleLimitSecondsInt - BattleTimeLimitSecondsInt;

    public int BattleTimeLimitSecondsInt => (int)battleTimeLimitSeconds;

    public int OriginalBattleLimitSecondsInt => (int)originalBattleLimitSeconds;

    public bool cheatWin { get; set; }

    public bool cheatLose { get; set; }

    /// <summary>Deaths by monster id, on whichever side.</summary>
    public Dictionary<int, int> MonsterDeathDic { get; } = [];

    public Observable<int> OnMonsterKilledAsObservable => mobKilledSubject;

    public void SetupTimeByStageID(int stageId)
    {
        var stage = Tables.CampaignStageTable13[stageId]
            ?? throw new InvalidDataException($"?????? stageID:{stageId} is no stage of the campaign");

        SetupTime(stage.limit_time, stage.limit_time);
    }

    public void SetupTimeTest() => SetupTime(TestTimeLimit, TestTimeLimit);

    /// <summary>Sets the time limit, and what is left of it: less in an adventure that has one limit for its whole path.</summary>
    public void SetupTime(float limit, float left) =>
        (originalBattleLimitSeconds, battleTimeLimitSeconds, singlePassedTimeSeconds) = (limit, left, 0);

    public void SetVictoryCondition(VictoryCondition victoryCondition, params int[] args)
    {
        VictoryCondition = victoryCondition;

        switch (victoryCondition)
        {
            case VictoryCondition.MonsterIdCount: (VC_MonsterId, VC_MonsterCount) = (args[0], args[1]); break;
            case VictoryCondition.MonsterCount: VC_MonsterCount = args[0]; break;
            case VictoryCondition.TimeElapse: VC_TimeElapse = args[0] / 1000f; break;
        }
    }

    public void OnSpawnMonster(CharacterEntity monster) => monster.OnDeathObservable.Subscribe(this, static (dead, battle) =>
    {
        battle.MonsterDeathDic[dead.baseTableID] = battle.MonsterDeathDic.GetValueOrDefault(dead.baseTableID) + 1;
        battle.monsterTotalKilledCnt++;
        battle.mobKilledSubject.OnNext(dead.baseTableID);
    });

    /// <summary>The order counts: a goal reached as time runs out is a win, and the clock beats a fallen squad.</summary>
    private BATTLE_STATE_TYPE_12? Decide()
    {
        var goalReached = VictoryCondition switch
        {
            VictoryCondition.MonsterIdCount or VictoryCondition.MonsterCount => VC_CurrentMonsterKilledCnt >= VC_MonsterCount,
            VictoryCondition.TimeElapse => singlePassedTimeSeconds >= VC_TimeElapse,
            _ => false,
        };

        if (goalReached && VictoryCondition == VictoryCondition.MonsterCount)
            CLogger.Log("VC_MonsterCount:{0} VC_CurrentMonsterKilledCnt:{1}", VC_MonsterCount, VC_CurrentMonsterKilledCnt);

        if (goalReached)
            return BATTLE_STATE_TYPE_12.Win;

        if (battleTimeLimitSeconds <= 0)
            return BATTLE_STATE_TYPE_12.DefeatTimeout;

        if (cheatWin)
            return BATTLE_STATE_TYPE_12.Win;

        return cheatLose || !HeroList.Exists(static hero => hero.IsAlive) ? BATTLE_STATE_TYPE_12.DefeatAnnihilation : null;
    }
}

/// <summary>How a battle ended, by the numbers that the server knows.</summary>
public enum BATTLE_STATE_TYPE_12
{
    Win = 7,
    DefeatAnnihilation = 8,
    DefeatTimeout = 9,
}
