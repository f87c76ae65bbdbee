using System.Diagnostics.CodeAnalysis;
using Kav.Battle.Scene;

namespace Kav.UserData;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CUserInfo
{
    public void AddAdventureStagePath(int id) => AdventureStagesPath.Add(id);

    /// <summary>The heroes that one screen has left for the next. It tells them once, then null.</summary>
    public SpawnHeroInfo[]? PopChangedHeroFormationInfo() => Interlocked.Exchange(ref _heroSpawnData, null);

    public void RemoveUserPersonaAt(long personaIdx) => Personas.Remove(personaIdx);

    public void UpdateUserPersona(CUserPersonaVO persona) => Personas.Update(persona);

    public void UpdateUserPersonaAndResources(CUserPersonaVO persona) => Personas.UpdateSilently(persona);

    public void AddOrUpdateUserPersona(CUserPersonaVO persona) => Personas.AddOrUpdate(persona);

    public bool TryGetUserPersona(long personaIdx, [NotNullWhen(true)] out CUserPersonaVO? persona) =>
        Personas.TryGet(personaIdx, out persona);

    public bool TryGetUserPersonaByHeroIdx(long heroIdx, [NotNullWhen(true)] out CUserPersonaVO? persona) =>
        (persona = GetUserPersonaByHeroIdx(heroIdx)) is not null;

    public void RemoveUserPersonaSkill(CUserPersonaSkillVO skill) => UserPersonaSkills.Remove(skill);

    public void UpdateUserPersonaSkill(CUserPersonaSkillVO skill) => PersonaSkills.Update(skill);

    public bool HasUserPersonaSkill(long pskillIdx) => PersonaSkills.Has(pskillIdx);

    public bool TryGetUserPersonaSkill(long pskillIdx, [NotNullWhen(true)] out CUserPersonaSkillVO? skill) =>
        PersonaSkills.TryGet(pskillIdx, out skill);

    public void RemoveUserPersonaGear(CUserPersonaGearVO gear) => UserPersonaGears.Remove(gear);

    public void UpdateUserPersonaGear(CUserPersonaGearVO gear) => PersonaGears.Update(gear);

    public bool HasUserPersonaGear(long pgearIdx) => PersonaGears.Has(pgearIdx);

    public CUserPersonaGearVO? GetUserPersonaGear(long pgearIdx) => PersonaGears.Find(pgearIdx);

    public CUserPersonaGearVO? GetUserPersonaGearByGearId(long pgearId) => PersonaGears.Find(gear => gear.PgearId, pgearId);

    public bool TryGetUserPersonaGear(long pgearIdx, [NotNullWhen(true)] out CUserPersonaGearVO? gear) =>
        PersonaGears.TryGet(pgearIdx, out gear);

    public void SetPrefBattleSpeed(float speed) => Settings.Current.Set(BATTLE_SPEED, speed);

    public void SetPrefUserInfoIndex(int index) => Settings.Current.Set(ENV_USERINFO_INDEX, index);

    public void SetPrefDebugShowCharId(bool isOn) => SetFlag(DEBUG_SHOW_CHARID, isOn);

    public void SetPrefDebugReelSet(string stops) => Settings.Current.Set(DEBUG_REEL_SET, stops);

    public void SetPrefDebugCampaignStageSelectClear(bool isOn) => SetFlag(DEBUG_CAMPAIGN_STAGE_SELECT_CLEAR, isOn);

    public void SetDebugCampaignStageClearLV(int stars) => Settings.Current.Set(DEBUG_CAMPAIGN_STAGE_CLEAR_LV, stars);

    public void SetDebugContentAllOpen(bool isOn) => SetFlag(DEBUG_CONTENT_OPEN_TEST, isOn);

    public bool HasUserInfinityGadget(int igId) => Gadgets.Has(igId);

    public CUserInfinityGadgetVO? GetUserInfinityGadget(int igId) => Gadgets.Find(igId);

    public bool TryGetUserInfinityGadget(int igId, [NotNullWhen(true)] out CUserInfinityGadgetVO? gadget) =>
        Gadgets.TryGet(igId, out gadget);

    public void AddUserCampaignAchieve(CUserCampaignAchieveVO achieve) => Achieves.AddIfNew(achieve);

