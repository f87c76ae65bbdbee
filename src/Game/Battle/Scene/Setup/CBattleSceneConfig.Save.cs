using Kav.Battle.Adventure;

namespace Kav.Battle.Scene;

// To and from the save of a running adventure.
public sealed partial class CBattleSceneConfig
{
    public static BattleSaveData CreateSaveDataFromBattleConfig(CBattleSceneConfig config) => new()
    {
        heroList =
            [.. config.heroesInfoArr.Index().Where(slot => slot.Item is not null).Select(slot => config.Saved(slot.Index, slot.Item!))],
        usedHeroHash = config.usedHeroHash,
        dmgHealStatisticDic = config.dmgHealStatisticDic,
        stageBuffList = config.stageBuffList,
        strategyBtnCooltime = config.strategyBtnCooltime,
    };

    public static CBattleSceneConfig CreateWithSavedDataRecovery(int stageID)
    {
        var store = CAdventureSaveManager.Instance;

        if (!store.IsLoaded || !store.GetSaveData<BattleSaveData>(BattleSaveData.Key, out var save))
            throw new InvalidOperationException("No saved data...");

        var config = new CBattleSceneConfig
        {
            StageId = stageID,
            usedHeroHash = save!.usedHeroHash,
            dmgHealStatisticDic = save.dmgHealStatisticDic,
            stageBuffList = save.stageBuffList,
            strategyBtnCooltime = save.strategyBtnCooltime,
        };

        save.heroList.ForEach(config.Recover);
        return config;
    }

    private BattleSaveData_Hero Saved(int slot, SpawnHeroInfo hero)
    {
        // A hero who has joined since the last battle carries nothing yet.
        var retained = heroesRetainInfoDic.GetValueOrDefault(hero.heroId) ?? new HeroRetainedInfo { hp = HeroRetainedInfo.Unhurt };

        return new BattleSaveData_Hero
        {
            slotIdx = slot,
            heroID = hero.heroId,
            heroLv = hero.heroLevel,
            heroZodiac = hero.heroZodiac,
            currentHP = retained.hp,
            personaID = hero.personaId,
            personaLv = hero.personaLevel,
            personaSkillLevel = hero.personaSkillLevel,
            personaZodiac = hero.personaZodiac,
            combatPower = hero.combatPower,
            personaCooltime = retained.gage,
            synergyFactorArr = hero.synergyFactorArr,
            itemFFactorDic = hero.itemFFactorDic,
        };
    }

    private void Recover(BattleSaveData_Hero saved)
    {
        // Who carried nothing before the save carries nothing after it either, or its persona would be ready at once.
        if (saved.currentHP != HeroRetainedInfo.Unhurt)
            heroesRetainInfoDic[saved.heroID] = new HeroRetainedInfo { id = saved.heroID, hp = saved.currentHP, gage = saved.personaCooltime };

        heroesInfoArr[saved.slotIdx] = new SpawnHeroInfo
        {
            heroId = saved.heroID,
            heroLevel = saved.heroLv,
            heroZodiac = saved.heroZodiac,
            personaId = saved.personaID,
            personaLevel = saved.personaLv,
            personaSkillLevel = saved.personaSkillLevel,
            personaZodiac = saved.personaZodiac,
            combatPower = saved.combatPower,
            synergyFactorArr = saved.synergyFactorArr,
            itemFFactorDic = saved.itemFFactorDic,
        };
    }
}
