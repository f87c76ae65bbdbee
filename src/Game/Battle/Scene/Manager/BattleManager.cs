using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

/// <summary>Runs one battle: its units, waves, clock and outcome. It knows no screen; screens listen to it.</summary>
public sealed partial class BattleManager : CustomTimedBehaviour
{
    private readonly Subject<GameState> stateSubject = new();
    private readonly List<CharacterEntity> heroCacheList = [];
    private readonly List<CharacterEntity> tmpTotalHeroList = [];
    private readonly List<CharacterEntity> tmpTotalEnemyList = [];
    private bool abortGame;

    public enum GameState
    {
        NotStarted,
        Playing,
        Win,
        Lose,
    }

    /// <summary>The battle that runs; null outside of one.</summary>
    public static BattleManager Instance => BattleService<BattleManager>.Instance!;

    public GameState State
    {
        get;
        private set
        {
            field = value;
            stateSubject.OnNext(value);
        }
    }

    public Observable<GameState> StateObservable => stateSubject;

    /// <summary>Null unless the battle is part of the tutorial.</summary>
    public IBattleLesson? Lesson { get; internal set; }

    /// <summary>Every unit on the field, in the order of their coming.</summary>
    public List<CharacterEntity> EntityList { get; } = [];

    /// <summary>Like the other two queries, one list that is filled anew with each call.</summary>
    public List<CharacterEntity> HeroList => Select(heroCacheList, static unit => unit.IsHero);

    public List<CharacterEntity> TotalHeroList => Select(tmpTotalHeroList, static unit => unit.IsHero);

    public List<CharacterEntity> TotalEnemyList => Select(tmpTotalEnemyList, static unit => unit.side != SideType.Ally);

    /// <summary>Gives the battle up: nothing is decided any more.</summary>
    public void AbortGameAndCleanup()
    {
        abortGame = true;
        DisposeAllEntities();
        OnDestroySpawn();
    }

    protected override void OnCreated() => BattleService<BattleManager>.Instance = this;

    protected override void OnTimeUpdate()
    {
        if (State == GameState.Playing)
        {
            battleTimeLimitSeconds = Math.Max(battleTimeLimitSeconds - Time.Delta, 0);
            singlePassedTimeSeconds += Time.Delta;
            personaEndDelayRemainingTime -= Time.Delta;
            strategyPassedTime = Math.Min(strategyPassedTime + Time.Delta, STRATEGY_USE_COOLTIME);
            UpdateStageBuffs();
            UpdateAutoPersonaSkill();
        }
    }

    protected override void OnDestroyed()
    {
        OnDestroySpawn();
        stateSubject.OnCompleted();

        // Idle units remember their battle, and would keep all of it in memory until the next. That may have begun already.
        if (Instance == null && PoolingManager.Exists)
            PoolingManager.Instance.ClearPooling();
    }

    private List<CharacterEntity> Select(List<CharacterEntity> result, Predicate<CharacterEntity> test)
    {
        result.Clear();

        foreach (var unit in EntityList)
        {
            if (test(unit))
                result.Add(unit);
        }

        return result;
    }
}