    public void UpdateUserCampaignAchieve(CUserCampaignAchieveVO achieve) => Achieves.Update(achieve);

    public bool HasUserCampaignAchieve(int achieveId) => Achieves.Has(achieveId);

    public CUserCampaignAchieveVO? GetUserCampaignAchieve(int achieveId) => Achieves.Find(achieveId);

    public bool TryGetUserCampaignAchieve(int achieveId, [NotNullWhen(true)] out CUserCampaignAchieveVO? achieve) =>
        Achieves.TryGet(achieveId, out achieve);

    public bool TryGetUserClearedStage(int stageId, [NotNullWhen(true)] out CUserClearedStageVO? stage) =>
        ClearedStages.TryGet(stageId, out stage);

    public int GetClearedStagePercentBySpaceId(int spaceId) =>
        GetStageTotalCountBySpaceId(spaceId) is > 0 and var total ? GetClearedStageCountBySpaceId(spaceId) * 100 / total : 0;

    public void SetSliceFileDisk(long amount) => _sliceFileDisk.Value = amount;

    public void AddFuels(long change) => _fuels.Value += change;

    public void AddSkillBooks(long change) => _skillBooks.Value += change;

    public void AddEquipBoxes(long change) => _equipBoxes.Value += change;

    public void AddDNAs(long change) => _dnas.Value += change;

    public void AddGe(long change) => _ge.Value += change;

    public void AddStars(long change) => _stars.Value += change;

    public void AddTrophies(long change) => _trophies.Value += change;

    public void AddSliceFileDisk(long change) => _sliceFileDisk.Value += change;

    public void RemoveUserHeroAt(long heroIdx) => Heroes.Remove(heroIdx);

    public void UpdateUserHero(CUserHeroVO hero) => Heroes.Update(hero);

    public void UpdateUserHeroWithResources(CUserHeroVO hero) => Heroes.UpdateSilently(hero);

    public bool HasUserHero(long heroIdx) => Heroes.Has(heroIdx);

    public bool TryGetUserHero(long heroIdx, [NotNullWhen(true)] out CUserHeroVO? hero) => Heroes.TryGet(heroIdx, out hero);

    public void RemoveUserHeroGear(CUserHeroGearVO gear) => UserHeroGears.Remove(gear);

    public void UpdateUserHeroGear(CUserHeroGearVO gear) => HeroGears.Update(gear);

    public ObservableList<CUserHeroGearVO> GetUserHeroGearAll() => UserHeroGears;

    public CUserHeroGearVO? GetUserHeroGearByHeroId(int gearId) => GetUserHeroGearByHgearId(gearId);

    public void AddUserFormation(CUserFormationVO formation) => UserFormations.Add(formation);

    public void RemoveUserFormation(CUserFormationVO formation) => UserFormations.Remove(formation);

    public void UpdateUserFormation(CUserFormationVO formation) => Formations.Update(formation);

    public bool TryGetUserFormation(long formationIdx, [NotNullWhen(true)] out CUserFormationVO? formation) =>
        Formations.TryGet(formationIdx, out formation);

    public void RemoveUserMaterialItem(CUserMaterialItemVO item) => UserMaterialItems.Remove(item);

    public void RemoveUserMaterialItemByGearIdx(int itemId) => Materials.Remove(itemId);

    public void UpdateUserMaterialItem(CUserMaterialItemVO item) => Materials.Update(item);

    public long GetServerTimeStamp()
    {
        if (Timestamp < 1)
            Timestamp = CGameNetwork.GetCurrentUnixTimestampMillis();

        return Timestamp + (long)((Time.RealTime - _timestampSetAt) * 1000);
    }

    public int GetStageTotalCountBySpaceId(int spaceId) => Tables.CampaignStageTable13.FindBySpaceId(spaceId).Length;

    public int GetClearedStageCountBySpaceId(int spaceId) =>
        Tables.CampaignStageTable13.FindBySpaceId(spaceId).Count(stage => HasUserClearedStage(stage.stage_id));

    public CUserHeroGearVO? GetUserHeroGearByHgearId(long gearId) => HeroGears.Find(gear => gear.HgearId, gearId);
}
