using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Steering;

namespace Kav.Battle.Units;

public sealed partial class CharacterEntity
{
    private const float SightIncreaseDelay = 5;
    private const float SlowestPace = 0.2f;

    private float? _untilSightIncrease;

    public int CurrentHP;
    public Dictionary<FunctionFactorType, float>? itemFFactorDic;

    public ActorBasicDataContainer baseDataContainer { get; private set; } = null!;

    public ActorBasicDataContainer? personaDataContainer { get; private set; }

    public MergedBaseStat baseStat { get; private set; } = null!;

    public StatContainer statContainer { get; private set; } = null!;

    /// <summary>The unit's row in the table of heroes or of monsters.</summary>
    public ActorBasicTableData Row => baseDataContainer.baseData;

    public bool IsHero => baseDataContainer.actor_type == ACTOR_TYPE.HERO;

    public int MaxHP => statContainer.GetStatInt(StatType.max_hp);

    public float CurrentHPPerc => CurrentHP / statContainer.GetStat(StatType.max_hp);

    /// <summary>How fast the unit runs, in metres a second, with all that hastens or slows it.</summary>
    public float RunSpeed => baseStat.move_phy_spd * Pace(FunctionFactorType.move_speed);

    /// <inheritdoc cref="RunSpeed"/>
    public float WalkSpeed => baseStat.grp_move_phy_spd * Pace(FunctionFactorType.move_speed);

    public void SetStat(ActorBasicDataContainer baseData, ActorBasicDataContainer? personaData)
    {
        baseDataContainer = baseData;
        personaDataContainer = personaData;
        baseStat = personaData is null ? new MergedBaseStat(Row) : new MergedBaseStat(Row, personaData.baseData);
        statContainer = new StatContainer(baseData.statDic, personaData?.statDic) { entityElement = Row.element };
        statContainer.AlwaysHits = BattleManager.Instance is { Lesson: not null };
        Look.Figure.Object.LocalScale = new Vector3(Row.Scale);
        SetSkill();
    }

    public void ApplyAtkMultiplier(float value) => statContainer.basicStat[StatType.atk_power] *= value;

    /// <summary>Takes size and pace from the stats, and fills the health.</summary>
    public void ResetStat()
    {
        col.Radius = boid.separationRadius = Row.collider_radius / 100f;
        boid.nSearchFlag = col.Radius > 0 ? RTSBoidType.None : RTSBoidType.Separation | RTSBoidType.Avoidance;
        CurrentHP = MaxHP;
        ShowPace();
    }

    /// <summary>A monster wakes short-sighted, so that it walks up first. A little later it sees the whole field.</summary>
    public void DoMonsterSightIncreaseAfterTime() => _untilSightIncrease = SightIncreaseDelay;

    public void ResetMonsterSightIncreaseAfterTime() => _untilSightIncrease = null;

    /// <summary>Changes a lasting factor. A unit that is whole stays whole, and health falls with a maximum that falls below it.</summary>
    internal void ChangeFactor(FunctionFactorType type, float change)
    {
        var formerMaximum = MaxHP;
        statContainer.AddPermanentFFactorValue(type, change);

        // Health carried over from an earlier stage may stand above the maximum until the passives are on again: that is not whole.
        if (IsAlive && (CurrentHP == formerMaximum || (MaxHP < formerMaximum && CurrentHP > MaxHP)))
            CurrentHP = Math.Max(1, MaxHP);

        if (type is FunctionFactorType.move_speed or FunctionFactorType.attack_speed)
            ShowPace();
    }

    private float Pace(FunctionFactorType type) => MathF.Max(statContainer.GetFactorFloatNormalized(type), SlowestPace);

    private void ShowPace()
    {
        animator.SetFloat(UnitParameters.WalkSpeed, baseStat.grp_move_ani_spd * Pace(FunctionFactorType.move_speed));
        animator.SetFloat(UnitParameters.MoveSpeed, baseStat.move_ani_spd * Pace(FunctionFactorType.move_speed));
        animator.SetFloat(UnitParameters.AttackSpeed, Pace(FunctionFactorType.attack_speed));
    }

    private void ProcessSightIncrease()
    {
        if ((_untilSightIncrease -= Time.StepSeconds) is not <= 0)
            return;

        _untilSightIncrease = null;
        baseStat.target_sc *= 10 * baseStat.target_sc;
    }
}
