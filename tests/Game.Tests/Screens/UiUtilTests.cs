using Engine.Tests;
using Kav.Assets.Data;

namespace Game.Tests.Screens;

public sealed class UiUtilTests : EngineTest
{
    [Theory]
    [InlineData("#F00", "#FF0000FF")]
    [InlineData("#F008", "#FF000088")]
    [InlineData("#FF7800", "#FF7800FF")]
    [InlineData("red", "#FF0000FF")]
    [InlineData("Green", "#008000FF")]
    public void Colours_are_read_as_html_writes_them(string text, string expected) =>
        Assert.Equal(Color.Parse(expected), UiUtil.HexToColor(text));

    [Fact]
    public void Every_hero_reward_weapon_and_gear_has_a_picture_of_its_own()
    {
        Tables.LoadPackaged();
        var gears = Tables.ItemData2Table.Values.Where(item => item.item_type == (int)ITEM_PROPERTY_TYPE.GEARS);

        Assert.Distinct(Tables.HeroBasicTable.Keys.Select(id => RewardUtil.GetRewardThumbnail((int)USER_RESOURCE_TYPE_12.Hero, id)!.Name));
        Assert.Distinct(Enum.GetValues<HERO_WEAPON_TYPE_12>().Where(kind => kind > 0)
            .Select(kind => UiUtil.LoadHeroWeaponThumbnail(kind)!.Name));

        Assert.All(gears, gear =>
        {
            CAssetDataContainer.Instance.TryGetHeroGearAssetData(gear.id, out var data);
            Assert.Equal(UiUtil.LoadItemThumbnail(gear.icon), data.ThumbTexture);
        });
    }
}
