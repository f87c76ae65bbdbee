using Kav.MockServer.Records;

namespace Kav.MockServer;

// A save outlives the content that it was made with. At the login, levels and places that are gone become the nearest that exist,
// and records whose id is gone wait out of play. Every change is logged, and the file is kept as it was beside the new one.
public sealed partial class MockCommonServer
{
    private int _mends;

    private void FitSaveToContent()
    {
        var kept = Records.outOfPlay ?? new();

        // What was mended on loading may have taken a record that the content gives back.
        _mends = database.UnmendedAs is null ? 0 : 1;

        FitHeroes(kept);
        FitPersonas(kept);
        FitSquads();
        FitProgress(kept);
        FitPlayer();

        if (_mends == 0)
            return;

        Records.outOfPlay = kept;

        if (database.UnmendedAs is null)
            database.KeepCopy(MockDatabase.UnmendedSuffix);
    }

    private void FitHeroes(RecordsOutOfPlay kept)
    {
        Sift(Records.userHeroRepository, kept.heroes, hero => hero.hero_idx, hero => Tables.HeroBasicTable.ContainsKey(hero.hero_id));
        Sift(Records.userHeroGearRepository, kept.heroGears, gear => gear.hgear_idx, FitHeroGear);

        foreach (var hero in Heroes)
            FitLevel(ref hero.level, Config.hero_max_level, kept.heroLevels, hero.hero_idx, "A hero's level");

        // Another gear may be worn in its place by the time that it comes back.
        foreach (var gear in HeroGears.Where(gear => !IsHeroOrNone(gear.hero_idx)).Concat(kept.heroGears))
            gear.hero_idx = CUserInfo.NoHero;

        if (Records.userHeroRepository.Count == 0)
            Tables.InitHeroTable12.Values.ForAll(row => InsertUserHero(row.hero_id, row.level));
    }

    private void FitPersonas(RecordsOutOfPlay kept)
    {
        var personas = Records.userPersonaRepository;

        Sift(personas, kept.personas, persona => persona.persona_idx, persona => Tables.PersonaBasicTable.ContainsKey(persona.persona_id));
        Sift(Records.userPersonaSkillRepository, kept.personaSkills, skill => skill.pskill_idx, FitSkill);
        Sift(Records.userPersonaGearRepository, kept.personaGears, gear => gear.pgear_idx, FitPersonaGear);

        if (personas.Count == 0)
            Tables.InitPersonaTable12.Values.ForAll(row => AddUserPersona(row.persona_id, row.level, SelectUserHeroByHeroId(row.hero_id)));

        kept.personas.ForEach(persona => Link(persona, null));

        foreach (var persona in Personas)
        {
            Link(persona, Records.userHeroRepository.GetValueOrDefault(persona.hero_idx));
            FitLevel(ref persona.level, Config.persona_max_level, kept.personaLevels, persona.persona_idx, "A persona's level");
            CompletePersona(persona);
        }

        Records.userBattleSquadRepository.RemoveAll(squad => squad.actor_list.Any(actor =>
            !IsHeroOrNone(actor.hero_idx) || (actor.persona_idx > 0 && !personas.ContainsKey(actor.persona_idx))));
    }

    // Only a hero with a persona can fight, so a squad must not be left with none such by what has gone out of play.
    private void FitSquads()
    {
        if (_mends == 0)
            return;

        foreach (var squad in Records.userFormationRepository.Values)
            squad.heroes_idx = [.. squad.heroes_idx.Select(hero => SelectUserPersonaByHeroIdx(hero) is null ? 0 : hero)];

        if (CurrentFormation.heroes_idx.Any(hero => hero > 0) || Personas.MaxBy(one => one.hero_idx > 0) is not { } persona)
            return;

        if (persona.hero_idx <= 0)
            Link(persona, Heroes.First());

        CurrentFormation.heroes_idx[0] = persona.hero_idx;
    }

    private bool IsHeroOrNone(long heroIdx) => heroIdx <= 0 || Records.userHeroRepository.ContainsKey(heroIdx);

    private bool FitHeroGear(MockUserHeroGear gear)
    {
        if (FitItem(ref gear.hgear_id, ref gear.group_id, item => item.level - gear.level, out var isOther) is not { } row)
            return false;

        if (isOther)
            gear.level = row.level;

        // The save holds only a copy of the table's stats, which may have been tuned since.
        gear.main_opts = MainOptionsOf(row.id);
        return true;
    }

