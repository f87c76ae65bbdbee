using Kav.Battle.Rules;
using Kav.Framework.Json;
using static Game.Tests.Data.TableTextTests;

namespace Game.Tests.Data;

public sealed class LookupTests
{
    [Fact]
    public void Texts_are_formatted_only_when_asked()
    {
        var texts = Parsed<ClientStringTable>("""[{"key":"A","value":"{{{0}}}"},{"key":"B","value":"{N} of {M}, {N}"}]""");

        Assert.Equal("{{{0}}}", texts.Get("A"));
        Assert.Equal("{7}", texts.Get("A", 7));
        Assert.Equal("a", texts.Get("a", 7));
        Assert.Equal("7 left", texts.GetorDString("C", "{0} left", 7));
        Assert.Equal("3 of null, 3", texts.GetStringWithArgument("B", "{N}", "{M}", 3, null));
        Assert.Throws<KeyNotFoundException>(() => texts.GetStringWithArgument("C", "{N}", 3));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void The_words_for_each_star_ask_for_neither_more_nor_less_than_it_takes(int heroes)
    {
        Tables.LoadPackaged();

        for (var star = 2; star <= Limits.MostStars; star++)
        {
            var words = Tables.ClientStringTable.GetBattleStarConditionString(heroes, star);
            var standing = words == "Everyone standing." ? heroes : words.Single(char.IsDigit) - '0';

            Assert.InRange(StarRule.CalculateStar(heroes, standing), star, Limits.MostStars);
            Assert.True(standing == 1 || StarRule.CalculateStar(heroes, standing - 1) < star, words);
        }
    }

    [Fact]
    public void A_draw_follows_the_weights_of_the_rows_that_pass_its_filter()
    {
        using var loop = new GameLoop();
        var table = Parsed<LootboxRewardTable>("""
            [{"id":1,"preset_id":1,"reward_id":11,"weight":10},{"id":2,"preset_id":2,"reward_id":99,"weight":500},
             {"id":3,"preset_id":1,"reward_id":12,"weight":0},{"id":4,"preset_id":1,"reward_id":13,"weight":30}]
            """);

        Dice.Rules.Reseed(1);
        var drawn = Enumerable.Range(0, 4000).CountBy(_ => table.Random(1)!.reward_id).ToDictionary();

        Assert.Equal([11, 13], drawn.Keys.Order());
        Assert.InRange(drawn[11], 900, 1100);
        Assert.All(Enumerable.Range(0, 20), _ => Assert.Equal(13, table.RandomExcl(1, [11])!.reward_id));
        Assert.All(Enumerable.Range(0, 20), _ => Assert.Equal(11, table.RandomIncl(1, [11, 12])!.reward_id));
        Assert.Equal(1, table.GetRestCount(1, [11, 13]));
        Assert.Null(table.RandomExcl(1, [11, 13]));
        Assert.Null(table.Random(3));
    }

    [Fact]
    public void The_merged_spawns_follow_their_tables_and_never_keep_half_a_merge()
    {
        Tables.LoadPackaged();
        var spawns = Tables.CampaignMonsterSpawnTable;
        var (count, first) = (spawns.Count, spawns.Keys.First());

        Tables._monster_spawn_010 = Parsed<CampaignMonsterSpawnTable>($$"""[{"spawn_id":{{first}}}]""");
        Assert.Throws<ArgumentException>(() => spawns.Count);
        Assert.Throws<ArgumentException>(() => spawns.Count);

        Tables._monster_spawn_010 = Parsed<CampaignMonsterSpawnTable>("""[{"spawn_id":1}]""");
        Assert.Equal((count + 1, 1), (spawns.Count, spawns.Keys.Last()));

        Tables._monster_spawn_010.Unload();
        Assert.False(spawns.ContainsKey(1));
    }

    [Fact]
    public void Rectangular_arrays_and_untyped_values_come_back_as_they_went()
    {
        const string Json = """{"Reels":[[1,2,3],[4,5,6]],"Extra":{"count":3,"odds":0.5,"list":["a",true,null]}}""";
        var packet = GameJson.Deserialize<Packet>(Json)!;

        Assert.Equal(4, packet.Reels![1, 0]);
        Assert.Equal(3L, packet.Extra!["count"]);
        Assert.Equal(Json, GameJson.Serialize(packet));
        Assert.Throws<System.Text.Json.JsonException>(() => GameJson.Deserialize<Packet>("""{"Reels":[[1,2],[3]]}"""));
    }

    private sealed record Packet(int[,]? Reels, Dictionary<string, object>? Extra);
}
