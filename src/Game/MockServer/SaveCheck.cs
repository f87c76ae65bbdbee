using System.Runtime.CompilerServices;
using Kav.MockServer.Records;

namespace Kav.MockServer;

/// <summary>
/// Finds what no play can have written into a save, and puts it right. It asks no table: what names other content is fitted at the login.
/// </summary>
internal sealed class SaveCheck
{
    // Far above anything that play can reach, and far below where a sum would overflow.
    private const long LargestAmount = 1L << 50;
    private const int LargestCount = 1 << 30;
    private const int LastYear = 8999;

    private readonly MockUserDataRepository _save;
    private readonly MockUserInfo _user;
    private readonly List<string> _mends;

    private SaveCheck(MockUserDataRepository save, MockUserInfo user, List<string> mends) => (_save, _user, _mends) = (save, user, mends);

    private delegate ref TKey KeyOf<T, TKey>(T record);

    /// <summary>
    /// Mends a save; false if no player is left. Adds a line for each thing that was put right, so none for a sound save.
    /// </summary>
    public static bool Mend(MockUserDataRepository save, List<string> mends)
    {
        if (save.userRepository.Values.ToArray() is not [{ } user])
            return false;

        var check = new SaveCheck(save, user, mends);

        check.MendPlayer();
        check.MendCrew();
        check.MendSquads();
        check.MendProgress();
        check.MendScanners();
        check.MendRecordsOutOfPlay();

        // The login gives the first heroes to a player without any.
        if (save.userHeroRepository.Count == 0)
            mends.Add("No hero is left.");

        return true;
    }

    /// <summary>A name as a player could have typed it: short, and without control characters such as line breaks.</summary>
    public static string Legible(string name)
    {
        var legible = string.Concat(name.Where(letter => !char.IsControl(letter)).Take(Limits.LongestName));

        // An emoji takes two places, and half of one is no sign at all.
        return legible is [.. var whole, var last] && char.IsHighSurrogate(last) ? whole : legible;
    }

    private static bool IsSound(MockUserScannerEvent run) =>
        run is { point: >= 0 and <= LargestCount, gauge: >= 0 and <= LargestCount, start_date.Year: <= LastYear }
        && run.boards.Values.All(board =>
            board is { blocks.Length: MockScanEventBoard.CellCount, jewel_blocks.Length: MockScanEventBoard.CellCount }
            && board.jewels.Values.All(jewel => jewel is not null)
            && board.jewel_blocks.All(number => number < 1 || board.jewels.ContainsKey(number)));

    private void MendPlayer()
    {
        Rekey(_save.userRepository, user => ref user.useridx);
        Limit(ref _user.minerals, LargestAmount);
        Limit(ref _user.fuels, LargestAmount);
        Limit(ref _user.max_fuels, LargestAmount);
        Limit(ref _user.special_pieces, LargestAmount);
        Limit(ref _user.skill_books, LargestAmount);
        Limit(ref _user.equip_boxes, LargestAmount);
        Limit(ref _user.dnas, LargestAmount);
        Limit(ref _user.ge, LargestAmount);
        Limit(ref _user.star, LargestAmount);
        Limit(ref _user.trophy, LargestAmount);
        Limit(ref _user.scan_pot, LargestAmount);
        Limit(ref _user.acc_exp, LargestAmount);
        Limit(ref _user.scan_spin_count, LargestCount);
        Limit(ref _user.scan_more_rate, LargestCount);
        Limit(ref _user.fabricator_hero_count, LargestCount);
        Limit(ref _user.first_login_date);
        Limit(ref _user.first_day_of_clock);
        Shorten(ref _user.nickname);
        Sift(_user.current_stage_list);
    }

