using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

public sealed partial class BattleManager
{
    private const float WalkInDistance = 5;
    private const float NextCheerAfter = 0.07f;

    private Dictionary<int, HeroRetainedInfo> spawnHeroRetainedInfoDic = [];

    /// <summary>The squad by slot; an empty slot is null. A fallen hero keeps its slot.</summary>
    public List<CharacterEntity?> HeroBySlotList { get; } = [];

    public SpawnHeroInfo?[] SpawnHeroInfoArr { get; private set; } = [];

    public Dictionary<int, Vector3> HeroSpawnPosDic { get; private set; } = [];

    public HashSet<int> usedHeroHash { get; private set; } = [];

    public void SetupHeroSpawnData(SpawnHeroInfo?[] spawnHeroInfoArr) => SpawnHeroInfoArr = spawnHeroInfoArr;

    public void SetupHeroSpawnHeroRetainData(Dictionary<int, HeroRetainedInfo> retained) => spawnHeroRetainedInfoDic = retained;

    public void SetupHeroSlotData(Dictionary<int, Vector3> heroSpawnPosDic) => HeroSpawnPosDic = heroSpawnPosDic;

    public void SetupUsedHeroIDHash(HashSet<int> usedHeroHash) => this.usedHeroHash = usedHeroHash;

    public void SpawnHeroes()
    {
        HeroBySlotList.Clear();

        foreach (var (slot, info) in SpawnHeroInfoArr.Index())
            HeroBySlotList.Add(info is null ? null : SpawnHeroInSlot(slot, info));
    }

    public CharacterEntity SpawnHero(int heroId, int heroLv, int personaId, int personaLv, int personaSkillLv)
    {
        var data = ActorBasicDataContainer.CreateHero(heroId, heroLv);
        var persona = CreatePersona(personaId, personaLv, personaSkillLv);
        var hero = LoadCharacter(EntityType.Hero, data.baseData.repository);

        hero.baseTableID = heroId;
        hero.personaTableID = personaId;
        hero.side = (SideType)Tables.ConfigTable12.Data.default_ally_team_id;
        hero.SetStat(data, persona.baseData);
        hero.SetRuntimePersona(persona);
        return Enlist(hero, "IsHero");
    }

    public void HideHeroes() => HeroList.ForEach(hero => hero.Hide());

    /// <summary>Heroes and helpers who still stand turn to the player and cheer, one after the other, until the scene ends.</summary>
    public async Task Cheer()
    {
        var camera = CameraManager.Instance;
        camera.ReturnToMainMode();

        foreach (var friend in EntityList.FindAll(unit => unit.IsAlive && unit.side != SideType.Enemy))
        {
            await this.DelaySeconds(NextCheerAfter, Clock.Stepped);
            friend.Look.Cheer(camera.MainCamera.Object);
        }
    }

    /// <summary>Heroes drop in at their slots; on the later stages of an adventure they walk in, which takes its time.</summary>
    public async Task AppearHeroSequence(bool isAdventure, bool isAdventureEntry)
    {
        var walkIn = isAdventure && !isAdventureEntry;

        foreach (var hero in HeroList.FindAll(hero => hero.IsAlive))
        {
            hero.Show();

            if (walkIn)
            {
                hero.Object.Position -= Vector3.UnitZ * WalkInDistance;
                hero.ai.Param_SpawnAdventureHero = true;
            }
            else
            {
                hero.ai.Param_SpawnDefaultHero = true;
            }
        }

        if (walkIn)
            await this.DelaySeconds(BattleTimings.HeroesWalkIn, Clock.Stepped);
    }

    public RuntimePersona CreatePersona(int personaId, int personaLv, int personaSkillLv)
    {
        var data = ActorBasicDataContainer.CreatePersona(personaId, personaLv, personaSkillLv);
        var persona = LoadPersona(data.baseData.repository);
        (persona.baseData, persona.personaId, persona.personaLv, persona.personaSkillLv) = (data, personaId, personaLv, personaSkillLv);
        return persona;
    }

    private CharacterEntity SpawnHeroInSlot(int slot, SpawnHeroInfo info)
    {
        var hero = SpawnHero(info.heroId, info.heroLevel, info.personaId, info.personaLevel, info.personaSkillLevel);
        (hero.heroIdx, hero.combatPower, hero.heroZodiac, hero.personaZodiac) =
            (slot, info.combatPower, info.heroZodiac, info.personaZodiac);
        hero.statContainer.synergyFactorArr = info.synergyFactorArr;
        hero.itemFFactorDic = info.itemFFactorDic;

        foreach (var (factor, value) in info.itemFFactorDic)
            hero.statContainer.AddPermanentFFactorValue(factor, value);

        hero.ResetStat();
        hero.Object.Position = hero.originalSpawnedPosition = HeroSpawnPosDic[slot];
        hero.Object.Yaw = 0;

        if (spawnHeroRetainedInfoDic.TryGetValue(info.heroId, out var retained))
            Restore(hero, retained);

        return hero;
    }

    private void Restore(CharacterEntity hero, HeroRetainedInfo retained)
    {
        // Taken as it is: part of it may stand above the maximum until the passive skills have raised that.
        if (retained.hp != HeroRetainedInfo.Unhurt)
            hero.CurrentHP = retained.hp;

        hero.activeSkillArr[0].remainingCoolTime = retained.gage;

        if (retained.hp >= 1)
            return;

        hero.SetDeath(false);
        DisposeEntity(hero);
    }
}
