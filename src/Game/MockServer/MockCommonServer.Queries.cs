using Kav.MockServer.Records;

namespace Kav.MockServer;

// Questions about the player's records, and single changes to them, that no command needs yet. Lists come in the order of insertion.
public sealed partial class MockCommonServer
{
    public int SelectUserHeroesCount() => Records.userHeroRepository.Count;

    public int SelectUserPersonasCount() => Records.userPersonaRepository.Count;

    public MockUserHeroGear[] SelectUserHeroGearByUseridxAndGearIdAndLevel(int hgearId, int level) =>
        [.. HeroGears.Where(gear => gear.hgear_id == hgearId && gear.level == level)];

    public MockUserPersonaSkill? SelectUserPersonaSkillByUseridxAndPskillId(long pskillId) =>
        PersonaSkills.FirstOrDefault(skill => skill.pskill_id == pskillId);

    public MockUserPersonaSkill[] SelectUserPersonaSkillsByPersonasIdx(long[] personasIdx) =>
        [.. PersonaSkills.Where(skill => personasIdx.Contains(skill.persona_idx))];

    public MockUserInfinityGadget? SelectUserInfinityGadget(int igId) =>
        Records.userInfinityGadgetRepository.Find(gadget => gadget.ig_id == igId);

    public MockUserInfinityGadget[] SelectUserInfinityGadgetsBySpaceId(int spaceId) =>
        [.. Records.userInfinityGadgetRepository.Where(gadget => gadget.space_id == spaceId)];

    public int CountUserClearedStagesBySpaceId(int spaceId) => Records.userClearedStageRepository.Count(stage => stage.space_id == spaceId);

    /// <summary>Counts stars, not stages: those won on a space's adventures, or on its other stages.</summary>
    public int CountUserClearedStagesBySpaceId(int spaceId, bool isAdvStage) => Records.userClearedStageRepository
        .Where(stage => stage.space_id == spaceId && stage.is_adv_stage == isAdvStage).Sum(stage => stage.clear_lv);

    /// <summary>The first gear of each drawn persona that is new.</summary>
    public CUserPersonaGearPacket[] GetGachaPersonaGears(CGachaPersonaPacket[] drawn) =>
    [
        .. drawn.Where(persona => persona.is_new)
            .SelectMany(persona => PersonaGears.Where(gear => gear.persona_idx == persona.persona_idx).Take(1))
            .Select(gear => gear.ToPacket()),
    ];

    /// <summary>Takes from a stack, which goes with its last item. False, with nothing taken, if it does not hold that many.</summary>
    public bool ConsumeUserMaterialItem(int itemId, long qty)
    {
        if (qty < 0 || !Records.userMaterialItemRepository.TryGetValue(itemId, out var stack) || qty > stack.quantity)
            return false;

        if ((stack.quantity -= qty) == 0)
            Records.userMaterialItemRepository.Remove(itemId);

        return true;
    }

    /// <summary>Notes that a level's reward has been collected. False if that was known.</summary>
    public bool InsertUserLevelUpReward(int level)
    {
        if (IsUserLevelUpRewardCollected(level))
            return false;

        Records.userLevelUpRewardRepository.Add(new() { level = level, useridx = User.useridx });
        return true;
    }

    private bool IsUserLevelUpRewardCollected(int level) => Records.userLevelUpRewardRepository.Exists(reward => reward.level == level);
}
