namespace Game.Tests.Data;

public sealed class TableTextTests
{
    [Fact]
    public void Rows_keep_their_order_and_defaults_whatever_their_texts_hold()
    {
        var table = Parsed<ProductTable12>("""
            [{"idx":30,"name":"one { too many","unknown":{"idx":1,"deep":[{}]}},
             {"idx":10,"name":"one } too many","Is_Hot":true,"purchase_type":9},
             {"idx":20,"name":null,"is_hot":true}]
            """);

        Assert.Equal([30, 10, 20], table.Keys);
        Assert.Equal(["one { too many", "one } too many", ""], table.Values.Select(row => row.name));
        Assert.Equal([false, false, true], table.Values.Select(row => row.is_hot));
        Assert.Equal(USER_RESOURCE_TYPE_12.DNAs, table[10]!.purchase_type);
        Assert.Null(table[1]);
    }

    [Theory]
    [InlineData("""[{"idx":7},{"idx":7}]""", "same key already exists in the file 7")]
    [InlineData("""[{"idx":1},{"idx":2,"name":"cut sho""", "parse error file idx:1")]
    [InlineData("""[{"idx":1},""", "parse error file idx:1")]
    [InlineData("""[{"idx":"one"}]""", "parse error file idx:0")]
    [InlineData("""[{"idx":99999999999}]""", "parse error file idx:0")]
    [InlineData("""[{"idx":[1]}]""", "parse error file idx:0")]
    [InlineData("""[1,2,3]""", "parse error")]
    [InlineData("""{"error":"too many requests","code":7}""", "parse error")]
    [InlineData("<html>Please log in to the hotel's network</html>", "parse error")]
    public void A_text_that_is_not_whole_is_refused(string text, string complaint) =>
        Assert.StartsWith(complaint, Assert.Throws<InvalidDataException>(() => Parsed<ProductTable12>(text)).Message);

    [Fact]
    public void Settings_keep_the_defaults_that_the_file_does_not_name()
    {
        var config = Parsed<ConfigTable12>("""{"hero_max_level":250,"init_hero_formation":[5000000000]}""").Data;

        Assert.Equal((250, 1000, 5_000_000_000), (config.hero_max_level, config.init_minerals, config.init_hero_formation[0]));
        Assert.Equal([1f, 1.5f, 2f], config.BattleSpeedOptions);
        Assert.Throws<InvalidDataException>(() => Parsed<ConfigTable12>(""));
        Assert.Throws<InvalidDataException>(() => Parsed<ConfigTable12>("""{"error":"too many requests"}"""));
    }

    [Fact]
    public void A_slip_in_a_servers_text_costs_no_more_than_that_text()
    {
        using var game = new HeadlessGame();
        using var log = new LogRecorder();
        Tables.ClientStringTable.AddItem("SLIP", new() { key = "SLIP", value = "Gear {0 / {1}" });

        Assert.Equal("Gear {0 / {1}", Words.Of("SLIP", 1, 2));
        Assert.Contains("SLIP", Assert.Single(log.Warnings).Message);
        Tables.LoadPackaged(fresh: true);
    }

    [Fact]
    public void Joined_keys_write_enumerations_as_numbers()
    {
        var table = Parsed<ItemLevelUpTable>("""[{"item":1,"category":1,"grade":3,"level":4}]""");

        Assert.True(table.TryGetValue(out var row, ITEM_PROPERTY_TYPE.GEARS, ITEM_MOUNT_CATEGORY_TYPE.WEAPON, ITEM_GRADE_TYPE.RARE, 4));
        Assert.Same(row, table["1_1_3_4"]);
    }

    [Fact]
    public void Tab_separated_text_reports_bad_cells_and_reads_on()
    {
        using var log = new LogRecorder();
        var table = new CampaignStageTable13();

        table.OnLoadCSV("stages", string.Join("\r\n",
            "stage_id\tnonsense\tnext_id\tdifficulty\tstage_type\ttitle",
            "1\tx\t2, 3\t2\t3\tFirst",
            "2\tx\t4,,5\tyes\tGOAL\t",
            "1\tx\t\tTRUE\t\tDouble"));

        Assert.Equal([1, 2], table.Keys);
        Assert.Equal([2, 3], table[1]!.next_id);
        Assert.Equal((true, CAMPAIGN_STAGE_TYPE_13.GOAL, "First"), (table[1]!.difficulty, table[1]!.stage_type, table[1]!.title));
        Assert.Equal((0, false, CAMPAIGN_STAGE_TYPE_13.NONE), (table[2]!.next_id.Length, table[2]!.difficulty, table[2]!.stage_type));
        Assert.Contains("nonsense", Assert.Single(log.Warnings).Message);
        Assert.Equal(3, log.Errors.Count(error => error.Message.Contains("Line:<color=yellow>1<")));
        Assert.Contains("key:1 already exists", log.Errors[^1].Message);
    }

    [Fact]
    public void Tab_separated_settings_are_names_and_values()
    {
        var table = new ScanSettingTable();
        table.OnLoadCSV("scan", "name\tvalue\rscan_jackpot_cutline\t12");

        Assert.Equal((12, 50_000), (table.Data.scan_jackpot_cutline, table.Data.scan_jackpot_rate_denominator));
        Assert.Throws<InvalidDataException>(() => table.OnLoadCSV("scan", "name\tvalue\rscan_jackpot_cutline"));
    }

    internal static T Parsed<T>(string json)
        where T : ITable, new()
    {
        var table = new T();
        table.OnLoad("file", json);
        return table;
    }
}