    private void MendCrew()
    {
        Index(_save.userHeroRepository, ref _save.lastUserHeroIdx, hero => ref hero.hero_idx);
        Index(_save.userHeroGearRepository, ref _save.lastUserHeroGearIdx, gear => ref gear.hgear_idx);
        Index(_save.userPersonaRepository, ref _save.lastUserPersonaIdx, persona => ref persona.persona_idx);
        Index(_save.userPersonaSkillRepository, ref _save.lastUserPersonaSkillIdx, skill => ref skill.pskill_idx);
        Index(_save.userPersonaGearRepository, ref _save.lastUserPersonaGearIdx, gear => ref gear.pgear_idx);
        Rekey(_save.userMaterialItemRepository, item => ref item.item_id);

        foreach (var item in _save.userMaterialItemRepository.Values)
            Limit(ref item.quantity, LargestAmount);

        foreach (var hero in _save.userHeroRepository.Values)
            Shorten(ref hero.name);

        foreach (var persona in _save.userPersonaRepository.Values)
        {
            LinkToOwned(ref persona.hero_idx, CUserInfo.NoHero);
            Resize(ref persona.synergy_buff, Synergy.StatCount);
        }

        foreach (var gear in _save.userHeroGearRepository.Values)
        {
            LinkToOwned(ref gear.hero_idx, CUserInfo.NoHero);

            if (gear.main_opts.All(line => line is not null && float.IsFinite(line.value)))
                continue;

            gear.main_opts = [];
            _mends.Add("A gear's stats made no sense, and are gone.");
        }
    }

    private void MendSquads()
    {
        var squads = _save.userFormationRepository;
        Index(squads, ref _save.lastUserFormationIdx, squad => ref squad.formation_idx);

        foreach (var squad in squads.Values)
        {
            Resize(ref squad.heroes_idx, Limits.SquadSize);

            foreach (ref var hero in squad.heroes_idx.AsSpan())
                LinkToOwned(ref hero, 0);
        }

        if (squads.ContainsKey(_user.current_formation_idx))
            return;

        if (squads.Count == 0)
            squads.Add(_save.lastUserFormationIdx, new() { formation_idx = _save.lastUserFormationIdx++, useridx = _user.useridx });

        Set(ref _user.current_formation_idx, squads.GetAt(0).Key, "The current squad");
    }

    private void MendProgress()
    {
        Sift(_save.userClearedStageRepository);
        Sift(_save.userInfinityGadgetRepository);
        Sift(_save.userCampaignAchieveRepository);
        Sift(_save.userLevelUpRewardRepository);
        Sift(_save.userStageDifficultyRepository);
        Sift(_save.userBattlePlayRepository);
        Sift(_save.userBattleSquadRepository, squad => squad.actor_list.All(actor => actor is not null));
        Sift(_save.userBattlePivotDataRepository, pivot =>
            float.IsFinite(pivot.pivot_row_atk + pivot.pivot_row_def + pivot.pivot_row_acc + pivot.pivot_row_eva));
        Sift(_save.userMailboxRepository);
        _save.userMailboxRepository.ForEach(mailbox => Rekey(mailbox.mail_list, mail => ref mail.mail_id));
        Rekey(_save.userContentStatRepository, state => ref state.content_id);

        foreach (var stage in _save.userClearedStageRepository)
            Set(ref stage.clear_lv, Math.Clamp(stage.clear_lv, 0, Limits.MostStars), "A stage's stars");

        Limit(ref _save.userAttendance.last_recv_reward_day, LargestCount);
        Limit(ref _save.userAttendance.start_date);
        Limit(ref _save.userAttendance.last_update_date);
    }

    private void MendScanners()
    {
        Rekey(_save.userScannerRepository, scanner => ref scanner.scan_id);
        Sift(_save.userScannerEventRepository, IsSound);

        foreach (var scanner in _save.userScannerRepository.Values)
        {
            Limit(ref scanner.ticket_count, LargestCount);
            Resize(ref scanner.collection_stat, MockUserScanner.ZoneCount);
            Resize(ref scanner.rw_stat, MockUserScanner.MedalCount);
            Resize(ref scanner.rw_is_collected, MockUserScanner.MedalCount);

            foreach (ref var medals in scanner.collection_stat.AsSpan())
                Set(ref medals, Math.Clamp(medals, 0, MockUserScanner.MedalCount), "A zone's medals");
        }
    }

