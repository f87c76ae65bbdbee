using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

/// <summary>Brings the monsters of one spawn row: one, one after each death, or one after the other by the clock.</summary>
public sealed class RuntimeSpawn : ILifetime, IPausable, IDisposable
{
    public const float MarchingDistance = 100;

    private readonly BattleManager _battle;
    private readonly ActorBasicTableData _monster;
    private readonly StatContainer mobStat;
    private readonly List<CharacterEntity> currentSpawnedList = [];
    private int totalSpawnedCnt;
    private bool _started;
    private bool _disposed;

    public RuntimeSpawn(BattleManager battle, CampaignMonsterSpawnData data)
    {
        (_battle, this.data) = (battle, data);
        _monster = Tables.MonsterBasicTable[data.monster_id]
            ?? throw new InvalidDataException($"MonsterID={data.monster_id} data not exists");
        mobStat = new StatContainer(GameStat.CreateMonsterStatDictionaryFromTable(data.monster_id, data.monster_lv), null);
        PossibleSpawnCnt = data.repeat_type == RepeatType.None ? 1 : Math.Max(data.repeat_count, 0);

        if (data.repeat_type == RepeatType.NoDeath && PossibleSpawnCnt == 0)
        {
            Log.Error($"spawn_id:{data.spawn_id} is RepeatType.NoDeath and repeat_count is zero");
            PossibleSpawnCnt = 1;
        }
    }

    public CampaignMonsterSpawnData data { get; }

    /// <summary>All its monsters have come and fallen.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The number of monsters that the row can bring; 0 for a row without end.</summary>
    public int PossibleSpawnCnt { get; }

    public int DeadCnt { get; private set; }

    public CharacterEntity? CurrentSpawned => currentSpawnedList.Count > 0 ? currentSpawnedList[0] : null;

    public bool IsEnemy => data.team_id != (int)SideType.Ally;

    public bool IsTrap => _monster.is_trap;

    /// <summary>Whether its wave waits for it, and whether it counts among the enemies: allies and traps do not.</summary>
    public bool HoldsWave => IsEnemy && !IsTrap;

    bool ILifetime.IsAlive => !_disposed && _battle.IsAlive;

    bool IPausable.IsPaused => _battle.IsPaused;

    private bool HasMore => PossibleSpawnCnt == 0 || totalSpawnedCnt < PossibleSpawnCnt;

    public static void AwakeMonster(CharacterEntity entity)
    {
        entity.ai.Param_SpawnMob = true;
        entity.col.Enabled = !entity.baseDataContainer.baseData.is_trap;
        entity.DoMonsterSightIncreaseAfterTime();
    }

    /// <summary>Puts a monster that is there from the start in its place. It sleeps until its wave comes.</summary>
    public void Prepare()
    {
        if (data.already_spawn)
            SpawnMonster().SetAlreadySpawned();
    }

    public void Start()
    {
        if (_started)
            throw new InvalidOperationException("Cannot start twice");

        _started = true;
        Run().Forget();
    }

    public void Dispose() => _disposed = true;

    /// <summary>Sums up the health of the row's monsters. Those still to come count with all of theirs.</summary>
    public void GetCurrentAndMaxHP(out int curHP, out int maxHP)
    {
        var each = mobStat.GetStatInt(StatType.max_hp);
        maxHP = each * PossibleSpawnCnt;
        curHP = each * Math.Max(PossibleSpawnCnt - totalSpawnedCnt, 0);

        foreach (var monster in currentSpawnedList)
            curHP += monster.CurrentHP;

        curHP = Math.Min(curHP, maxHP);
    }

    public float GetMonsterStatSum(StatType statType) => mobStat.GetStat(statType) * PossibleSpawnCnt;

    public CharacterEntity SpawnMonster()
    {
        var monster = _battle.CreateMonster(data.monster_id, data.monster_lv, (SideType)data.team_id);
        monster.isBoss = data.boss_spawn;
        monster.Object.Position = new Vector3(data.pos_x, 0, data.pos_z);
        monster.Object.Yaw = data.rotate_y;
        monster.boid.SyncTransformRotToBoid();
        monster.boid.IgnoreSyncRot = _monster.rotation_fixed;
        monster.ai.SetDestination(monster.Object.Position + monster.Object.Forward * MarchingDistance);
        monster.col.Enabled = false;
        monster.PreserveCurrentPosition();
        monster.ReadySpawn();

        monster.OnDeathObservable.Subscribe(this, static (_, spawn) => spawn.DeadCnt++);
        monster.OnDisposedObservable.Subscribe(
            (Spawn: this, Monster: monster), static (_, its) => its.Spawn.currentSpawnedList.Remove(its.Monster));
        _battle.OnSpawnMonster(monster);

        currentSpawnedList.Add(monster);
        totalSpawnedCnt++;
        return monster;
    }

    private async Task Run()
    {
        try
        {
            if (data.delay > 0)
                await this.DelaySeconds(data.delay, Clock.Battle);

            await Bring(CurrentSpawned);

            while (HasMore)
            {
                if (data.repeat_type == RepeatType.Death)
                    await UntilAllHaveFallen();

                await this.Delay(data.repeat_period, Clock.Battle);
                await Bring(null);
            }

            CLogger.LogWarning("cheking deathCnt={0} totalSpawnedCnt={1}", DeadCnt, totalSpawnedCnt);
            await UntilAllHaveFallen();
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            // A broken row must not hold its wave for ever.
            Log.Fault(fault, $"spawn_id:{data.spawn_id}");
        }

        IsDone = true;
    }

    private Wait UntilAllHaveFallen() => this.Until(() => !currentSpawnedList.Exists(static monster => monster.IsAlive), Clock.Battle);

    private async Task Bring(CharacterEntity? waiting)
    {
        // Nobody joins a fight that is over.
        if (_battle.State != BattleManager.GameState.Playing)
            throw new OperationCanceledException();

        var monster = waiting ?? SpawnMonster();

        if (waiting is null)
            monster.OnSpawnStart();

        if (data.boss_spawn)
            await _battle.PlayBossEntrance(monster).For(this);

        AwakeMonster(monster);
    }
}
