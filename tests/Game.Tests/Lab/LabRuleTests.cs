using Kav.Features.Lab.Rules;
using static Kav.Data.ITEM_MOUNT_CATEGORY_TYPE;

namespace Game.Tests.Lab;

public sealed class LabRuleTests
{
    private const long Hero = 7;

    // A gear is its category's first letter (T for an artefact) and its power; * is worn by the hero, ! by somebody else.
    [Theory]
    [InlineData("W100* W100 W120", "3")]
    [InlineData("W100* W100 W90 W500!", "")]
    [InlineData("A50 A50 A40", "2")]
    [InlineData("T9 R1 C1 A1 W1", "5 4 3 2")]
    [InlineData("W5 T10* T11", "3 1")]
    [InlineData("W0* W0", "2")]
    public void Auto_equip_takes_only_spare_gear_that_is_strictly_stronger(string owned, string chosen)
    {
        var gears = owned.Split(' ').Select((word, place) => new CUserHeroGearVO
        {
            HgearIdx = place + 1,
            Category = word[0] switch { 'W' => WEAPON, 'A' => ARMOR, 'C' => ACCESSORY, 'R' => RELIC, _ => ARTEFACT },
            Level = int.Parse(word[1..].TrimEnd('*', '!')),
            HeroIdx = word[^1] switch { '*' => Hero, '!' => Hero + 1, _ => CUserInfo.NoHero },
        }).ToList();

        Assert.Equal(chosen, string.Join(' ', AutoEquip.Choose(Hero, gears, gear => gear.Level).Select(gear => gear.HgearIdx)));
    }

    [Theory]
    [InlineData(100, 100, true, "100")]
    [InlineData(1500, 1499, false, "<color=bad>1,500</color>")]
    [InlineData(0, 0, true, "0")]
    public void A_cost_is_met_by_exactly_its_amount(long required, long owned, bool isAffordable, string text)
    {
        var price = new Price(new Cost(USER_RESOURCE_TYPE_12.Minerals, 0, required, owned));

        Assert.Equal((isAffordable, text), (price.IsAffordable, price[0].Text));
    }

    [Theory]
    [InlineData("Short of 1 Mineral", 1)]
    [InlineData("Short of 1,000 Minerals, 2 Skill Books", 1000, 2)]
    [InlineData("Short of 1 Mineral, 1 Skill Book, and 3 more", 1, 1, 0, 5, 5, 5)]
    public void What_is_lacking_reads_as_plain_English_and_fits_on_a_line(string text, params int[] missing)
    {
        Tables.LoadPackaged();
        var kinds = new[] { USER_RESOURCE_TYPE_12.Minerals, USER_RESOURCE_TYPE_12.SkillBooks, USER_RESOURCE_TYPE_12.DNAs };

        Assert.Equal(text, new Price([.. missing.Select((amount, line) => new Cost(kinds[Math.Min(line, 2)], 0, amount, 0))]).Shortfall);
    }

    [Theory]
    [InlineData(12.5f, 12.4f, "")]
    [InlineData(13.5f, 13.4f, "(<color=bad>▼ 1</color>)")]
    [InlineData(10, 1210.2f, "(<color=good>▲ 1,200</color>)")]
    public void Totals_are_compared_as_whole_numbers_with_halves_to_even(float before, float after, string text) =>
        Assert.Equal(text, StatChange.IfAnyRounded(before, after));

    [Fact]
    public void A_rate_on_gear_reads_as_percent_and_an_amount_as_it_is()
    {
        Tables.LoadPackaged();

        Assert.Equal(("1234", "0.52%"), (StatLines.Value("atk_power_int", 1234), StatLines.Value("critical_range_mul", 52)));
        Assert.Equal("<color=good>(+1,200)</color>", StatLines.Change("max_hp_int", 100, 1300));
        Assert.Equal("<color=good>(+0.05%)</color>", StatLines.Change("critical_range_mul", 100, 105));
    }

    [Fact]
    public void A_ring_wraps_at_both_ends_and_starts_at_its_first_for_a_stranger()
    {
        var ring = new ActorRing([4, 5, 6], start: 99);

        Assert.Equal([6, 4, 5], new[] { ring.Step(-1), ring.Step(1), ring.Step(1) });
        Assert.Equal(0, new ActorRing([], 1).Step(1));
    }
}
