using Game.Tests.Lobby;
using Kav;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Campaign;
using Kav.Minigames;
using Kav.ScanRules;

namespace Game.Tests.Collection;

/// <summary>Every mode of every minigame belongs to a scanner, and every scanner to a stage.</summary>
public sealed class ScannerDiscoveryTests
{
    private static readonly IEnumerable<(int Game, int Mode)> AllModes =
        Enumerable.Range(0, 4).SelectMany(game => Enumerable.Range(0, MiniGameRound.Modes).Select(mode => (game, mode)));

    [Fact]
    public void Who_wins_whatever_opens_finds_a_scanner_for_every_mode_of_every_minigame()
    {
        using var visit = new LobbyVisit();
        var game = visit.Game;

        while (Tables.CampaignStageTable13.Values.FirstOrDefault(IsAhead) is { } stage)
        {
            var ends = Tables.CampaignAdvStageTable13.FindByStageId(stage.stage_id).Where(node => node.next_id[0] < 0).ToList();

            foreach (var id in ends.Select(end => end.adv_stage_id).DefaultIfEmpty(stage.stage_id))
                Assert.False(WinAtOnce(id, stage.limit_time).has_error);
        }

        OfflineSession.Cheat(server => server.Records.userScannerRepository.Values.ForAll(scanner => scanner.ticket_count = 1));
        CollectionSample.Visited(CONTENT_BASE_TYPE.COLLECTION_MAP);

        Assert.Equal(AllModes, Tables.ScannerTable.Values.Select(PlayFirstZone).Distinct().Order());

        CReportEndBattleProtocolResponse WinAtOnce(int id, int secondsLeft) => game.Send(new CReportEndBattleProtocolParameter
        {
            stage_id = id,
            result = CReportEndBattleProtocolParameter.Win,
            stage_remaintime = secondsLeft,
        });

        (int Game, int Mode) PlayFirstZone(ScannerTableData scanner)
        {
            Arrive(SceneType.Collection);

            // The chosen card has the next one beside it.
            if (game.User.CurrentScannerIdx != scanner.scan_id)
                visit.Pilot.Tap($"snap_Scanners/\"{scanner.scan_name}\"");

            visit.Pilot.Run(1);
            visit.Pilot.Tap("stm_Zone");
            Assert.Equal(scanner.scan_id, game.User.CurrentScannerIdx);
            return (game.User.MiniGameIdx, game.User.MiniGameType);
        }

        void Arrive(SceneType scene)
        {
            CSceneModel.Current.SetNextScene(scene);
            visit.Pilot.Finish(CSceneModel.Current.Switching);
            visit.Pilot.Run(2);
        }
    }

    [Fact]
    public void A_save_from_before_a_scanner_came_has_it_once_its_stage_is_won()
    {
        using var game = new HeadlessGame();
        SampleSaves.Write(SampleSave.Late, server =>
        {
            foreach (var later in Tables.ScannerTable.Keys.Order().Skip(4))
                server.Records.userScannerRepository.Remove(later);
        });

        OfflineSession.LogIn();

        var scanners = game.Send(new CGetScannerListProtocolParameter()).scanners;
        Assert.Equal(Tables.ScannerTable.Keys.Order(), scanners.Select(scanner => scanner.scan_id).Order());
        Assert.All(scanners, scanner => Assert.Equal((int)CScanConstans.ScannerStatus.OPEN, scanner.is_enabled));
    }

    private static bool IsAhead(CampaignStage13Data stage) =>
        !CUserInfo.Instance.HasUserClearedStage(stage.stage_id)
        && CampaignStageModel.GetStageState(stage.stage_id) == CampaignStageInfo.BlockState.ON;
}
