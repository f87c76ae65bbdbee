using System.Collections.Concurrent;
using System.Net;
using Engine.Assets;
using Engine.Hosting;
using Engine.Web;
using Kav.Framework.Json;

namespace Game.Tests.Data;

public sealed class TableLoadingTests : IDisposable
{
    private const string Config = "config_1.2";
    private const string Strings = "client_string";
    private const int OwnMinerals = 77;

    private readonly GameLoop _loop = new();
    private readonly LogRecorder _log = new();
    private readonly StaticServer _server = new();

    public TableLoadingTests()
    {
        _loop.Provide(new Http(_server));
        _server.Files[$"/live/{Config}.json"] = $$"""{"init_minerals":{{OwnMinerals}}}""";
    }

    public static TheoryData<string> DamagedCaches => new()
    {
        "",
        "{ not what was written }",
        NetFunction.Compress($$"""{"init_minerals":1,"padding":"{{Guid.Empty}}"}""")[..20],
        NetFunction.Compress("""{"init_minerals":"""),
        NetFunction.Compress("[1]"),
        NetFunction.Compress("""{"x":""" + new string('[', 5000)),
        Convert.ToBase64String([0xFF, 0xFF, 0xFF]),
    };

    private static int ShippedMinerals =>
        GameJson.Deserialize<ConfigTable12Data>(AssetStore.Current.ReadText($"tables/{Config}.json"))!.init_minerals;

    private static int Minerals => Tables.ConfigTable12.Data.init_minerals;

