using Kav.MockServer.Records;
using Kav.ScanRules;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.MockServer;

// Everything on a stage is won once: gear, heroes and personas by the first win, the rest by the star or mission it belongs to.
public sealed partial class MockCommonServer
{
    private CReportEndBattleProtocolResponse RewardWin(CampaignStage13Data stage, int stars, bool isAdventure)
    {
        Refusals.Unless(stars is >= 0 and <= Limits.MostStars);

        var reply = new CReportEndBattleProtocolResponse { current_stage_id = stage.stage_id };
        var (heroCount, gearCount, skillCount, personaGearCount) =
            (Heroes.Count(), HeroGears.Count(), PersonaSkills.Count(), PersonaGears.Count());

        if (SelectUserClearedStage(stage.stage_id) is null)
            RewardFirstWin(stage, reply);

        reply.changed_resources = [.. reply.changed_resources, .. AcquireResourcesByStarReward(stage, stars)];
        var cleared = CheckClearStage(stage, stars, isAdventure);

        if (isAdventure)
            reply.changed_resources = [.. reply.changed_resources, .. AcquireResourcesByMission(cleared)];

        reply.cleared_stage = cleared.ToPacket();
        reply.obtained_heros = [.. Heroes.Skip(heroCount).Select(hero => hero.ToPacket())];
        reply.obtained_gears = [.. HeroGears.Skip(gearCount).Select(ToGachaPacket)];
        reply.obtained_persona_skills = [.. PersonaSkills.Skip(skillCount).Select(skill => skill.ToPacket())];
        reply.obtained_persona_gears = [.. PersonaGears.Skip(personaGearCount).Select(gear => gear.ToPacket())];
        return reply;
    }

    private void RewardFirstWin(CampaignStage13Data stage, CReportEndBattleProtocolResponse reply)
    {
        var rows = Tables.CampaignStageRewardTable13.FindByStageId(stage.stage_id);

        Grant(rows.Where(row => row.reward_type is HeroGear or Hero).Select(RewardOf));
        reply.obtained_personas =
            [.. rows.Where(row => row.reward_type == PersonaPieces).Select(row => AddGachaPersona(row.reward_uid, reply))];
        reply.obtained_inifite_gadgets = [.. AcquireInfinityGadgetsByBattle(stage)];
        CheckScanner(stage);

        if (reply.obtained_inifite_gadgets.Length > 0 && SelectLastSpaceIdFromGE() is > 0 and var space
            && !User.space_id_list.Contains(space))
            User.space_id_list.Add(reply.opened_space_id = space);
    }

    private CChangedResourcePacket[] AcquireResourcesByStarReward(CampaignStage13Data stage, int stars)
    {
        var firstNew = CAMPAIGN_REWARD_CATEGORY_13.NORMAL1 + (SelectUserClearedStage(stage.stage_id)?.clear_lv ?? 0);
        return GrantStageRewards(
            stage.stage_id, category => category >= firstNew && category < CAMPAIGN_REWARD_CATEGORY_13.NORMAL1 + stars);
    }

    private CChangedResourcePacket[] GrantStageRewards(int stageId, Func<CAMPAIGN_REWARD_CATEGORY_13, bool> isEarned) =>
        Grant(Tables.CampaignStageRewardTable13.FindByStageId(stageId)
            .Where(row => isEarned(row.category) && row.reward_type is not (HeroGear or Hero or PersonaPieces))
            .Select(RewardOf));

    // The best result stays, or stars could be won again and again.
    private MockUserClearedStage CheckClearStage(CampaignStage13Data stage, int stars, bool isAdventure)
    {
        if (SelectUserClearedStage(stage.stage_id) is not { } cleared)
        {
            cleared = new() { stage_id = stage.stage_id, useridx = User.useridx, space_id = stage.space_id, is_adv_stage = isAdventure };
            Records.userClearedStageRepository.Add(cleared);

            if (stage.stage_type == CAMPAIGN_STAGE_TYPE_13.GOAL)
                cleared.goal_reward_status = CAMPAIGN_GOAL_REWARD_STATUS_13.COLLECTIBLE;
        }

        if (!isAdventure)
            Grant(new MockChangedResource(Stars, stars - cleared.clear_lv));

        cleared.clear_lv = Math.Max(cleared.clear_lv, stars);
        return cleared;
    }

