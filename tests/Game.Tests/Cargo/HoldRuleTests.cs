using Kav;
using Kav.Features.Lab.Rules;

namespace Game.Tests.Cargo;

public sealed class HoldRuleTests
{
    public HoldRuleTests() => Tables.LoadPackaged();

    [Theory]
    [InlineData(SortType.GRADE, OrderType.DESC, 0, "2 4 1 3")]
    [InlineData(SortType.GRADE, OrderType.ASC, 0, "3 1 4 2")]
    [InlineData(SortType.LEVEL, OrderType.DESC, 0, "4 1 2 3")]
    [InlineData(SortType.MostRecent, OrderType.DESC, 0, "4 3 2 1")]
    [InlineData(SortType.MostRecent, OrderType.DESC, 7, "3 1 4 2")]
    [InlineData((SortType)9, OrderType.ASC, 0, "2 1 3 4")]
    public void Gear_is_ordered_by_all_its_keys_in_one_direction(SortType sort, OrderType order, long hero, string expected)
    {
        CUserHeroGearVO[] gears =
        [
            Gear(1, ITEM_GRADE_TYPE.COMMON, level: 5, wearer: 7),
            Gear(2, ITEM_GRADE_TYPE.EPIC),
            Gear(3, ITEM_GRADE_TYPE.COMMON, wearer: 7),
            Gear(4, ITEM_GRADE_TYPE.COMMON, level: 5),
        ];

        var listed = GearOrder.WornFirst(GearOrder.Sort(GearOrder.Filter(gears, ITEM_MOUNT_CATEGORY_TYPE.NONE), sort, order), hero);

        Assert.Equal(expected, string.Join(' ', listed.Select(gear => gear.HgearIdx)));
    }

    [Fact]
    public void The_automatic_choice_takes_only_cheap_free_gear_once_and_stops_when_full()
    {
        var (heap, locked) = (new BreakdownHeap(capacity: 3), Gear(1, ITEM_GRADE_TYPE.COMMON));
        locked.Locked = true;

        CUserHeroGearVO[] gears =
        [
            locked, Gear(2, ITEM_GRADE_TYPE.COMMON, wearer: 7), Gear(3, ITEM_GRADE_TYPE.RARE), Gear(4, ITEM_GRADE_TYPE.COMMON, level: 2),
            .. Enumerable.Range(5, 4).Select(index => Gear(index, ITEM_GRADE_TYPE.UNCOMMON)),
        ];

        heap.Add(gears[5]);

        Assert.Equal((2, 0), (heap.AddSpares(gears), heap.AddSpares(gears)));
        Assert.Equal([6, 5, 7], heap.Gears.Select(gear => gear.HgearIdx));
    }

    [Theory]
    [InlineData(10, 13, 13, EASYUP_STATUS.LEVEL_LIMIT)]
    [InlineData(10, 10, 10, EASYUP_STATUS.RESOURCE_LACK)]
    [InlineData(15, 19, 19, EASYUP_STATUS.LEVEL_LIMIT)]
    [InlineData(15, 99, 20, EASYUP_STATUS.LEVEL_LIMIT)]
    public void A_target_stops_at_the_last_level_that_can_be_paid(int floor, int lastPayable, int reached, EASYUP_STATUS then)
    {
        var target = new LevelTarget(floor, cap: 20, level => level <= lastPayable);

        target.Raise(10);

        Assert.Equal((then, reached), (target.Raise(1), target.Level));
        Assert.Equal((reached > floor, floor, false), (target.Lower(50), target.Level, target.Lower(1)));
    }

    [Theory]
    [InlineData(150, 0, 99, DISABLED_STATUS_TYPE.NONE)]
    [InlineData(2, 1, 2, DISABLED_STATUS_TYPE.NONE)]
    [InlineData(150, int.MaxValue / 50, 99, DISABLED_STATUS_TYPE.RESOURCES)]
    public void A_chosen_box_opens_if_it_is_free_or_can_be_paid(long owned, int price, int most, DISABLED_STATUS_TYPE status)
    {
        using var game = new HeadlessGame();
        var key = price == 0 ? null : new CConsumerPacket { consumer_type = (int)USER_RESOURCE_TYPE_12.Minerals, consumer_qty = price };
        var order = new LootBoxOrder(new() { lootbox_type = (int)LOOTBOX_TYPE.SELECT, consumer = key }, owned) { Count = 1000 };

        Assert.Equal(DISABLED_STATUS_TYPE.SELECT, order.StatusFor(game.User));
        order.Choice = new();
        Assert.Equal((most, status), (order.Count, order.StatusFor(game.User)));
    }

    private static CUserHeroGearVO Gear(long index, ITEM_GRADE_TYPE grade, int level = 1, long wearer = CUserInfo.NoHero) => new()
    {
        HgearIdx = index,
        HeroIdx = wearer,
        Level = level,
        HgearId = Tables.ItemData2Table.Values.First(item => item.recycling == 1 && item.grade == grade && item.level == level).id,
    };
}
