namespace Kav.Net;

/// <summary>Turns what the server says into the records that the client keeps. They share no array.</summary>
public static class DataPacketExtensions
{
    public static CUserHeroVO ToVO(this CUserHeroPacket packet) =>
        new() { HeroIdx = packet.hero_idx, HeroId = packet.hero_id, Name = packet.name, Level = packet.level, Zodiac = packet.zodiac };

    public static CUserHeroGearVO ToVO(this CUserHeroGearPacket packet)
    {
        var gear = new CUserHeroGearVO
        {
            HgearIdx = packet.hgear_idx,
            HgearId = packet.hgear_id,
            GroupId = packet.group_id,
            HeroIdx = packet.hero_idx,
            Category = (ITEM_MOUNT_CATEGORY_TYPE)packet.category,
            Level = packet.level,
            Locked = packet.locked,
        };

        gear.SetMainOptions(packet.main_options);
        return gear;
    }

    /// <summary>The packet names neither group nor stats, so they are taken from the tables.</summary>
    public static CUserHeroGearVO ToVO(this CGachaHeroGearPacket packet) => new CUserHeroGearPacket
    {
        hgear_idx = packet.hgear_idx,
        hgear_id = packet.hgear_id,
        group_id = Tables.ItemData2Table[packet.hgear_id]?.group_id ?? 0,
        hero_idx = CUserInfo.NoHero,
        category = packet.category,
        level = packet.level,
        main_options = [.. Tables.ItemStatOperation2Table.FindByParentId(packet.hgear_id)
            .Select(line => new CFunctionFactorPacket { key = line.function_factor, value = line.function_value })],
    }.ToVO();

    public static CUserPersonaVO ToVO(this CUserPersonaPacket packet) => new()
    {
        PersonaIdx = packet.persona_idx,
        PersonaId = packet.persona_id,
        HeroIdx = packet.hero_idx,
        Level = packet.level,
        Pieces = packet.pieces,
        Zodiac = packet.zodiac,
        ZodiacBack = packet.zodiac_back,
        IsZodiacChanged = packet.is_zodiac_changed,
        SynergyBuff = Synergy.Told(packet.synergy_buff, Synergy.Neutral()),
    };

    public static CUserPersonaVO ToVO(this CGachaPersonaPacket packet) => new()
    {
        PersonaIdx = packet.persona_idx,
        PersonaId = packet.persona_id,
        HeroIdx = packet.hero_idx,
        Level = packet.level,
        Pieces = packet.pieces,
        Zodiac = packet.zodiac,
        SynergyBuff = Synergy.Neutral(),
    };

    public static CUserPersonaSkillVO ToVO(this CUserPersonaSkillPacket packet) => new()
    {
        PskillIdx = packet.pskill_idx,
        PskillId = packet.pskill_id,
        GroupId = packet.group_id,
        PersonaIdx = packet.persona_idx,
        Level = packet.level,
    };

    public static CUserPersonaGearVO ToVO(this CUserPersonaGearPacket packet) => new()
    {
        PgearIdx = packet.pgear_idx,
        PgearId = packet.pgear_id,
        GroupId = packet.group_id,
        PersonaIdx = packet.persona_idx,
        Grade = packet.grade,
    };

    public static CUserFormationVO ToVO(this CUserFormationPacket packet) =>
        new() { FormationIdx = packet.formation_idx, HeroesIdx = [.. packet.heroes_idx], SskillIdx = packet.sskill_idx };

    public static CUserInfinityGadgetVO ToVO(this CUserInfinityGadgetPacket packet) =>
        new() { IgId = packet.ig_id, SpaceId = packet.space_id, Ge = packet.ge };

    public static CUserClearedStageVO ToVO(this CUserClearedStagePacket packet) => new()
    {
        StageId = packet.stage_id,
        SpaceId = packet.space_id,
        ClearLv = packet.clear_lv,
        GoalRewardStatus = packet.goal_reward_status,
        ClearedMissions = [.. packet.cleared_missions_idx ?? []],
    };

    public static CUserCampaignAchieveVO ToVO(this CUserCampaignAchievePacket packet) => new()
    {
        AchieveId = packet.achieve_id,
        SpaceId = packet.space_id,
        ConditionType = packet.condition_type,
        ClearCnt = packet.clear_cnt,
        RewardType = packet.reward_type,
        RewardCnt = packet.reward_cnt,
        IsObtainedReward = packet.is_obtained_reward,
    };

    public static CUserMaterialItemVO ToVO(this CUserMaterialItemPacket packet) =>
        new() { ItemId = packet.item_id, Quantity = packet.quantity };

    public static CContentStatInfoVO ToVO(this CContentStatInfoPacket packet) =>
        new() { ContentId = packet.content_id, IsOpened = packet.is_opened, IsExposed = packet.is_exposed };

    public static CStageInfoVO ToVO(this CStageInfoInfoPacket packet) => new() { SpaceId = packet.space_id, StageId = packet.stage_id };
}
