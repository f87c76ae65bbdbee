using Kav.Battle.Rules;

namespace Kav.Battle.Scene;

public sealed partial class CBattleSceneConfig
{
    public static CBattleSceneConfig CreateWithStageIDAndUserDefaultDeck(int stageID) =>
        new() { StageId = stageID, heroesInfoArr = GetFormationHeroInfoFromUserInfo() };

    public static SpawnHeroInfo?[] GetFormationHeroInfoFromUserInfo() =>
        GetSpawnHeroInfoByHeroIdxArr(CUserInfo.Instance.GetUserFormation(CUserInfo.Instance.CurrentFormationIdx)?.HeroesIdx ?? []);

    /// <param name="heroIdxArr">Owned heroes by slot; below 1 the slot is empty.</param>
    public static SpawnHeroInfo?[] GetSpawnHeroInfoByHeroIdxArr(long[] heroIdxArr) =>
        [.. Enumerable.Range(0, Limits.SquadSize).Select(heroIdxArr.ElementAtOrDefault).Select(idx => idx < 1 ? null : OwnedHero(idx))];

    private static SpawnHeroInfo OwnedHero(long heroIdx)
    {
        var user = CUserInfo.Instance;
        var hero = user.GetUserHero(heroIdx) ?? throw new InvalidOperationException($"The player has no hero {heroIdx}.");
        var persona = user.GetUserPersonaByHeroIdx(heroIdx)
            ?? throw new InvalidOperationException($"Hero {heroIdx} cannot fight without a persona.");

        var info = new SpawnHeroInfo
        {
            heroId = hero.HeroId,
            heroLevel = hero.Level,
            heroZodiac = hero.Zodiac,
            personaId = persona.PersonaId,
            personaLevel = persona.Level,
            personaZodiac = persona.Zodiac,
            personaSkillLevel = persona.PersonaSkills.FirstOrDefault()?.Level ?? 1,
            combatPower = CombatPowerUtil.GetCompleteValueByHeroIdx(heroIdx, true),
            synergyFactorArr = [.. persona.SynergyBuff.Select(buff => buff / StatContainer.Whole)],
        };

        foreach (var gear in user.GetUserHeroGearsByHeroIdx(heroIdx))
        {
            foreach (var (key, value) in gear.MainOption)
                Add(key, value);
        }

        foreach (var line in persona.PersonaGear?.OpenLines ?? [])
            Add(line.function_factor, line.stat);

        return info;

        void Add(string key, float value) => info.AddFFactor(FunctionFactorDataContainer.Create(key, value).type, value);
    }
}
