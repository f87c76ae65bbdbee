namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    private readonly Subject<Unit> _bossWarned = new();
    private readonly List<RuntimeSpawn> allRuntimeSpawnList = [];
    private IReadOnlyList<CampaignMonsterSpawnData>? monsterSpawnDataList;

    public IReadOnlyList<RuntimeSpawn> AllRuntimeSpawnList => allRuntimeSpawnList;

    /// <summary>A wave with a boss is <see cref="BattleTimings.BossWarning"/> away.</summary>
    public Observable<Unit> BossWarned => _bossWarned;

    /// <summary>The wave being fought, from 1; 0 before the first.</summary>
    public int WaveNumber { get; private set; }

    public int AllEnemyCntIncludeAllWave => SumOverEnemies(static spawn => spawn.PossibleSpawnCnt);

    /// <summary>The number of enemies still to beat, in all waves.</summary>
    public int AllLivingEnemyCnt => SumOverEnemies(static spawn => Math.Max(spawn.PossibleSpawnCnt - spawn.DeadCnt, 0));

    public void SetupWaveData(IReadOnlyList<CampaignMonsterSpawnData> spawnDataList)
    {
        if (spawnDataList.Count(row => row.boss_spawn) > 1)
            throw new InvalidDataException("spawn테이블 데이터에 boss_spawn이 1개 이상입니다.");

        OnDestroySpawn();
        monsterSpawnDataList = spawnDataList;
        allRuntimeSpawnList.AddRange(spawnDataList.Select(row => new RuntimeSpawn(this, row)));
    }

    /// <summary>The waves in the order in which the rows first name them, which need not be by number.</summary>
    public int[] GetWaveKey() => monsterSpawnDataList is { } rows
        ? [.. rows.Select(row => row.wave).Distinct()]
        : throw new InvalidOperationException("ERR the battle has been given no monsters");

    /// <summary>Plays wave after wave until the battle is decided. After an abort it is cancelled when the manager goes.</summary>
    public async Task<BATTLE_STATE_TYPE_12> GamePlaySequence()
    {
        if (VictoryCondition == VictoryCondition.CutEvent)
            throw new InvalidOperationException("VictoryCondition.CutEvent는 GamePlaySequence에서 체크하지 않음. 밖에서 해야함.");

        var result = BATTLE_STATE_TYPE_12.Win;

        foreach (var wave in GetWaveKey())
        {
            if (await PlayWave(allRuntimeSpawnList.FindAll(spawn => spawn.data.wave == wave)) is not { } decided)
                continue;

            result = decided;
            break;
        }

        State = result == BATTLE_STATE_TYPE_12.Win ? GameState.Win : GameState.Lose;
        return result;
    }

    public void OnDestroySpawn()
    {
        foreach (var spawn in allRuntimeSpawnList)
            spawn.Dispose();

        allRuntimeSpawnList.Clear();
    }

    /// <summary>Fights one wave. Null when it is cleared and the battle goes on.</summary>
    private async Task<BATTLE_STATE_TYPE_12?> PlayWave(List<RuntimeSpawn> spawns)
    {
        await this.DelaySeconds(BattleTimings.BeforeWave, Clock.Battle);

        if (!abortGame && spawns.Exists(spawn => spawn.data.boss_spawn))
        {
            _bossWarned.OnNext(Unit.Default);
            await this.DelaySeconds(BattleTimings.BossWarning, Clock.Battle);
        }

        await this.Until(() => !abortGame, Clock.Battle);

        if (++WaveNumber == 1)
            State = GameState.Playing;

        spawns.ForEach(spawn => spawn.Start());

        for (; ; await this.NextTurn(Clock.Battle))
        {
            if (abortGame || IsPaused)
                continue;

            if (Decide() is { } result)
                return result;

            if (spawns.TrueForAll(static spawn => spawn.IsDone || !spawn.HoldsWave))
                return null;
        }
    }

    private int SumOverEnemies(Func<RuntimeSpawn, int> share)
    {
        var sum = 0;

        foreach (var spawn in allRuntimeSpawnList)
            sum += spawn.HoldsWave ? share(spawn) : 0;

        return sum;
    }
}
