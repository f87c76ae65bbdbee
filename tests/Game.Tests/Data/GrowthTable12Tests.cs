using static Kav.Data.HERO_GEAR_CATEGORY_TYPE_12;
using static Kav.Data.HERO_GEAR_RARITY_TYPE_12;

namespace Game.Tests.Data;

public sealed class GrowthTable12Tests
{
    [Fact]
    public void Kinds_of_gear_that_are_mixed_in_the_file_keep_sums_of_their_own()
    {
        var table = new HeroGearLevelupTable12();
        table.OnLoad("levels", """
            [{"rarity":1,"category":1,"level":1,"exp":10,"acc_exp":999}, {"rarity":1,"category":2,"level":1,"exp":500},
             {"rarity":1,"category":1,"level":2,"exp":20}, {"rarity":1,"category":1,"level":3,"exp":30}]
            """);

        Assert.Equal([10, 30, 60, long.MaxValue], Enumerable.Range(1, 4).Select(level => table.GetExpByLevel(COMMON, WEAPON, level)));
        Assert.Equal([0, 2, 3], new long[] { 9, 35, 60 }.Select(exp => table.GetLevelByExp(COMMON, WEAPON, exp)));
        Assert.Equal(500, table.GetExpByLevel(COMMON, ARMOR, 1));
    }

    [Fact]
    public void Prices_add_up_and_a_missing_row_is_never_free()
    {
        var (levels, worth) = (new PersonaLevelupTable12(), new HeroGearWorthTable12());
        levels.OnLoad("levels", """[{"level":1}, {"level":2,"minerals":2000000000}, {"level":3,"minerals":2000000000,"personasouls":4}]""");
        worth.OnLoad(
            "worth", """[{"rarity":2,"category":1,"base_minerals":100,"level_per_minerals":10,"base_exp":50,"level_per_exp":5}]""");

        Assert.Equal((4_000_000_000, 4), levels.GetRequiredResources(1, 3));
        Assert.Equal((130, 65), worth.GetWorth(RARE, WEAPON, 3));
        Assert.Throws<KeyNotFoundException>(() => levels.GetRequiredResources(1, 4));
        Assert.Throws<KeyNotFoundException>(() => worth.GetWorth(EPIC, WEAPON, 3));
    }
}
