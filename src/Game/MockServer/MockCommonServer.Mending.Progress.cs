using Kav.MockServer.Records;

namespace Kav.MockServer;

// Fitting what the player has won and where they stand. Whatever a win once opened must stay open under another id.
public sealed partial class MockCommonServer
{
    private static readonly DateTimeOffset FirstRelease = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private void FitProgress(RecordsOutOfPlay kept)
    {
        var stages = Tables.CampaignStageTable13;

        Sift(Records.userMaterialItemRepository, kept.materials, item => item.item_id, item =>
            Tables.ItemData2Table.ContainsKey(item.item_id));
        Sift(Records.userClearedStageRepository, kept.clearedStages, stage => stage.stage_id, stage => stages.ContainsKey(stage.stage_id));

        foreach (var cleared in Records.userClearedStageRepository)
            Fit(ref cleared.space_id, stages.Require(cleared.stage_id).space_id, "A won stage's planet");

        if (Records.userBattlePivotDataRepository.RemoveAll(pivot => !stages.ContainsKey(pivot.stage_id)) > 0)
            Mended("The stage that the squad was last measured on is gone; the next win measures it anew.");

        FitTutorial(kept);
        FitScanners(kept);

        if (Records.userAdventure is { } run && !stages.ContainsKey(run.stage_id))
            Records.userAdventure = null;

        if (SelectUserScannerEvent() is { is_enabled: true } running && !Tables.ScannerEventTable.ContainsKey(running.event_id))
        {
            (running.is_enabled, running.duration) = (false, 0);
            Mended($"The scanner event {running.event_id} is gone, and has ended.");
        }
    }

    // An unfinished tutorial takes all won stages with it. Who has won a stage beyond it has finished it, wherever it ends now.
    private void FitTutorial(RecordsOutOfPlay kept)
    {
        var won = Records.userClearedStageRepository.Concat(kept.clearedStages).Select(stage => stage.stage_id).ToList();

        if (!RestartsUnfinishedTutorial || won.Contains(Config.tutorial_clear_check_stage_id)
            || won.All(Config.tutorial_stage_list.Contains))
            return;

        foreach (var stage in Config.tutorial_stage_list.Except(won).Select(MainStageOf))
        {
            RewardWin(stage, stars: 1, isAdventure: false);
            Mended($"The tutorial has the new stage {stage.stage_id}, which counts as won.");
        }
    }

    private void FitScanners(RecordsOutOfPlay kept)
    {
        Sift(Records.userScannerRepository, kept.scanners, scanner => scanner.scan_id, scanner =>
            Tables.ScannerTable.ContainsKey(scanner.scan_id));

        // Content may have gained a scanner since its stage was won.
        foreach (var row in Tables.InitScannerTable.Values.Where(row => SelectUserScanner(row.scan_id) is null))
            InsertUserScanner(row.scan_id).is_enabled = row.is_enabled;

        Records.userClearedStageRepository.ForEach(cleared => CheckScanner(MainStageOf(cleared.stage_id)));
    }

    private void FitPlayer()
    {
        var user = User;

        FitTo(Tables.PlayerLevelTable12.Keys, ref user.level, "The player's level");
        FitTo(Tables.PlayerRankFuelTable.Keys, ref user.rank, "The player's rank");
        FitTo(Tables.ScannerLevelTable.Keys, ref user.leader_level, "The leader level");
        FitTo(Tables.ProductLootboxPriceTable.Keys.Select(draw => draw - 1), ref user.fabricator_hero_count, "The count of drawn heroes");
        FitTo(Records.userScannerRepository.Keys, ref user.current_scan_id, "The current scanner");
        FitPlaces(user);

        if (!Tables.HeroBasicTable.ContainsKey(user.profile_id))
            Fit(ref user.profile_id, Heroes.First().hero_id, "The profile's picture");

        // Nobody can have begun before there was the game: the clock was behind, and by the right one every gift has long expired.
        if (user.first_login_date < FirstRelease && (Now >= FirstRelease || user.first_login_date == default))
            user.first_login_date = Today;

        // Letters and events would wait for a clock that was set back, and expire all at once when it is set right again.
        if (user.first_login_date > Now && (user.first_day_of_clock == default || user.first_day_of_clock > Now))
            user.first_day_of_clock = Today;

        if (string.IsNullOrWhiteSpace(user.nickname))
            user.nickname = Words.Of("SERVER_DEFAULT_NICKNAME");
    }

    private void FitPlaces(MockUserInfo user)
    {
        var (spaces, stages) = (Tables.CampaignSpaceTable13, Tables.CampaignStageTable13);

        // A planet is opened only by the win that brings its last gadget, and that win does not come again.
        if (user.space_id_list.RemoveAll(id => !spaces.ContainsKey(id)) > 0 || user.space_id_list.Count == 0)
        {
            user.space_id_list = [.. user.space_id_list.Union(spaces.Values.Where(IsEarned).Select(space => space.space_id)).Order()];
            Mended("An open planet is gone; those that the player's gadgets have earned are open.");
        }

        FitTo(user.space_id_list.Count > 0 && !spaces.ContainsKey(user.current_space_id) ? user.space_id_list : spaces.Keys,
            ref user.current_space_id, "The current planet");
        FitTo(stages.Keys.Concat(Tables.CampaignAdvStageTable13.Keys), ref user.current_stage_id, "The current stage");

        user.space_id_list = [.. user.space_id_list.Union([user.current_space_id])];
        user.current_stage_list.RemoveAll(place => !spaces.ContainsKey(place.space_id));

        foreach (var place in user.current_stage_list.Where(place => !stages.ContainsKey(place.stage_id)))
            FitTo(stages.Keys.Where(id => stages.Require(id).space_id == place.space_id), ref place.stage_id, "A planet's current stage");
    }
}