    private bool FitPersonaGear(MockUserPersonaGear gear)
    {
        if (RowOfPersona(gear.persona_idx) is not { } owner
            || FitItem(ref gear.pgear_id, ref gear.group_id, item => (int)item.grade - gear.grade, out var isOther) is not { } row)
            return false;

        if (isOther)
            gear.grade = (int)row.grade;

        return owner.equip_item.Any(id => Tables.ItemData2Table.Require(id).group_id == row.group_id);
    }

    // Each level of a gear or skill has an id of its own, and all levels of one share a group. Either number finds the other.
    private ItemData2TableData? FitItem(ref int itemId, ref int groupId, Func<ItemData2TableData, int> levelsAbove, out bool isOther)
    {
        var group = groupId;
        var row = Tables.ItemData2Table[itemId]
            ?? Tables.ItemData2Table.Values.Where(item => item.group_id == group).MinBy(item => Math.Abs((long)levelsAbove(item)));

        isOther = row is not null && row.id != itemId;

        if (row is null)
            return null;

        Fit(ref itemId, row.id, "An item");
        Fit(ref groupId, row.group_id, "An item's group");
        return row;
    }

    private bool FitSkill(MockUserPersonaSkill skill)
    {
        var skills = Tables.SkillDataBasicTable;
        var row = skills[skill.pskill_id]
            ?? skills.Values.Where(one => one.group_id == skill.group_id).MinBy(one => Math.Abs((long)one.level - skill.level));

        if (row is null || RowOfPersona(skill.persona_idx) is not { } owner)
            return false;

        Fit(ref skill.pskill_id, row.id, "A skill");
        Fit(ref skill.group_id, row.group_id, "A skill's group");
        Fit(ref skill.level, row.level, "A skill's level");
        return owner.active_skill.Concat(owner.passive_skill).Any(id => skills.Require(id).group_id == row.group_id);
    }

    private ActorBasicTableData? RowOfPersona(long personaIdx) =>
        Records.userPersonaRepository.TryGetValue(personaIdx, out var persona) ? Tables.PersonaBasicTable[persona.persona_id] : null;

    /// <summary>Moves a value to the nearest that is known, the lower of two. If none is known, it stays.</summary>
    private void FitTo(IEnumerable<int> known, ref int value, string what)
    {
        long wanted = value;

        if (known.OrderBy(id => Math.Abs(id - wanted)).ThenBy(id => id).ToList() is [var nearest, ..])
            Fit(ref value, nearest, what);
    }

    /// <summary>Holds a level to its cap. What a lowered cap takes comes back once the cap is raised again.</summary>
    private void FitLevel(ref int level, int cap, Dictionary<long, int> earnedLevels, long index, string what)
    {
        var earned = Math.Max(level, earnedLevels.GetValueOrDefault(index));

        Fit(ref level, Math.Clamp(earned, 1, cap), what);

        if (earned > cap)
            earnedLevels[index] = earned;
        else
            earnedLevels.Remove(index);
    }

    private void Fit(ref int value, int fitting, string what)
    {
        if (value != fitting)
            Mended($"{what} was {value}, and is {fitting} now, to fit the content.");

        value = fitting;
    }

    private void Sift<TKey, T>(OrderedDictionary<TKey, T> inPlay, List<T> kept, Func<T, TKey> keyOf, Func<T, bool> isKnown)
        where TKey : notnull
    {
        var records = inPlay.Values.ToList();

        Sift(records, kept, keyOf, isKnown);
        inPlay.Clear();
        records.ForEach(record => inPlay.TryAdd(keyOf(record), record));
    }

    private void Sift<TKey, T>(List<T> inPlay, List<T> kept, Func<T, TKey> keyOf, Func<T, bool> isKnown)
    {
        var (leaving, returning) = (inPlay.FindAll(record => !isKnown(record)), kept.FindAll(record => isKnown(record)));

        Move(leaving, inPlay, kept, "names content that is gone, and is kept out of play");
        Move(returning, kept, inPlay, "is back in play");

        void Move(List<T> records, List<T> from, List<T> to, string news)
        {
            from.RemoveAll(records.Contains);
            to.AddRange(records);
            records.ForEach(record => Mended($"{typeof(T).Name} {keyOf(record)} {news}."));
        }
    }

    private void Mended(string news)
    {
        _mends++;
        Log.Warning($"{MockDatabase.USERREPOSITORY_FILENAME}: {news}");
    }
}
