namespace Kav.Features.Lab.Rules;

/// <summary>What the zodiac row of a persona offers.</summary>
public enum SYNERGY_BTN_TYPE
{
    NONE,
    CHANGE,
    CHANGE_OFF,
    ROLLBACK,
    MAX_LEVEL,
}

/// <summary>What the next step of each kind of growth costs. Null means that there is no such step, never that it is free.</summary>
public static class GrowthPrices
{
    /// <summary>Minerals, then DNA.</summary>
    public static Price? NextLevel(CUserHeroVO hero) => !hero.IsMaxLevel && Tables.HeroLevelUpTable[hero.Level] is { } step
        ? new Price(Cost.Minerals(step.mineral), Cost.Of(USER_RESOURCE_TYPE_12.DNAs, step.asset_dna))
        : null;

    /// <summary>Minerals, then for a rank-up the persona's own Echoes.</summary>
    public static Price? NextLevel(CUserPersonaVO persona)
    {
        if (persona.IsMaxLevel || Tables.PersonaLevelUpTable[persona.Level] is not { } step)
            return null;

        if (step.rank_up_link == 0)
            return new Price(Cost.Minerals(step.mineral));

        return RankUp(persona, rank => rank.rank == step.rank_up_link) is { } rankUp
            ? new Price(Cost.Minerals(step.mineral), Cost.Material(rankUp.price_id, rankUp.price_value))
            : null;
    }

    /// <summary>Minerals, then skill books.</summary>
    public static Price? NextLevel(CUserPersonaSkillVO skill)
    {
        if (skill.IsMaxLevel || Tables.SkillDataBasicTable[skill.PskillId] is not { } step)
            return null;

        if (step.charge_item == USER_RESOURCE_TYPE_12.SkillBooks)
            return new Price(Cost.Minerals(step.mineral), Cost.Of(step.charge_item, step.charge_item_value));

        CLogger.LogError($"SkillDataBasic 테이블에 id: {skill.PskillId} 의 charge_item 을 확인하세요.");
        return new Price(Cost.Minerals(step.mineral));
    }

    /// <summary>Minerals, then one material.</summary>
    public static Price? NextLevel(CUserHeroGearVO gear)
    {
        if (gear.Level >= gear.MaxLevel)
            return null;

        var (minerals, material) = Tables.ItemLevelUpTable.GetRequiredResourcesQuantity(gear);
        return new Price(Cost.Minerals(minerals), Cost.Material((int)Tables.ItemLevelUpTable.GetRequiredResourcesType(gear), material));
    }

    /// <summary>Three materials, then minerals.</summary>
    public static Price? NextGrade(CUserPersonaGearVO gear) => !gear.IsMaxGrade && gear.ItemGradeUpData is { } step
        ? new Price(
            Cost.Material(step.charge_item_1, step.charge_value_1),
            Cost.Material(step.charge_item_2, step.charge_value_2),
            Cost.Material(step.charge_item_3, step.charge_value_3),
            Cost.Minerals(step.mineral))
        : null;

    public static Price NewSign()
    {
        var setting = Tables.ZodiacSettingTable.Data;
        return new Price(Cost.Of((USER_RESOURCE_TYPE_12)setting.zodiac_cost_type, setting.zodiac_cost_qty));
    }

    /// <summary>A changed sign must be taken back before another can be drawn.</summary>
    public static SYNERGY_BTN_TYPE SignOffer(CUserPersonaVO persona) => persona switch
    {
        { IsZodiacChanged: false } => NewSign().IsAffordable ? SYNERGY_BTN_TYPE.CHANGE : SYNERGY_BTN_TYPE.CHANGE_OFF,
        { ZodiacBack: not 0 } => SYNERGY_BTN_TYPE.ROLLBACK,
        { IsMaxLevel: true } => SYNERGY_BTN_TYPE.MAX_LEVEL,
        _ => SYNERGY_BTN_TYPE.NONE,
    };

    /// <summary>The item id of the Echoes that pay for this persona's rank-ups.</summary>
    public static int? EchoOf(CUserPersonaVO persona) => RankUp(persona, _ => true)?.price_id;

    /// <summary>The row of a skill at its present level; one that the table lacks is reported.</summary>
    public static SkillDataBasicTableData? RowOf(CUserPersonaSkillVO skill)
    {
        var row = Tables.SkillDataBasicTable[skill.PskillId];

        if (row is null)
            CLogger.LogError($" SkillDataBasicTable 에 스킬id: {skill.PskillId} 데이터가 없습니다.");

        return row;
    }

    public static SkillDataBasicTableData? NextRow(CUserPersonaSkillVO skill)
    {
        var row = Tables.SkillDataBasicTable.Values.FirstOrDefault(row => row.group_id == skill.GroupId && row.level == skill.Level + 1);

        if (row is null && !skill.IsMaxLevel)
            CLogger.LogError($"skill_basic 테이블에 group_id={skill.GroupId}, level={skill.Level + 1} 이(가) 존재하지 않습니다.");

        return row;
    }

    private static PersonaRankUpTableData? RankUp(CUserPersonaVO persona, Func<PersonaRankUpTableData, bool> fits)
    {
        var row = Tables.PersonaRankUpTable.Values.FirstOrDefault(rank => rank.group_id == persona.PersonaId && fits(rank));

        if (row is null)
            CLogger.LogError($"persona_rank_up 테이블에 아이템 id: {persona.PersonaId} 에 해당하는 데이터가 없습니다.");

        return row;
    }
}