    public void Dispose()
    {
        _loop.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Offline_every_slot_is_filled_from_the_bundle_and_nothing_is_asked_or_written()
    {
        Tables.LoadPackaged();
        var before = Tables.CampaignStageTable13;
        var title = before.Require(18100001).title;

        Tables.UpdateEnvRevision("default", 5);
        Finish(() => Tables.LoadTablesByCdn(false, "default", false));

        Assert.Equal((0, TableLoadType.Battle), (before.Count, Tables.CompleteTableLoadType));
        Assert.Equal([3, 98, 0], Tables.GetTableInfos(TableLoadType.None).Select(phase => phase.Count));
        Assert.Equal(title, Tables.CampaignStageTable13.Require(18100001).title);
        Assert.Empty(_server.Requests);
        Assert.False(Directory.Exists(DataFolder.Current.PathOf("static")));

        // The reload has emptied the tables that were shared until then.
        Tables.LoadPackaged();
        Assert.NotEqual(0, Tables.CampaignStageTable13.Count);
    }

    [Fact]
    public void A_table_is_downloaded_once_for_each_revision_of_its_environment()
    {
        LoadLogin("live", revision: 1);
        Assert.Equal(OwnMinerals, Minerals);
        Assert.Contains($"GET /default/{Strings}.json", _server.Requests);

        LoadLogin("test", revision: 2);
        _server.Files[$"/live/{Config}.json"] = """{"init_minerals":5}""";
        _server.Requests.Clear();

        LoadLogin("live", revision: 1);
        Assert.Equal(OwnMinerals, Minerals);
        Assert.Equal(0, ContentSize("live", forceReload: false));
        Assert.Empty(_server.Requests);
        Assert.Equal(19, ContentSize("live", forceReload: true));

        LoadLogin("live", revision: 2);
        Assert.Equal(5, Minerals);

        _server.Files[$"/live/{Config}.json"] = """{"init_minerals":6}""";
        LoadLogin("live", revision: 2, forceReload: true);
        Assert.Equal(6, Minerals);
    }

    [Theory]
    [MemberData(nameof(DamagedCaches))]
    public void A_damaged_cache_is_reported_and_fetched_again(string damaged)
    {
        LoadLogin("live");
        File.WriteAllText(CachePath(Config), damaged);

        LoadLogin("live");
        Assert.Equal(OwnMinerals, Minerals);
        Assert.Contains(Config, Assert.Single(_log.Warnings).Message);

        _server.IsDown = true;
        LoadLogin("live");
        Assert.Equal(OwnMinerals, Minerals);
    }

    [Fact]
    public void No_flipped_or_missing_bytes_in_a_cache_stop_a_start()
    {
        LoadLogin("live");
        var whole = Convert.FromBase64String(File.ReadAllText(CachePath(Strings)));
        var dice = new Dice(3);

        for (var round = 0; round < 60; round++)
        {
            var bytes = whole[..(round % 2 == 0 ? whole.Length : dice.Range(1, whole.Length))];
            bytes[dice.Range(0, bytes.Length)] ^= (byte)dice.Range(1, 256);
            File.WriteAllText(CachePath(Strings), Convert.ToBase64String(bytes));

            LoadLogin("live");
            Assert.NotEqual(0, Tables.ClientStringTable.Count);
        }
    }

    [Fact]
    public void A_damaged_download_is_stood_in_for_but_never_kept()
    {
        var whole = _server.Files[$"/live/{Config}.json"];
        _server.Files[$"/live/{Config}.json"] = whole[..^3];

        LoadLogin("live");
        Assert.Equal(ShippedMinerals, Minerals);
        Assert.Single(_log.Warnings);

        _server.Files[$"/live/{Config}.json"] = whole;
        LoadLogin("live");
        Assert.Equal(OwnMinerals, Minerals);
    }

    [Theory]
    [InlineData(HttpStatusCode.InternalServerError)]
    [InlineData(HttpStatusCode.Unauthorized)]
    public void A_server_in_trouble_is_asked_again_and_no_other_environments_table_takes_the_place(HttpStatusCode trouble)
    {
        _server.Trouble = trouble;
        Assert.Throws<HttpRequestException>(() => LoadLogin("live"));

        _server.Trouble = null;
        LoadLogin("live");
        Assert.Equal(OwnMinerals, Minerals);
    }

    [Theory]
    [InlineData("", typeof(FileNotFoundException))]
    [InlineData("""[{"actor_id":1},{"actor_id":1}]""", typeof(InvalidDataException))]
    [InlineData("too large", typeof(HttpRequestException))]
    public void A_failed_table_ends_the_load_in_its_phase_and_the_next_load_starts_clean(string file, Type failure)
    {
        UseServer();
        _server.Files["/default/hero_basic.json"] = file == "too large" ? new string(' ', NetFunction.MAX_PACKET_SIZE + 1) : file;

        Assert.Throws(failure, () => Finish(() => Tables.LoadTablesByCdn(false, "default", false)));
        Assert.Equal(TableLoadType.Login, Tables.CompleteTableLoadType);

        _server.Files.Clear();
        Finish(() => Tables.LoadTablesByCdn(false, "default", false));
        Assert.Equal("Linstock", Tables.HeroBasicTable.Require(11010014).name);
    }

    [Fact]
    public void A_cache_that_cannot_be_written_does_not_stop_the_load()
    {
        Directory.CreateDirectory(DataFolder.Current.Root);
        File.WriteAllText(DataFolder.Current.PathOf("static"), "a file where the folder should be");

        LoadLogin("live");
        Assert.Equal(OwnMinerals, Minerals);
    }

    [Theory]
    [InlineData("..")]
    [InlineData("")]
    [InlineData(".")]
    [InlineData("../saves")]
    [InlineData("live/..")]
    [InlineData(@"..\saves")]
    [InlineData("/tmp")]
    [InlineData("C:")]
    public void An_environment_name_never_leads_out_of_its_folder(string name)
    {
        LoadLogin("live");
        SafeFile.WriteText(DataFolder.Current.PathOf("saves/player"), "precious");
        _server.Requests.Clear();

        Assert.Throws<ArgumentException>(() => Tables.UpdateEnvRevision(name, 9));
        Assert.Throws<ArgumentException>(() => Finish(() => Tables.LoadTablesByCdn(false, name, false)));

        Assert.True(File.Exists(DataFolder.Current.PathOf("saves/player")) && File.Exists(CachePath(Config)));
        Assert.Empty(_server.Requests);
    }

    [Fact]
    public void A_container_gets_every_table_also_those_that_share_a_class_and_the_end_is_told_after_the_hold()
    {
        var (container, ends) = (new Ondrel.DefaultContainer(), 0);
        using var watch = Tables.OnTableLoadFinishAsObservable().Subscribe(_ => ends++);
        _loop.ClaimThread();

        var load = Tables.LoadTables(container, waitBattleTable: true, reloadEditor: false);
        new Pilot(_loop).Finish(Task.WhenAny(load, ReachLobby()));
        new Pilot(_loop).Frames(5);
        var endsWhileHeld = ends;
        Tables.WaitBattleTable = false;
        Finish(() => load);

        Assert.Equal((0, 1), (endsWhileHeld, ends));
        Assert.Same(Tables.HeroBasicTable, container.Resolve(typeof(ActorBasicTable)));
        Assert.Same(Tables.MonsterBasicTable, container.Resolve(typeof(ActorBasicTable), nameof(Tables.MonsterBasicTable)));

        async Task ReachLobby() => await _loop.Until(() => Tables.CompleteTableLoadType == TableLoadType.Lobby);
    }

    [Fact]
    public void The_size_of_a_download_leaves_out_what_is_cached_and_what_cannot_be_asked()
    {
        LoadLogin("live");
        Assert.Equal(0, Size(forceReload: false));
        Assert.True(Size(forceReload: true) > ContentSize("live", forceReload: true));

        _server.IsDown = true;
        Assert.Equal(0, Size(forceReload: true));

        long Size(bool forceReload) => new Pilot(_loop).Finish(Tables.ComputeDownloadTableSize(forceReload, "live", TableLoadType.Login));
    }

    [Fact]
    public void Tables_also_come_from_the_bundle_at_once_or_one_by_one_without_a_slot()
    {
        Finish(() => Tables.LoadTablesFromAddressable(nonPlayMode: false));
        Assert.NotEqual(0, Tables.HeroBasicTable.Count);

        UseServer();
        _server.Files["/live/curves.json"] = """[{"sskill_lv_id":4,"level":1}, {"sskill_lv_id":4,"level":2}]""";
        Assert.Equal(2, new Pilot(_loop).Finish(TableService.Load<SquadSkillLevelupTable12>("curves", "live")).GetMaxLevel(4));
    }

    [Fact]
    public void A_single_table_that_cannot_be_read_keeps_the_one_before_and_a_missing_one_fails()
    {
        var slot = typeof(SingleSlot).GetProperty(nameof(SingleSlot.Table))!;
        Load(Config, isBuiltIn: false);
        var loaded = SingleSlot.Table;
        Load($"tables/{Strings}.json");

        Assert.Equal(ShippedMinerals, loaded!.init_minerals);
        Assert.Same(loaded, SingleSlot.Table);
        Assert.Contains("nowhere", Assert.Throws<AssetException>(() => Load("nowhere")).Message);

        void Load(string name, bool isBuiltIn = true) => Finish(() => Tables.LoadSingleTable(slot, new(name, isBuiltIn)));
    }

    private static string CachePath(string table) => DataFolder.Current.PathOf($"static/live/{table}.json");

    private static void UseServer() => CPreferences.SetNetworkRoutingUri(null, null, "http://static.test");

    private void LoadLogin(string environment, int revision = 1, bool forceReload = false)
    {
        UseServer();
        Tables.UpdateEnvRevision(environment, revision);
        Finish(() => Tables.LoadTablesByCdn(TableLoadType.Login, forceReload, environment, false));
    }

    private long ContentSize(string environment, bool forceReload) => new Pilot(_loop).Finish(
        TableService.ContentSize(Tables.GetTableInfoNew().First(x => x.Filename == Config), environment, forceReload));

    private void Finish(Func<Task> load)
    {
        _loop.ClaimThread();
        new Pilot(_loop).Finish(load());
    }

    private sealed class SingleSlot
    {
        public static SingleSlot? Table { get; set; }

        public int init_minerals { get; set; }
    }

    /// <summary>Serves the game's own tables as the default environment, and over them whatever a test puts in.</summary>
    private sealed class StaticServer : HttpMessageHandler
    {
        public ConcurrentDictionary<string, string> Files { get; } = [];

        public ConcurrentQueue<string> Requests { get; } = [];

        public bool IsDown { get; set; }

        /// <summary>What questions for a length are answered with.</summary>
        public HttpStatusCode? Trouble { get; set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var path = request.RequestUri!.AbsolutePath;
            var packaged = path.Replace("/default/", "tables/");
            var text = Files.GetValueOrDefault(path) ?? (AssetStore.Current.Has(packaged) ? AssetStore.Current.ReadText(packaged) : null);

            Requests.Enqueue($"{request.Method} {path}");

            return IsDown ? throw new HttpRequestException("The server is down.") : Task.FromResult(new HttpResponseMessage
            {
                StatusCode = request.Method == HttpMethod.Head && Trouble is { } trouble ? trouble
                    : text is null ? HttpStatusCode.NotFound : HttpStatusCode.OK,
                Content = new StringContent(text ?? "Not found"),
            });
        }
    }
}
