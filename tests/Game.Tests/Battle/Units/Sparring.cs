using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Game.Tests.Battle.Units;

/// <summary>
/// A real battle that has just begun, with the test's own waves or with one that never comes. Nothing may be logged in it.
/// </summary>
internal sealed class Sparring : IDisposable
{
    private const int Stage = 18100004;
    private const int Level = 10;

    private readonly LogRecorder _log = new();
    private int _ownRows;

    /// <param name="squad">Keys of heroes, each with its persona after a plus if that matters.</param>
    public Sparring(params string[] squad)
        : this(squad, waves: null)
    {
    }

    /// <param name="health">What the first hero has left from an earlier stage.</param>
    public Sparring(string[] squad, CampaignMonsterSpawnData[]? waves, int health = HeroRetainedInfo.Unhurt)
    {
        Tables.LoadPackaged();
        var config = new CBattleSceneConfig { StageId = Stage, Seed = 1 };

        foreach (var (slot, keys) in squad.Select(member => $"{member}+argand".Split('+')).Index())
        {
            config.heroesInfoArr[slot] = new SpawnHeroInfo
            {
                heroId = IdOf(Tables.HeroBasicTable, keys[0]),
                heroLevel = Level,
                personaId = IdOf(Tables.PersonaBasicTable, keys[1]),
                personaLevel = Level,
            };
        }

        var first = config.heroesInfoArr[0]!.heroId;
        config.heroesRetainInfoDic[first] = new HeroRetainedInfo { id = first, hp = health };

        Field = new BattleField(config, Stage);
        Battle.SetupTimeTest();
        Battle.SetupWaveData(waves ?? [new CampaignMonsterSpawnData { monster_id = Gloamling, delay = 1e6f }]);
        Battle.MonsterPreSpawnIfNecessary();
        Field.Play().Forget();
        RunUntil(() => Battle.State == BattleManager.GameState.Playing);
        Run(0.1f);
    }

    public GameLoop Loop { get; } = new();

    public BattleField Field { get; }

    public BattleManager Battle => Field.Battle;

    public CharacterEntity Hero => Heroes[0];

    public List<CharacterEntity> Heroes => [.. Battle.HeroBySlotList.OfType<CharacterEntity>()];

    public static string StateOf(CharacterEntity unit) => (unit.animator.Next ?? unit.animator.Current)?.Name ?? "";

    public static IEnumerable<string> KeysOf(Func<ActorBasicTable> table)
    {
        Tables.LoadPackaged();
        return table().Values.Select(row => row.repository).Distinct();
    }

    /// <summary>A monster that can be hit and does nothing, at a place counted from the first hero.</summary>
    public CharacterEntity Dummy(float x, float z, string key = "gloamling", int health = 1_000_000)
    {
        var monster = Battle.CreateMonster(IdOf(Tables.MonsterBasicTable, key), Level, SideType.Enemy);
        monster.Object.Position = Hero.Position + new Vector3(x, 0, z);
        monster.Object.Yaw = 180;
        SetHealth(monster, health);
        return monster;
    }

    /// <summary>A monster that fights.</summary>
    public CharacterEntity Foe(float x, float z, string key = "gloamling", int health = 1_000_000)
    {
        var monster = Dummy(x, z, key, health);
        RuntimeSpawn.AwakeMonster(monster);
        return monster;
    }

    public static void SetHealth(CharacterEntity unit, int health)
    {
        unit.statContainer.basicStat[StatType.max_hp] = health;
        unit.CurrentHP = unit.MaxHP;
    }

    /// <summary>The heroes stop thinking; their effects and cooldowns go on.</summary>
    public Sparring HoldHeroes()
    {
        Heroes.ForEach(hero => hero.SetToActorAnimationMode());
        return this;
    }

    /// <summary>An effect that the tables do not have, with one factor.</summary>
    public SkillEffectBasicDataContainer Effect(
        FunctionFactorType factor, int value, float seconds, Action<SkillEffectBasicTableData>? shape = null)
    {
        var id = -++_ownRows;
        var row =
            new SkillEffectBasicTableData { id = id, same_group = id, level = 1, duration = (int)(seconds * 1000), flag_effect = true };
        shape?.Invoke(row);

        Tables.SkillEffectBasicTable.AddItem(id, row);
        Tables.SkillEffectOperationTable.AddItem(id, new SingleOperationTableData
        {
            parent_id = id,
            operation = SKILL_DATA_OPERATION_TYPE.direct,
            operation_key = $"{factor}",
            operation_value = value,
        });

        return SkillEffectBasicDataContainer.Create(id);
    }

    public RuntimeEffect? Put(SkillEffectBasicDataContainer effect, CharacterEntity on, CharacterEntity? by = null) =>
        CharacterEntity._ProcessEffectOperation(null, effect, by ?? Hero, on);

    public void Kill(CharacterEntity unit)
    {
        unit.CurrentHP = 0;
        unit.DoAfterGroupOperationProcess();
    }

    public void Run(float seconds, Action? afterStep = null)
    {
        for (var step = 0; step < MathF.Round(seconds / Time.StepSeconds); step++)
        {
            Loop.Tick(Time.StepSeconds);
            afterStep?.Invoke();
        }
    }

    /// <summary>Answers the seconds that it took.</summary>
    public float RunUntil(Func<bool> isDone, float patience = 30)
    {
        var steps = 0;

        for (; !isDone(); steps++)
        {
            Assert.True(steps * Time.StepSeconds < patience, $"It did not happen in {patience} s. {string.Join('\n', _log.Errors)}");
            Loop.Tick(Time.StepSeconds);
        }

        return steps * Time.StepSeconds;
    }

    public void Dispose()
    {
        Loop.Dispose();
        _log.Dispose();

        if (_ownRows > 0)
            Tables.LoadPackaged(fresh: true);

        Assert.Empty(_log.Errors.Concat(_log.Warnings));
    }

    private static int IdOf(ActorBasicTable table, string key) => table.Values.First(row => row.repository == key).actor_id;
}
