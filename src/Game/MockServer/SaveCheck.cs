using Kav.MockServer.Records;

namespace Kav.MockServer;

/// <summary>Checks the structure of a save. It asks no table: what names other content is mended at the login.</summary>
internal static class SaveCheck
{
    // Far above anything that play can reach, and far below where a sum would overflow.
    private const long LargestAmount = 1L << 50;
    private const int LargestCount = 1 << 30;

    public static bool IsSound(MockUserDataRepository save) =>
        save.userRepository.Values.ToArray() is [{ } user]
        && save.userRepository.ContainsKey(user.useridx)
        && HasSoundPlayer(user)
        && HasSoundCrew(save, user)
        && HasSoundProgress(save)
        && All(save.userScannerEventRepository, IsSound)
        && IsSound(save.outOfPlay);

    private static bool HasSoundPlayer(MockUserInfo user) =>
        new[]
        {
            user.minerals, user.fuels, user.max_fuels, user.special_pieces, user.skill_books, user.equip_boxes, user.dnas,
            user.ge, user.scan_pot, user.star, user.trophy, user.acc_exp,
        }.All(IsAmount)
        && new[] { user.scan_spin_count, user.scan_more_rate, user.fabricator_hero_count }.All(count => count is >= 0 and <= LargestCount)
        && user.first_login_date.Year < 9000
        && All(user.current_stage_list);

    private static bool HasSoundCrew(MockUserDataRepository save, MockUserInfo user)
    {
        return save.userHeroRepository.Count > 0
            && save.userFormationRepository.ContainsKey(user.current_formation_idx)
            && Indexed(save.userHeroRepository, save.lastUserHeroIdx, hero => hero.hero_idx, _ => true)
            && Indexed(save.userHeroGearRepository, save.lastUserHeroGearIdx, gear => gear.hgear_idx, gear =>
                IsHeroOrNone(gear.hero_idx) && All(gear.main_opts, line => float.IsFinite(line.value)))
            && Indexed(save.userPersonaRepository, save.lastUserPersonaIdx, persona => persona.persona_idx, persona =>
                IsHeroOrNone(persona.hero_idx) && persona.synergy_buff.Length == Synergy.StatCount)
            && Indexed(save.userPersonaSkillRepository, save.lastUserPersonaSkillIdx, skill => skill.pskill_idx, _ => true)
            && Indexed(save.userPersonaGearRepository, save.lastUserPersonaGearIdx, gear => gear.pgear_idx, _ => true)
            && Indexed(save.userFormationRepository, save.lastUserFormationIdx, formation => formation.formation_idx, formation =>
                formation.heroes_idx.Length == Limits.SquadSize && formation.heroes_idx.All(IsHeroOrNone))
            && Keyed(save.userMaterialItemRepository, item => item.item_id, item => IsAmount(item.quantity));

        bool IsHeroOrNone(long heroIdx) => heroIdx <= 0 || save.userHeroRepository.ContainsKey(heroIdx);
    }

    private static bool HasSoundProgress(MockUserDataRepository save) =>
        All(save.userClearedStageRepository, stage => stage.clear_lv is >= 0 and <= Limits.MostStars)
        && Keyed(save.userScannerRepository, scanner => scanner.scan_id, scanner => scanner is
        {
            ticket_count: >= 0 and <= LargestCount,
            collection_stat.Length: MockUserScanner.ZoneCount,
            rw_stat.Length: MockUserScanner.MedalCount,
            rw_is_collected.Length: MockUserScanner.MedalCount,
        })
        && Keyed(save.userContentStatRepository, state => state.content_id, _ => true)
        && All(save.userMailboxRepository, mailbox => Keyed(mailbox.mail_list, mail => mail.mail_id, _ => true))
        && All(save.userBattleSquadRepository, squad => All(squad.actor_list))
        && All(save.userBattlePivotDataRepository, pivot =>
            float.IsFinite(pivot.pivot_row_atk + pivot.pivot_row_def + pivot.pivot_row_acc + pivot.pivot_row_eva))
        && All(save.userInfinityGadgetRepository)
        && All(save.userCampaignAchieveRepository)
        && All(save.userLevelUpRewardRepository)
        && All(save.userBattlePlayRepository)
        && All(save.userStageDifficultyRepository)
        && save.userAttendance is { last_recv_reward_day: >= 0, start_date.Year: < 9000, last_update_date.Year: < 9000 };

    private static bool IsSound(MockUserScannerEvent run) =>
        run is { point: >= 0 and <= LargestCount, gauge: >= 0 and <= LargestCount, start_date.Year: < 9000 }
        && All(run.boards.Values,
            board => board is { blocks.Length: MockScanEventBoard.CellCount, jewel_blocks.Length: MockScanEventBoard.CellCount }
            && All(board.jewels.Values)
            && board.jewel_blocks.All(number => number < 1 || board.jewels.ContainsKey(number)));

    private static bool IsSound(RecordsOutOfPlay? kept) =>
        kept is null
        || (All(kept.heroes) && All(kept.heroGears) && All(kept.personas) && All(kept.personaSkills) && All(kept.personaGears)
            && All(kept.materials) && All(kept.scanners) && All(kept.clearedStages));

    private static bool IsAmount(long amount) => amount is >= 0 and <= LargestAmount;

    // The reader passes over null for a field, but lets it through as an element.
    private static bool All<T>(IEnumerable<T?> records, Func<T, bool>? isSound = null) where T : class =>
        records.All(record => record is not null && (isSound is null || isSound(record)));

    private static bool Keyed<TKey, T>(OrderedDictionary<TKey, T> records, Func<T, TKey> keyOf, Func<T, bool> isSound)
        where TKey : notnull where T : class =>
        All(records.Values, isSound) && records.All(pair => pair.Key.Equals(keyOf(pair.Value)));

    private static bool Indexed<T>(
        OrderedDictionary<long, T> records, long next, Func<T, long> keyOf, Func<T, bool> isSound) where T : class =>
        next > 0 && IsAmount(next) && records.Keys.All(index => index > 0 && index < next) && Keyed(records, keyOf, isSound);
}
