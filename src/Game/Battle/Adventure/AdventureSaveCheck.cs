/*
 * Decides whether a fetched adventure save can be resumed, by holding its map and squad against
 * the current tables. IsBroken takes both parts from the store and gives each to its own Fits, and
 * the squad's check runs another for each hero. A save that is not loaded yet does not count as
 * broken, but a loaded one that lacks either part does.
 */
namespace Kav.Battle.Adventure;

/// <summary>Whether a saved adventure can be played on. It may be damaged, or older than the tables.</summary>
public static class AdventureSaveCheck
{
    /// <summary>Whether the server's save has been fetched and is of no use.</summary>
    public static bool IsBroken(CAdventureSaveManager store) => store.IsUnreadable || (store.IsLoaded && !(
        store.GetSaveData(AdventureSaveData_Minimap.Key, out AdventureSaveData_Minimap map) && Fits(map)
        && store.GetSaveData(BattleSaveData.Key, out BattleSaveData? squad) && Fits(squad!)));

    public static bool Fits(AdventureSaveData_Minimap map)
    {
        if (map is not { adventureStages: { } stages, adventurePaths: { } paths, adventureMissions: { } missions, clearedAdvStages: { } })
            return false;

        var rows = Tables.CampaignAdvStageTable13.FindByStageId(map.mainStageId).ToDictionary(row => row.adv_stage_id);
        // Path ids put the smaller position first, so a link from position 7 to 3 yields "3_7";
        // next ids without a row here are skipped.
        var ways = rows.Values
            .SelectMany(row => row.next_id.Where(rows.ContainsKey).Select(next => AdventureStageModel.GetPathId(row, rows[next])))
            .ToHashSet();
        var hasOneClock = Tables.CampaignAdvStageOptionTable13[map.mainStageId] is { keep_timelimit: true };

        // The current stage must lead on, so an empty next_id, or one that begins with a negative
        // id, fails. Mission keys must match the table exactly: a row added or dropped since the
        // save fails it too.
        return rows.GetValueOrDefault(map.currentAdvStageId) is { next_id: [>= 0, ..] }
            && stages.ContainsKey(map.currentAdvStageId)
            && stages.All(stage => stage.Value?.advStageId == stage.Key && rows.GetValueOrDefault(stage.Key)?.mm_index == stage.Value.pos)
            && paths.All(path => path.Value?.pathId == path.Key && ways.Contains(path.Key))
            && missions.All(mission => mission.Value?.mission?.index == mission.Key && mission.Value.ThisRun.mission is not null)
            && missions.Keys.ToHashSet()
                .SetEquals(Tables.CampaignAdvStageMissionTable13.FindByStageId(map.mainStageId).Select(row => row.index))
            && (!hasOneClock || map.remainLimitTime >= 0);
    }

    /// <summary>
    /// Heroes are checked singly first, so that a null entry fails before DistinctBy reads its
    /// slotIdx.
    /// </summary>
    private static bool Fits(BattleSaveData squad) =>
        squad is { heroList: { Count: > 0 } heroes, usedHeroHash: not null, dmgHealStatisticDic: { } sums, stageBuffList: { } buffs }
        && heroes.TrueForAll(Fits)
        && heroes.DistinctBy(hero => hero.slotIdx).Count() == heroes.Count
        && heroes.DistinctBy(hero => hero.heroID).Count() == heroes.Count
        && sums.Values.All(sum => sum is not null)
        && buffs.TrueForAll(buff => Tables.SkillEffectBasicTable.ContainsKey(buff.Item1));

    private static bool Fits(BattleSaveData_Hero? hero) =>
        hero is { slotIdx: >= 0 and < Limits.SquadSize, heroLv: > 0, personaLv: > 0, personaSkillLevel: > 0 }
            and { synergyFactorArr: not null, itemFFactorDic: not null }
        && Tables.HeroBasicTable.ContainsKey(hero.heroID)
        && Tables.PersonaBasicTable.ContainsKey(hero.personaID);
}
