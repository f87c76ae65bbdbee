using Kav.Battle.Rules;
using static Kav.Data.SKILL_DATA_AREA_TYPE;

namespace Game.Tests.Battle.Rules;

public sealed class StageTextTests
{
    [Theory]
    [InlineData(circle, """ "radius":300 """, DamageRangeType.Circle, 3, 0)]
    [InlineData(fan, """ "angle":90,"distance":500 """, DamageRangeType.Sector, 90, 5)]
    [InlineData(donut, """ "minRadius":100,"max_radius":400 """, DamageRangeType.Donut, 1, 4)]
    [InlineData(rectangle, """ "left":50,"right":150,"front":600 """, DamageRangeType.Rectangle, 2, 6)]
    [InlineData(rectangle, """ "left":0,"right":200,"front":100 """, DamageRangeType.Rectangle, 0, 0)]
    [InlineData(rectangle, """ "width":200,"height":700 """, DamageRangeType.Rectangle, 2, 7)]
    public void Areas_are_read_from_centimetres(SKILL_DATA_AREA_TYPE type, string text, DamageRangeType shape, float first, float second)
    {
        var area = HitEventInfo.CreateFromJson(type, text + ""","root":[-100,250]""");

        Assert.Equal((shape, first, second, new Vector3(-1, 0, 2.5f)), (area.drType, area.radius1, area.radius2, area.pos));
    }

    [Fact]
    public void Spawn_rows_come_back_from_their_text_as_they_were()
    {
        Tables.LoadPackaged();
        var rows = Tables.CampaignMonsterSpawnTable.Values.GroupBy(row => row.spawn_group_id)
            .First(stage => stage.Any(row => row.boss_spawn) && stage.Any(row => row.repeat_type != RepeatType.None));

        var read = MapMonsterSpawnContainer.CSVToSpawnData(MapMonsterSpawnContainer.ToCSV(rows), out var group);

        Assert.Equal(rows.Key, group);
        Assert.Equivalent(rows.ToList(), read, strict: true);
    }

    [Fact]
    public void A_bad_column_is_named_with_its_line()
    {
        const string Text = "\n1\t2\t3\t0\t5\t6\t7.5\t8\t180\t0\t0\t0\tNoDeath\t0\t0";

        var error = Assert.Throws<FormatException>(() => MapMonsterSpawnContainer.CSVToSpawnData(Text, out _));

        Assert.Equal("row:1 repeatType is not int : NoDeath", error.Message);
    }

    [Fact]
    public void Of_ten_old_slots_the_even_ones_become_our_five()
    {
        var old = MapHeroSlotContainer.ToJson(Enumerable.Range(1, 10).Select(slot => new MapHeroSlotData { idx = slot, x = slot, z = 4 }));

        var places = MapHeroSlotContainer.HeroSlotJsonToDic(MapHeroSlotContainer.JsonConvertSlots(old));

        Assert.Equal(Enumerable.Range(0, 5).ToDictionary(slot => slot, slot => new Vector3(slot * 2 + 2, 0, 4)), places);
    }
}
