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
        _mends = 0;

        FitHeroes(kept);
        FitPersonas(kept);
        FitProgress(kept);
        FitPlayer();

        if (_mends == 0)
            return;

        Records.outOfPlay = kept;
        database.KeepCopy(MockDatabase.UnmendedSuffix);
    }

    private void FitHeroes(RecordsOutOfPlay kept)
    {
        Sift(Records.userHeroRepository, kept.heroes, hero => hero.hero_idx, hero => Tables.HeroBasicTable.ContainsKey(hero.hero_id));
        Sift(Records.userHeroGearRepository, kept.heroGears, gear => gear.hgear_idx, gear => FitItem(ref gear.hgear_id, gear.group_id));

        foreach (var hero in Heroes)
            Fit(ref hero.level, Math.Clamp(hero.level, 1, Config.hero_max_level), "A hero's level");

        // Another gear may be worn in its place by the time that it comes back.
        foreach (var gear in HeroGears.Where(gear => !IsHeroOrNone(gear.hero_idx)).Concat(kept.heroGears))
            gear.hero_idx = CUserInfo.NoHero;

        if (Records.userHeroRepository.Count == 0)
            Tables.InitHeroTable12.Values.ForAll(row => InsertUserHero(row.hero_id, row.level));

        foreach (var squad in Records.userFormationRepository.Values.Where(squad => !squad.heroes_idx.All(IsHeroOrNone)))
        {
            squad.heroes_idx = [.. squad.heroes_idx.Select(hero => IsHeroOrNone(hero) ? hero : 0)];

            if (squad.heroes_idx.All(hero => hero <= 0))
                squad.heroes_idx[0] = Heroes.First().hero_idx;
        }
    }

    private void FitPersonas(RecordsOutOfPlay kept)
    {
        var personas = Records.userPersonaRepository;

        Sift(personas, kept.personas, persona => persona.persona_idx, persona => Tables.PersonaBasicTable.ContainsKey(persona.persona_id));
        Sift(Records.userPersonaSkillRepository, kept.personaSkills, skill => skill.pskill_idx, skill =>
            personas.ContainsKey(skill.persona_idx) && FitSkill(skill));
        Sift(Records.userPersonaGearRepository, kept.personaGears, gear => gear.pgear_idx, gear =>
            personas.ContainsKey(gear.persona_idx) && FitItem(ref gear.pgear_id, gear.group_id));

        foreach (var persona in Personas.Where(persona => !IsHeroOrNone(persona.hero_idx)).Concat(kept.personas))
            Link(persona, null);

        foreach (var persona in Personas)
        {
            Fit(ref persona.level, Math.Clamp(persona.level, 1, Config.persona_max_level), "A persona's level");
            CompletePersona(persona);
        }

        Records.userBattleSquadRepository.RemoveAll(squad => squad.actor_list.Any(actor =>
            !IsHeroOrNone(actor.hero_idx) || (actor.persona_idx > 0 && !personas.ContainsKey(actor.persona_idx))));
    }

    private void FitProgress(RecordsOutOfPlay kept)
    {
        Sift(Records.userMaterialItemRepository, kept.materials, item => item.item_id, item =>
            Tables.ItemData2Table.ContainsKey(item.item_id));
        Sift(Records.userScannerRepository, kept.scanners, scanner => scanner.scan_id, scanner =>
            Tables.ScannerTable.ContainsKey(scanner.scan_id));
        Sift(Records.userClearedStageRepository, kept.clearedStages, stage => stage.stage_id, stage =>
            Tables.CampaignStageTable13.ContainsKey(stage.stage_id));

        if (Records.userAdventure is { } run && !Tables.CampaignStageTable13.ContainsKey(run.stage_id))
            Records.userAdventure = null;
    }

    private void FitPlayer()
    {
        var (user, spaces, stages) = (User, Tables.CampaignSpaceTable13, Tables.CampaignStageTable13);

        FitTo(Tables.PlayerLevelTable12.Keys, ref user.level, "The player's level");
        FitTo(Tables.PlayerRankFuelTable.Keys, ref user.rank, "The player's rank");
        FitTo(Tables.ScannerLevelTable.Keys, ref user.leader_level, "The leader level");
        FitTo(Records.userScannerRepository.Keys, ref user.current_scan_id, "The current scanner");
        FitTo(spaces.Keys, ref user.current_space_id, "The current planet");
        FitTo(stages.Keys.Concat(Tables.CampaignAdvStageTable13.Keys), ref user.current_stage_id, "The current stage");

        user.space_id_list = [.. user.space_id_list.Where(spaces.ContainsKey).Union([user.current_space_id])];
        user.current_stage_list.RemoveAll(place => !spaces.ContainsKey(place.space_id));

        foreach (var place in user.current_stage_list.Where(place => !stages.ContainsKey(place.stage_id)))
            FitTo(stages.Keys.Where(id => stages.Require(id).space_id == place.space_id), ref place.stage_id, "A planet's current stage");

        if (user.first_login_date.Year <= DateTime.UnixEpoch.Year)
            user.first_login_date = Today;
    }

    private bool IsHeroOrNone(long heroIdx) => heroIdx <= 0 || Records.userHeroRepository.ContainsKey(heroIdx);

    // Each level of a gear or skill has an id of its own, and all levels of one share a group.
    private bool FitItem(ref int itemId, int groupId) =>
        Tables.ItemData2Table.ContainsKey(itemId)
        || FitTo(Tables.ItemData2Table.Values.Where(row => row.group_id == groupId).Select(row => row.id), ref itemId, "An item");

    private bool FitSkill(MockUserPersonaSkill skill)
    {
        var skills = Tables.SkillDataBasicTable;

        if (skills.ContainsKey(skill.pskill_id))
            return true;

        if (!FitTo(skills.Values.Where(row => row.group_id == skill.group_id).Select(row => row.id), ref skill.pskill_id, "A skill"))
            return false;

        skill.level = skills.Require(skill.pskill_id).level;
        return true;
    }

    /// <summary>Moves a value to the nearest that is known, the lower of two. False if none is.</summary>
    private bool FitTo(IEnumerable<int> known, ref int value, string what)
    {
        long wanted = value;

        if (known.OrderBy(id => Math.Abs(id - wanted)).ThenBy(id => id).ToList() is not [var nearest, ..])
            return false;

        Fit(ref value, nearest, what);
        return true;
    }

    private void Fit(ref int value, int fitting, string what)
    {
        if (value != fitting)
            Mended($"{what} was {value}, which the content does not have, and is now {fitting}.");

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
