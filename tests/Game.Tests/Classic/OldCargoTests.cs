using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Classic.Cargo;
using Kav.Features.Classic.Lab;
using static Game.Tests.Classic.OldLabVisit;
using static Game.Tests.Lab.LabVisit;

namespace Game.Tests.Classic;

public sealed class OldCargoTests
{
    [Fact]
    public void A_full_hold_is_listed_over_several_frames_and_a_new_list_ends_the_one_before()
    {
        using var visit = new OldLabVisit(() => SampleHold.Stock(Tables.ConfigTable12.Data.cargo_max_capacity));
        var list = OldLabVisit.Open<CLabMainPresenter>();
        var grid = list.View.CargoUI.View.Grid;

        list.OnLoadList(LabListType.GEARS_ALL);
        Assert.InRange(grid.Cells.Count, 1, grid.Gears.Count / 2);
        visit.Tap("tgl_Order");
        list.View.CargoUI.UpdateGearDetailInfo(grid.Gears[^1]);
        visit.Pilot.Run(2);

        var cells = grid.Object.AllInChildren<CHeroGearCellPresenter>().ToList();

        Assert.Equal(grid.Order.Gears(ITEM_MOUNT_CATEGORY_TYPE.NONE), cells.Select(cell => cell.HeroGearVO));
        Assert.Same(cells[^1], Assert.Single(cells, cell => cell.IsOnlySelected));

        CCargoPopupPresenter.Open();
        visit.Pilot.Run(2);

        var page = OldLabVisit.Open<CCargoPopupPresenter>().Object.AllInChildren<ICargoCell>().ToList();

        Assert.Equal(CCargoPopupPresenter.GetListItems(CargoListType.ALL).Length, page.Count);
        Assert.Equal(page.Order(Comparer<ICargoCell>.Create(CCargoPopupPresenter.Compare)), page);
    }

    [Fact]
    public void Worn_gear_is_broken_down_only_by_hand_and_locked_gear_never_and_the_yield_is_what_was_shown()
    {
        using var visit = new OldLabVisit();
        var (user, gears) = (visit.User, visit.User.UserHeroGears);
        var worn = gears.Where(gear => gear.HeroIdx != CUserInfo.NoHero && !gear.Locked).MaxBy(gear => gear.Level)!;
        var locked = gears.First(gear => gear.Locked);
        var disks = (int)Tables.ItemLevelUpTable.GetRequiredResourcesType(worn);

        visit.Tap("tgl_Menu@GEARS_ALL", "btn_OpenDecomposition", "btn_AutoSelect");
        var page = Open<CDecompositionPresenter>();
        Assert.DoesNotContain(gears, gear => page.GetIsSelectedItem(gear.HgearIdx) && (gear.Locked || gear.HeroIdx != CUserInfo.NoHero));

        visit.Tap(page.View.Grid, locked);
        visit.Tap(page.View.Grid, worn);
        visit.Tap("tgl_Category@RELIC", "btn_TakeBack");

        var promised = (
            gears.Count - Number("txt_TargetCount"),
            user.Minerals.CurrentValue + Number("txt_RewardMinerals"),
            user.GetUserMaterialItem(disks)!.Quantity + Number("txt_RewardCount"));

        visit.Tap("btn_Decomposition", "btn_Confirm", "btn_Done");
        Assert.Equal(promised, (gears.Count, user.Minerals.CurrentValue, user.GetUserMaterialItem(disks)!.Quantity));
        Assert.Equal((false, true, 0), (gears.Contains(worn), gears.Contains(locked), Number("txt_TargetCount")));

        // The cargo below must not go on offering what is gone.
        visit.Tap("btn_Back");
        var card = Open<CCargoListPresenter>().View;
        Assert.Equal(("Cargo", gears.Count), (Text("txt_Title"), card.Grid.Cells.Count));
        Assert.Contains(card.GearDetail.m_CurrentVO, gears);

        var known = Server.ModelText.Of(user);
        OfflineSession.Cheat(_ => { });
        Assert.Equal(known, Server.ModelText.Of(user));
    }

    [Fact]
    public void A_levelled_gear_stays_on_the_card_with_its_gains_although_the_stores_tab_last_showed_its_material()
    {
        using var visit = new OldLabVisit();
        var gear = visit.User.UserHeroGears.First(gear => gear.Level == 1);

        visit.Tap("tgl_Menu@GEARS_ALL", "tgl_Cargo@MISC");
        var cargo = Open<CCargoListPresenter>();
        cargo.UpdateItemDetailInfo(visit.User.GetUserMaterialItem((int)Tables.ItemLevelUpTable.GetRequiredResourcesType(gear)));

        visit.Tap("tgl_Cargo@GEARS");
        visit.Tap(cargo.View.Grid, gear);
        visit.Tap("btn_LevelUp_Gear");
        Assert.Equal((2, true), (Number("txt_GearLevel"), Shows("txt_Green_01")));
        Assert.Equal(gear, Assert.Single(cargo.View.Grid.Cells, cell => cell.IsOnlySelected).HeroGearVO);

        visit.Tap(cargo.View.Grid, gear);
        Assert.False(Shows("txt_Green_01"));
    }

    [Fact]
    public void The_popup_orders_resources_before_gear_and_fills_a_short_page_with_placeholders()
    {
        using var visit = new OldLabVisit();

        CCargoPopupPresenter.Open();
        visit.Pilot.Run(0.5f);
        visit.Tap("tgl_Tab@MISC");
        var view = Open<CCargoPopupView>();
        Assert.Equal(view.m_DefaultPagePerCount, view.Object.AllInChildren<ICargoEmptyCellView>().Count);

        visit.Tap("tgl_Tab@GEARS", "tgl_Tab@ALL");
        var cells = view.Object.AllInChildren<ICargoCell>();
        var gears = cells.SkipWhile(cell => cell is CCargoResourceCellPresenter).Cast<CHeroGearCellPresenter>().ToList();

        Assert.Empty(view.Object.AllInChildren<ICargoEmptyCellView>());
        Assert.InRange(cells.Count - gears.Count, 1, CCargoResourceCellPresenter.Listed.Length);
        Assert.Equal(visit.User.UserHeroGears.Count, gears.Count);
        Assert.Equal(gears.OrderByDescending(cell => (cell.HeroGearVO.HeroItemData!.grade, cell.HeroGearVO.Level)), gears);
    }

    [Fact]
    public void The_gear_popup_takes_worn_gear_off()
    {
        using var visit = new OldLabVisit();
        var gear = visit.User.UserHeroGears.First(gear => gear.HeroIdx != CUserInfo.NoHero);

        CHeroGearInfoPopupPresenter.Open(
            new() { HeroGearVO = gear, HeroIdx = gear.HeroIdx, ButtonMask = HeroGearInfoPopupButtonMask.Remove },
            CConstants.PopupOptions.Single);

        visit.Pilot.Run(0.5f);
        visit.Tap("btn_Action@Remove");
        Assert.Equal((CUserInfo.NoHero, false), (gear.HeroIdx, CPopupModel.Current.IsExistOpenPopup));
    }
}
