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

        var worn = user.GetUserHeroGearsByHeroIdx(heroIdx).SelectMany(gear => gear.MainOption);

        foreach (var (key, value) in worn.Concat(OpenLinesOf(persona.PersonaGear)))
            info.AddFFactor(FunctionFactorDataContainer.Create(key, value).type, value);

        return info;
    }

    private static IEnumerable<KeyValuePair<string, float>> OpenLinesOf(CUserPersonaGearVO? gear) => gear?.ItemPersonaStatOperation
        .Where(line => line.open_condition == ITEM_OPEN_CONDITION.NONE || line.open_value <= gear.Grade)
        .Select(line => KeyValuePair.Create(line.function_factor, (float)line.stat)) ?? [];
}
