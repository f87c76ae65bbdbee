using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine.Hosting;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.DevTools;
using Kav.DevTools.Battles;
using Kav.DevTools.TestScenes;
using Kav.ScanRules;

namespace Game.Tests.DevTools;

public sealed class TestSceneTests : IDisposable
{
    // The scenes fetch their tables on other threads, while frames pass as fast as they can.
    private const float LoadingPatience = 100_000;

    private readonly GameLoop _loop = new();
    private readonly LogRecorder _log = new();
    private readonly Pilot _pilot;

    public TestSceneTests() => _pilot = new Pilot(_loop);

    public void Dispose()
    {
        _log.Dispose();
        _loop.Dispose();
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void Map_objects_give_back_the_rows_and_slots_that_they_were_built_from()
    {
        Tables.LoadPackaged();
        var map = Tables.CampaignStageBattleMapTable15.Require(WardenDamper);
        var root = new SceneObject("Map") { Position = new Vector3(3, 0, 7) };
        var monsters = new SceneObject("Monsters", root).Add<MapMonsterSpawnContainer>();
        var slots = new SceneObject("Slots", root).Add<MapHeroSlotContainer>();
        var rows = Tables.CampaignMonsterSpawnTable.Values.Where(row => row.spawn_group_id == map.spawn_group_id).ToList();

        monsters.ToSceneObjectsFromTableID(map.spawn_group_id);
        monsters.ToSceneObjects(monsters.ToCSV());
        monsters.Object.FindByName($"id:{rows[0].spawn_id}")!.SetActive(false);
        var read = MapMonsterSpawnContainer.CSVToSpawnData(monsters.ToCSV(), out _);
        Assert.Equal(rows.Skip(1).Select(Rounded).Order(), read.Select(Rounded).Order());

        slots.ToSceneObjects(map.hero_slot_data);
        slots.ToSceneObjects("""[{"idx":2,"x":-2.5,"z":4,"yRot":270}]""");
        var slot = Assert.Single(Kav.Framework.Json.GameJson.Deserialize<MapHeroSlotData[]>(slots.ToJson(isPretty: true))!);
        Assert.Equal((2, -2.5f, 4f, 270f), (slot.idx, slot.x, slot.z, MathF.Round(slot.yRot)));

        slots.Object.Children[0].Name = "A";
        Assert.Equal("ERR wrong idx", Assert.Throws<FormatException>(() => slots.ToJson(isPretty: false)).Message);

        static string Rounded(CampaignMonsterSpawnData row) =>
            $"{row.spawn_id} {row.spawn_group_id} {row.wave} {row.monster_id} {row.monster_lv} {row.pos_x:F2} {row.pos_z:F2} "
            + $"{row.rotate_y:F0} {row.delay} {row.boss_spawn} {row.already_spawn} {row.repeat_type} {row.repeat_count}";
    }

    [Fact]
    public void The_test_map_is_fought_from_its_objects_and_ends_without_a_result()
    {
        Start("--battle-test");
        AwaitFight();
        _pilot.Strike(Key.G);
        _pilot.Run(1);
        Assert.NotEmpty(SceneManager.Current.FindFirst<GizmoView>()!.Mesh.Vertices);
        _pilot.RunUntil(() => BattleManager.Instance.State == BattleManager.GameState.Win, seconds: 300);
        _pilot.Run(4);

        Assert.Equal(4, BattleManager.Instance.MonsterDeathDic.Values.Sum());
        Assert.Null(Sight.Find("battle_result"));
    }

    [Fact]
    public void A_map_that_is_only_looked_at_shows_its_monsters_idle()
    {
        Tables.LoadPackaged();
        BattleStageTestEnvironment.Open(static environment => environment.doNothingOnStartup = true);
        _pilot.Run(1);

        Assert.Equal(3, SceneManager.Current.FindAll<CharacterAI>().Count(model => model.animator.IsPlaying("Idle")));
    }

    [Fact]
    public void The_test_environment_fights_through_a_whole_adventure()
    {
        Start("--battle-test", $"{LongStair}");

        while (Sight.Find("battle_result") is null)
        {
            var environment = BattleStageTestEnvironment.Instance!;
            _pilot.RunUntil(() => environment.Field is not null, seconds: LoadingPatience);
            BattleManager.Instance.cheatWin = true;

            _pilot.RunUntil(() =>
            {
                ClickAny("btn_Skip", "btn_Main", "btn_Comp");
                return BattleStageTestEnvironment.Instance != environment || Sight.Find("battle_result") != null;
            }, seconds: 120);
        }

        Assert.Equal(CAMPAIGN_ADV_STAGE_TYPE_13.FINISH, AdventureStageModel.RowOf(BattleStageTestEnvironment.Instance!.stageID).adv_type);
        Assert.Equal((true, null), (BattleTestMode.IsOn, AdventureStageModel.Current));
    }

    [Fact]
    public void Retry_fights_the_node_again_that_was_asked_for()
    {
        const int WashingLines = 18201002;
        Start("--battle-test", $"{WashingLines}");
        AwaitFight();
        var first = BattleStageTestEnvironment.Instance!;
        BattleManager.Instance.cheatLose = true;

        _pilot.Tap("trs_RetryBtn/Hologram");
        _pilot.RunUntil(() => BattleStageTestEnvironment.Instance is { Field: not null } next && next != first, seconds: LoadingPatience);
        Assert.Equal(WashingLines, BattleStageTestEnvironment.Instance!.stageID);
    }

    [Theory]
    [InlineData("1-7")]
    [InlineData("3-5")]
    public void The_minimap_scene_walks_a_route_to_its_end_and_saves_nothing(string stage)
    {
        Start("--minimap-test", stage);
        _pilot.RunUntil(() => Sight.Find("panel_minimapselect") != null, seconds: LoadingPatience);

        _pilot.RunUntil(() =>
        {
            ClickAny("btn_Skip", "btn_Comp", "btn_Win", "btn_Main");
            return AdventureStageModel.RowOf(AdventureStageModel.Current!.CurrentAdvStageId).adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.FINISH;
        }, seconds: 240);

        _pilot.Finish(CAdventureSaveManager.Instance.SendLoadProtocol());
        Assert.False(AdventureStageModel.Current!.LoadAdventureStatusAsync());
    }

    [Fact]
    public void Stat_dumps_have_every_level_and_a_bad_id_writes_nothing()
    {
        var folder = DataFolder.Current.PathOf(BattleStageTestEnvironment.DumpFolder);

        Assert.Contains("no mob '7'", Assert.Throws<FormatException>(() => Dump($"{Linstock}//7")).Message);
        Assert.False(Directory.Exists(folder));

        Dump($"{Linstock}/{Argand}/{Gloamling}");
        var lines = File.ReadAllLines(Path.Combine(folder, $"mob_{Gloamling}.txt"));
        var row = lines[0].Split('\t').Zip(lines[^1].Split('\t')).ToDictionary();
        var stats = GameStat.CreateMonsterStatDictionaryFromTable(Gloamling, 200);

        Assert.Equal((3, 201), (Directory.GetFiles(folder).Length, lines.Length));
        Assert.Equal((stats[StatType.acc], stats[StatType.recovery]), (float.Parse(row["ACC"]), float.Parse(row["RECOV"])));

        static void Dump(string ids) => Launch.Parse(["--data", "unused", "--stat-dump", ids]).Headless!();
    }

    [Fact]
    public void A_batch_stops_at_its_size_and_free_scans_pay_without_counting()
    {
        var view = StartScanTest<TestSpaceScanView>("space");
        view.BatchSize = 3001;
        var tally = _pilot.Finish(view.OnClickSimul());
        var (wins, minerals) = (tally.Wins, tally.Totals[1]);

        tally.Add(new() { scanState = new() { currentScanMode = 1 }, payouts = [new() { resourceType = 1, totalPayout = 7 }] });

        Assert.Equal((3001, 3001, wins, minerals + 7), (view.m_ScanState.seq, tally.PaidSpins, tally.Wins, tally.Totals[1]));
        Assert.InRange(wins, 1, 3000);
    }

    [Fact]
    public void A_spin_of_the_service_is_shown_and_a_missing_service_changes_nothing()
    {
        var view = StartScanTest<TestSpaceScanView>("space");
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        CUserInfo.Instance.SetPrefScanSimulationHost($"http://{service.LocalEndpoint}");
        _pilot.Patience = LoadingPatience;

        var asking = view.OnNetworkClickSimul();
        using (var caller = service.AcceptSocket())
        {
            const string Spin = """{"scanState":{"seq":77},"payouts":[{"resourceType":3,"totalPayout":45}]}""";
            caller.Receive(new byte[4096]);
            caller.Send(Encoding.UTF8.GetBytes($"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {Spin.Length}\r\n\r\n{Spin}"));
            _pilot.Finish(asking);
        }

        service.Stop();
        _pilot.Finish(view.OnNetworkClickSimul());

        Assert.Equal((77, "3 - 45"), (view.m_ScanState.seq, view.Object.FindByName<Label>("txt_Payouts")!.Text));
        Assert.Contains("scan service failed", Assert.Single(_log.Warnings).Message);
    }

    [Fact]
    public void The_payline_view_shows_the_bonus_arrays_round_after_round()
    {
        var (view, rounds) = (StartScanTest<TestScanView>("lines"), 0);
        var shown = view.Object.FindByName("trs_Final:0")!.AllInChildren<TestScanSymbolView>();

        for (var spin = 0; spin < 20_000 && rounds < 3; spin++)
        {
            view.OnClickScan();

            if (view.m_ScanState is not { currentScanMode: 1, nextScanMode: 0 } state)
                continue;

            var array = new CScanBonusArray(0, (string)state.featuredMap["bonus_array_data2_0"]);
            Assert.Equal(array.finalSymbols.Select(cell => $"{cell.payout}"), shown.Select(cell => cell.m_PayoutText.Text));
            rounds++;
        }

        Assert.Equal(3, rounds);
    }

    [Theory]
    [InlineData(100, Key.W)]
    [InlineData(100, Key.W, Key.D, Key.Q)]
    [InlineData(0, Key.W, Key.S)]
    public void The_mascot_moves_equally_fast_in_every_direction(float distance, params Key[] keys)
    {
        Start("--mascot-test");
        Array.ForEach(keys, key => InputState.Current.SetKey(key, down: true));
        _pilot.Frames(60);

        Assert.Equal(distance, UiManager.Instance.GetPopup<Popup_TestDavuzaz>()!.Place.Length(), tolerance: 2);
    }

    private void Start(params string[] words)
    {
        _loop.ClaimThread();
        Launch.Parse(words).Start();
    }

    private void AwaitFight() => _pilot.RunUntil(() => BattleStageTestEnvironment.Instance!.Field is not null, seconds: LoadingPatience);

    private T StartScanTest<T>(string kind) where T : ScanTestView
    {
        Start("--scan-test", kind);
        var view = SceneManager.Current.FindFirst<T>()!;
        _pilot.RunUntil(() => view.IsReady, seconds: LoadingPatience);
        return view;
    }

    /// <summary>Twice a second, presses the first of these buttons that can be reached.</summary>
    private static void ClickAny(params string[] names)
    {
        if (Time.Frame % 30 == 0 && !InputLock.Current.IsLocked)
        {
            names.SelectMany(Sight.All).Select(found => found.Get<Button>())
                .FirstOrDefault(button => button is { IsUsable: true } && Sight.OpenPoint(button.Object) is not null)?.Click();
        }
    }
}
