using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Framework.Json;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.Features.GrowthGoals;

// Each pass builds its list from scratch, publishes it, and stores its best affordable goal for the lab or the fabricator.
public sealed partial class CGrowthGoalManager
{
    // Set while a hero's or a persona's goal is affordable. The stored goal is a hero's before a persona's before a skill's.
    private bool m_HeroFlag;
    private bool m_PersonaFlag;

    /// <summary>What is held, in percent of what is required.</summary>
    public static float CalculateProgress(long required, long total) => (float)total / required * 100;

    public void CalculateHeroesLevelUp()
    {
        var purse = new GoalPurse(User);
        var goals = InOrder(m_SortedHeroes.Select(hero =>
            Weigh(purse, GrowthPrices.NextLevel(hero), new() { actor = ACTOR_TYPE.HERO, idx = hero.HeroIdx }, hero.HeroIdx)));

        m_UpdateLvUpHero.OnNext(goals);

        if (goals.Count > 0)
            m_HeroFlag = StoreFirst(goals);
    }

    public void CalculatePersonasLevelUp()
    {
        var purse = new GoalPurse(User);
        var goals = InOrder(m_SortedPersonas.Select(persona => GoalOf(persona, purse)));

        if (CLogger.IsHeard)
        {
            foreach (var one in goals)
                CLogger.Log($" ### [GGM] Sort(p): {one.idx} / {one.isAvailable} / {one.isDeploied} / {one.goalTotalRes} // {one.progress}");

            CLogger.Log($" ### [GGM] Sort(ppp): {goals.Count}");
        }

        m_PersonaFlag |= goals is [{ isAvailable: true }, ..];
        m_UpdateLvUpPersona.OnNext(goals);

        if (goals.Count > 0 && !m_HeroFlag)
            m_PersonaFlag = StoreFirst(goals);
    }

    public void CalculateSkillLevelUp()
    {
        var purse = new GoalPurse(User);

        List<GrowthGoalLevelUpInfo> goals = [.. m_SortedPersonas.Select(persona => SkillGoalOf(persona, purse))
            .OfType<GrowthGoalLevelUpInfo>()
            .OrderBy(goal => (!goal.isAvailable, goal.goalTotalRes, goal.progress))];

        m_UpdateLvUpPersonaSkill.OnNext(goals);

        if (!m_HeroFlag && !m_PersonaFlag)
            StoreFirst(goals);
    }

    public void CalculateProduceSoul() => CountDraws(SpecialPieces, PersonaType, PersonaQty, m_UpdateProduceSoul);

    public void CalculateProduceHeroGear() =>
        CountDraws(EquipBoxes, HeroEquipType, HeroEquipQty, m_UpdateProduceHeroGear, User.RoomForGear);

    public void CalculatePortalTicket() => m_UpdatePortalTicket.OnNext(
        [new() { scan_id = m_current_scan_id, ticket_qty = User.GetScannerInfoById(m_current_scan_id)?.TicketCount.CurrentValue ?? 0 }]);

    /// <summary>Affordable goals first; among either kind the formation's from the cheapest, then the others' from the dearest.</summary>
    private static List<GrowthGoalLevelUpInfo> InOrder(IEnumerable<GrowthGoalLevelUpInfo?> goals) =>
        [.. goals.OfType<GrowthGoalLevelUpInfo>().OrderBy(goal =>
            (!goal.isAvailable, !goal.isDeploied, goal.isDeploied ? goal.goalTotalRes : -goal.goalTotalRes, goal.progress))];

    /// <summary>Answers whether the first goal is affordable, and so was stored.</summary>
    private static bool StoreFirst(List<GrowthGoalLevelUpInfo> goals)
    {
        if (goals is not [{ isAvailable: true } first, ..])
            return false;

        Preferences.SetValue(GrowthGoalLevelUpInfo.SettingsKey, GameJson.Serialize(first));
        return true;
    }

    private static GrowthGoalLevelUpInfo? SkillGoalOf(CUserPersonaVO persona, GoalPurse purse)
    {
        if (User.GetUserPersonaSkillsByPersonaIdx(persona.PersonaIdx) is not [{ IsMaxLevel: false } skill, ..])
            return null;

        if (Tables.SkillDataBasicTable[skill.PskillId] is not { } row)
        {
            CLogger.LogError($" SkillDataBasicTable 에 스킬id: {skill.PskillId} 데이터가 없습니다.");
            return null;
        }

        var goal = new GrowthGoalLevelUpInfo { actor = ACTOR_TYPE.PERSONA, category = LAB_CATEGORY.SKILL, idx = skill.PskillId };

        goal.res_info = [purse.Cost(Minerals, row.mineral), purse.Cost(SkillBooks, row.charge_item_value)];
        return purse.Weigh(goal, waived: row.charge_item == SkillBooks ? null : SkillBooks);
    }

    private GrowthGoalLevelUpInfo? GoalOf(CUserPersonaVO persona, GoalPurse purse)
    {
        var price = GrowthPrices.NextLevel(persona);

        if (price?[1] is { Type: MaterialItem } material)
        {
            if (Tables.ItemData2Table[material.ItemId] is null)
                CLogger.LogError($"item_data2 테이블에 아이템 id: {material.ItemId} 에 해당하는 데이터가 없습니다.");

            // No scan pays that material, so this rank-up is nothing to scan for.
            if (material.Missing > 0)
                return null;
        }

        var goal = new GrowthGoalLevelUpInfo { actor = ACTOR_TYPE.PERSONA, category = LAB_CATEGORY.LEVEL, idx = persona.PersonaIdx };
        return Weigh(purse, price, goal, persona.HeroIdx);
    }

    private GrowthGoalLevelUpInfo? Weigh(GoalPurse purse, Price? price, GrowthGoalLevelUpInfo goal, long heroIdx)
    {
        if (price is null)
            return null;

        goal.isDeploied = m_FormationedIdxsDic.Contains(heroIdx);
        goal.res_info = [.. price.Costs.Select(cost => purse.Cost(cost.Type, (int)cost.Required, cost.ItemId))];
        return purse.Weigh(goal);
    }

    private void CountDraws(
        USER_RESOURCE_TYPE_12 resource, int type, int cost, Subject<List<GrowthGoalProduceInfo>> stream, long room = long.MaxValue)
    {
        if (!m_IsInitFabricator)
            InitFabricatorData().Forget();

        var held = User.GetUserResource(resource);
        var draws = cost == 0 ? 0 : Math.Min(held / cost, room);
        var goal = new GrowthGoalProduceInfo { type = type, qty = draws, isAvailable = held >= cost && room > 0 };

        goal.res_info = [GrowthGoalResources.Of(resource, held, int.CreateSaturating(cost * draws))];
        stream.OnNext([goal]);

        // While the price is unknown there is no draw to tell of, and one that was stored earlier stays.
        if (draws > 0)
            Preferences.SetValue(GrowthGoalProduceInfo.SettingsKey, GameJson.Serialize(goal));
    }
}