    private IEnumerable<CUserInfinityGadgetPacket> AcquireInfinityGadgetsByBattle(CampaignStage13Data stage)
    {
        foreach (var row in Tables.CampaignInfinityGadgetTable13.FindByStageId(stage.stage_id))
        {
            // A save may hold a gadget without the win that brought it.
            if (Records.userInfinityGadgetRepository.Exists(held => held.ig_id == row.ig_id))
                continue;

            var gadget = new MockUserInfinityGadget { ig_id = row.ig_id, useridx = User.useridx, space_id = row.space_id, ge = row.ge };
            Records.userInfinityGadgetRepository.Add(gadget);
            Grant(new MockChangedResource(GE, row.ge));
            yield return gadget.ToPacket();
        }
    }

    private int SelectLastSpaceIdFromGE() =>
        Tables.CampaignSpaceTable13.Values.Where(IsEarned).Select(space => space.space_id).DefaultIfEmpty().Max();

    private bool IsEarned(CampaignSpace13Data space) => space.opened && space.demand_ge <= User.ge;

    // A scanner on the map is shown by its row of grade 0, and opened by its row of grade 1.
    private void CheckScanner(CampaignStage13Data stage)
    {
        var objects = Tables.CampaignMapObjectTable13;
        var ahead = stage.next_id.SelectMany(objects.FindByStageId)
            .Where(row => row.situation == CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.SPACE_ENTER);

        CheckScanners(objects.FindByStageId(stage.stage_id), "clear");
        CheckScanners(ahead, "enter");
    }

    private void CheckScanners(IEnumerable<CampaignMapObject13Data> objects, string occasion)
    {
        foreach (var row in objects.Where(row => row.type == CAMPAIGN_MAP_OBJECT_TYPE_13.SCANNER_UNIT))
        {
            if (!Tables.ScannerTable.ContainsKey(row.uid))
            {
                CLogger.LogError($"ScannerTable에 object_id({row.object_id}) 존재하지 않음. - {occasion}");
                continue;
            }

            if (row.grade is not (0 or 1))
            {
                CLogger.LogError($"처리할 수 없는 스케너 그래이드({row.grade}) - {occasion}");
                continue;
            }

            var scanner = InsertUserScanner(row.uid);

            if (row.grade == 1)
                scanner.is_enabled = (int)CScanConstans.ScannerStatus.OPEN;
        }
    }

    /// <summary>The persona, or for one that is owned already a piece of what its first rank costs.</summary>
    private CGachaPersonaPacket AddGachaPersona(int personaId, CReportEndBattleProtocolResponse reply)
    {
        var owned = SelectUserPersonaByPersonaId(personaId);
        var persona = owned ?? AddUserPersona(personaId);
        CUserMaterialItemPacket? pieces = null;

        if (owned is not null && Tables.PersonaRankUpTable.TryGetValue(out var rank, personaId, 1))
        {
            reply.changed_resources = [.. reply.changed_resources, .. Grant(MockChangedResource.Material(rank.price_id, 1))];
            pieces = Records.userMaterialItemRepository[rank.price_id].ToPacket();
        }

        return new()
        {
            persona_idx = persona.persona_idx,
            persona_id = personaId,
            hero_idx = persona.hero_idx,
            level = persona.level,
            zodiac = persona.zodiac,
            is_new = owned is null,
            item_data = pieces,
        };
    }

    private CGachaHeroGearPacket ToGachaPacket(MockUserHeroGear gear) => new()
    {
        hgear_idx = gear.hgear_idx,
        hgear_id = gear.hgear_id,
        category = gear.category,
        level = gear.level,
        is_new = HeroGears.First(other => other.hgear_id == gear.hgear_id) == gear,
    };

    private static MockChangedResource RewardOf(CampaignStageReward13Data row) => new(row.reward_type, row.qty, row.reward_uid);
}