    private void MendRecordsOutOfPlay()
    {
        if (_save.outOfPlay is not { } kept)
            return;

        Sift(kept.heroes);
        Sift(kept.heroGears);
        Sift(kept.personas);
        Sift(kept.personaSkills);
        Sift(kept.personaGears);
        Sift(kept.materials);
        Sift(kept.scanners);
        Sift(kept.clearedStages);
    }

    private void LinkToOwned(ref long heroIdx, long nobody) =>
        Set(ref heroIdx, heroIdx <= 0 || _save.userHeroRepository.ContainsKey(heroIdx) ? heroIdx : nobody, "A link to a hero");

    /// <summary>Keeps indexes positive, and below the next one that will be handed out.</summary>
    private void Index<T>(
        OrderedDictionary<long, T> records, ref long next, KeyOf<T, long> keyOf,
        [CallerArgumentExpression(nameof(next))] string what = "") where T : class
    {
        Drop(records, static (index, _) => index is < 1 or > LargestAmount);
        Rekey(records, keyOf);

        var last = 0L;

        foreach (var index in records.Keys)
            last = Math.Max(last, index);

        Set(ref next, next > last && next <= LargestAmount ? next : last + 1, what);
    }

    /// <summary>Has every record name the key that it is found under.</summary>
    private void Rekey<TKey, T>(OrderedDictionary<TKey, T> records, KeyOf<T, TKey> keyOf) where TKey : notnull where T : class
    {
        Drop(records, static (_, record) => record is null);

        foreach (var (key, record) in records)
            Set(ref keyOf(record), key, typeof(T).Name);
    }

    private void Drop<TKey, T>(OrderedDictionary<TKey, T> records, Func<TKey, T, bool> isFault) where TKey : notnull
    {
        for (var at = records.Count - 1; at >= 0; at--)
        {
            var (key, record) = records.GetAt(at);

            if (!isFault(key, record))
                continue;

            records.RemoveAt(at);
            _mends.Add($"{typeof(T).Name} {key} made no sense, and is gone.");
        }
    }

    // The reader passes over null for a field, but lets it through as an element.
    private void Sift<T>(List<T> records, Func<T, bool>? isSound = null) where T : class
    {
        if (records.RemoveAll(record => record is null || isSound?.Invoke(record) == false) is > 0 and var count)
            _mends.Add($"{count} {typeof(T).Name} made no sense, and are gone.");
    }

    private void Resize<T>(ref T[] values, int length, [CallerArgumentExpression(nameof(values))] string what = "")
    {
        if (values.Length == length)
            return;

        _mends.Add($"{what} had {values.Length} values, and has {length} now.");
        Array.Resize(ref values, length);
    }

    private void Shorten(ref string name)
    {
        if (name.Length <= Limits.LongestName && !name.Any(char.IsControl))
            return;

        name = Legible(name);
        _mends.Add($"A name was too long or not all letters, and is '{name}' now.");
    }

    // What was too large ends well below the limit, so that play can add to it.
    private void Limit<T>(ref T value, T most, [CallerArgumentExpression(nameof(value))] string what = "") where T : INumber<T> =>
        Set(ref value, value > most ? most / T.CreateChecked(2) : T.Max(value, T.Zero), what);

    private void Limit(ref DateTimeOffset date, [CallerArgumentExpression(nameof(date))] string what = "") =>
        Set(ref date, date.Year <= LastYear ? date : default, what);

    private void Set<T>(ref T value, T sound, string what)
    {
        if (EqualityComparer<T>.Default.Equals(value, sound))
            return;

        _mends.Add($"{what} was {value}, and is {sound} now.");
        value = sound;
    }
}
