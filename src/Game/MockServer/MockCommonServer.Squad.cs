using Kav.MockServer.Records;

namespace Kav.MockServer;

// Who is linked with whom, who stands in the squad, and which squads did best.
public sealed partial class MockCommonServer
{
    private const int BestSquadCount = 10;

    /// <summary>Fills a squad's slots from the first on; those beyond keep their heroes.</summary>
    public void ApplyFormation(long formationIdx, long[] heroesIdx, long sskillIdx)
    {
        Refusals.Unless(formationIdx is > 0 and <= int.MaxValue && heroesIdx.Length <= Limits.SquadSize);

        var formation = Records.userFormationRepository.GetValueOrDefault(formationIdx) ?? InsertUserFormation(formationIdx);
        heroesIdx.CopyTo(formation.heroes_idx, 0);
        formation.sskill_idx = sskillIdx;

        var heroes = formation.heroes_idx.Where(index => index > 0).Select(SelectUserHero).ToList();
        Refusals.Unless(heroes.Distinct().Count() == heroes.Count);
    }

    /// <summary>Links a persona to a hero, or to nobody. Answers the personas that changed, the one pushed out first.</summary>
    public MockUserPersona[] ApplyMountUserPersona(MockUserPersona persona, MockUserHero? hero)
    {
        var replaced = hero is null ? null : SelectUserPersonaByHeroIdx(hero.hero_idx);

        if (replaced is not null)
            Link(replaced, null);

        Link(persona, hero);
        return replaced is null || replaced == persona ? [persona] : [replaced, persona];
    }

    /// <summary>A hero cannot fight without a persona. Answers the slots afterwards.</summary>
    public long[] DropHeroesWithoutPersona()
    {
        var formation = CurrentFormation;
        formation.heroes_idx = [.. formation.heroes_idx.Select(hero => hero > 0 && SelectUserPersonaByHeroIdx(hero) is null ? 0 : hero)];
        return [.. formation.heroes_idx];
    }

    /// <summary>Gives a persona another sign, and answers what that has cost.</summary>
    public MockChangedResource ChangeZodiac(MockUserPersona persona)
    {
        Refusals.Unless(!persona.is_zodiac_changed, Refusals.SignChanged);

        var setting = Tables.ZodiacSettingTable.Data;
        var price = new MockChangedResource(setting.zodiac_cost_type, setting.zodiac_cost_qty);
        Pay(price);

        var otherSign = (persona.zodiac + dice.Range(0, Synergy.SignCount - 1)) % Synergy.SignCount + 1;
        SetZodiac(persona, otherSign, back: persona.zodiac);
        return price;
    }

    public void RollbackZodiac(MockUserPersona persona)
    {
        Refusals.Unless(persona.zodiac_back > 0, Refusals.SignUnchanged);
        SetZodiac(persona, persona.zodiac_back, back: 0);
    }

    /// <summary>Records the squad with its newest score, also a lower one, and keeps the best ten.</summary>
    private void InsertOrUpdateCurrentBatteSquadList(int battleScore, string stageNo)
    {
        var squads = Records.userBattleSquadRepository;
        var current = new MockBattleSquad { actor_list = [.. CurrentFormation.heroes_idx.Select(CreateActorStat)] };

        if (squads.Find(current.HasSameActors) is { } known)
            current = known;
        else
            squads.Add(current);

        (current.battle_score, current.stage_no) = (battleScore, stageNo);

        if (squads.Count > BestSquadCount)
            Records.userBattleSquadRepository = [.. squads.OrderByDescending(squad => squad.battle_score).Take(BestSquadCount)];
    }

    private MockActorStat CreateActorStat(long heroIdx)
    {
        if (heroIdx <= 0)
            return new();

        var persona = SelectUserPersonaByHeroIdx(heroIdx);

        return new()
        {
            hero_idx = heroIdx,
            hero_level = SelectUserHero(heroIdx).level,
            hero_gear_id =
                [.. HeroGears.Where(gear => gear.hero_idx == heroIdx).OrderBy(gear => gear.category).Select(gear => gear.hgear_id)],
            persona_idx = persona?.persona_idx ?? 0,
            persona_level = persona?.level ?? 0,
            persona_skill_id = PersonaSkills.FirstOrDefault(skill => skill.persona_idx == persona?.persona_idx)?.pskill_id ?? 0,
            persona_gear_id = PersonaGears.FirstOrDefault(gear => gear.persona_idx == persona?.persona_idx)?.pgear_id ?? 0,
        };
    }

    private void SetZodiac(MockUserPersona persona, int zodiac, int back)
    {
        (persona.zodiac, persona.zodiac_back, persona.is_zodiac_changed) = (zodiac, back, back > 0);
        Link(persona, Records.userHeroRepository.GetValueOrDefault(persona.hero_idx));
    }

    private static void Link(MockUserPersona persona, MockUserHero? hero)
    {
        persona.hero_idx = hero?.hero_idx ?? CUserInfo.NoHero;
        persona.synergy_buff = hero is null ? Synergy.Neutral() : Synergy.Of(persona.persona_id, persona.zodiac, hero.hero_id, hero.zodiac);
    }
}
