using Engine.Audio;
using Engine.Hosting;
using Kav;
using Kav.DevTools.Samples;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.LootBoxes;
using Kav.Features.Lab.Wizard;
using Kav.Features.Lobby;
using Kav.Ui.Hud;
using static Game.Tests.Cargo.HoldVisit;

namespace Game.Tests.Cargo;

public sealed class CargoTests
{
    [Fact]
    public void Every_price_and_yield_on_the_screen_is_what_the_server_books()
    {
        using var log = new LogRecorder();
        using var player = new HoldPlayer(seed: 1);

        player.Play(moves: 10);

        Assert.Equal(5, player.Done.Count);
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void The_gains_of_a_level_stay_on_the_card()
    {
        using var visit = new HoldVisit();
        var gear = visit.User.UserHeroGears.First(gear => gear.Level == 1);

        visit.TapEntry(entry => entry.hGearVO == gear);
        visit.Tap("btn_LevelUp_Gear");
        visit.Pilot.Run(1);

        Assert.Equal((2, gear), (gear.Level, visit.Cargo.m_CurrentVO));
        Assert.True(Shows("txt_Green_01") && Shows("txt_Base_Cp"));

        visit.TapEntry(entry => entry.hGearVO != gear);
        Assert.False(Shows("txt_Green_01") || Shows("txt_Base_Cp"));

        visit.TapEntry(entry => entry.hGearVO == visit.Cargo.m_CurrentVO, "btn_Unlcok");
        Assert.True(visit.Cargo.m_CurrentVO!.Locked && !Shows("txt_Base_Cp"));
    }

    [Theory]
    [InlineData("tgl_Gears", "btn_Unlcok")]
    [InlineData("tgl_Decomposition", "btn_Unlcok")]
    [InlineData("tgl_Gears", null)]
    public void A_long_list_keeps_its_place_when_one_gear_is_locked_or_levelled(string tab, string? button)
    {
        using var visit = new HoldVisit(gears: 300);
        var gear = visit.User.UserHeroGears.Where(gear => gear is { Level: 1, Locked: false, HeroIdx: CUserInfo.NoHero }).ElementAt(100);

        visit.Tap(tab);
        visit.TapEntry(entry => entry.hGearVO == gear, button);

        if (button is null)
            visit.Tap("btn_LevelUp_Gear");

        Assert.True(gear.Locked || gear.Level == 2);
        Assert.Contains(visit.Grid.Cells, cell => visit.Storage.CurrentModels[cell.Index].hGearVO == gear);
    }

    [Theory]
    [InlineData("level")]
    [InlineData("lock")]
    [InlineData("break")]
    [InlineData("box")]
    [InlineData("choice")]
    [InlineData("wizard")]
    public void A_refused_command_changes_nothing_and_shows_no_success(string command)
    {
        using var visit = new HoldVisit();
        var gear = visit.User.UserHeroGears.First(gear => gear is { Level: 1, Locked: false, HeroIdx: CUserInfo.NoHero });
        var box = SampleHold.BoxOf(command == "box" ? LOOTBOX_TYPE.RANDOM : LOOTBOX_TYPE.SELECT);
        var before = Server.ModelText.Of(visit.User);

        // The server has lost everything, and the client does not know.
        visit.Game.Server.Records.userHeroGearRepository.Clear();
        visit.Game.Server.Records.userMaterialItemRepository.Clear();
        visit.Game.Server.Pay(MockChangedResource.Minerals(visit.User.Minerals.CurrentValue));
        visit.Game.Server.Database.Commit();

        switch (command)
        {
            case "level":
                visit.TapEntry(entry => entry.hGearVO == gear);
                visit.Tap("btn_LevelUp_Gear");
                break;

            case "lock":
                visit.TapEntry(entry => entry.hGearVO == gear, "btn_Unlcok");
                var cell = visit.Storage.Object.AllInChildren<GridItem_HeroGearCell>().First(cell => cell.HeroGearVO == gear);
                Assert.True(cell.Object.FindByName("btn_Unlcok")!.ActiveSelf);
                break;

            case "break":
                visit.Tap("tgl_Decomposition", "btn_AutoSelect", "btn_Decomposition", "btn_Comp");
                Assert.NotEmpty(visit.Cargo.TargetGears);
                break;

            case "wizard":
                visit.EnterWizard(Piece_EasyUp_Hero.Open, [0]);
                visit.Tap("btn_Plus", "btn_Comp#2");
                break;

            default:
                visit.Tap("tgl_Mic");
                visit.TapEntry(entry => entry.itemVO?.ItemId == box);
                visit.Tap(command == "box" ? ["btn_Open", "btn_OpenBox"] : ["btn_Open", "btn_Item", "btn_OpenBox", "btn_Get"]);
                break;
        }

        visit.Pilot.Run(0.4f);

        Assert.Equal(before, Server.ModelText.Of(visit.User));
        Assert.True(Shows(Popup_ToastMessage.Key));
        Assert.DoesNotContain(["txt_Green_01", "txt_Green_ATK", "btn_Done", "txt_AddValue"], Shows);
        Assert.False(EventSystemManager.IsLock);
    }

    [Fact]
    public void Whoever_leaves_the_wizard_by_the_back_key_hears_of_the_better_scanner_too()
    {
        using var visit = new HoldVisit();
        visit.EnterWizard(Piece_EasyUp_Persona.Open, [0, 1, 2]);
        visit.Tap("btn_Max", "btn_Comp#2");
        visit.Pilot.Run(1.8f);

        visit.Pilot.Strike(Key.Escape);
        visit.Settle();
        Assert.True(Shows("\"Better winnings\""));
    }

    [Fact]
    public void The_buttons_that_could_not_change_how_many_boxes_are_opened_are_grey()
    {
        using var visit = new HoldVisit();
        visit.Tap("tgl_Mic");
        visit.TapEntry(entry => entry.itemVO?.ItemId == SampleHold.BoxOf(LOOTBOX_TYPE.SELECT));

        visit.Tap("btn_Open");
        visit.Pilot.Run(0.4f);
        visit.Tap("btn_Decrease");
        Assert.True(Shows("\"Choose a reward first.\""));

        visit.Tap("btn_Item");
        Assert.Equal((false, true, true), Usable());

        visit.Tap("btn_Increase");
        Assert.Equal((true, true, true), Usable());

        visit.Tap("btn_Max");
        Assert.Equal((true, false, false), Usable());

        static (bool, bool, bool) Usable() => (IsUsable("btn_Decrease"), IsUsable("btn_Increase"), IsUsable("btn_Max"));
        static bool IsUsable(string name) => Sight.Find(name)!.Get<Button>()!.IsUsable;
    }

    [Theory]
    [InlineData(false, "GridItem_CargoStorageCell", "ui.tap")]
    [InlineData(false, "trs_GearStats/GridItem_HeroGearCell", null)]
    [InlineData(false, "trs_GearStats/btn_Unlcok", "ui.tap")]
    [InlineData(true, "trs_MiscInfo/GridItem_ItemCell", null)]
    [InlineData(true, "sv_Rewards/btn_Item", null, LOOTBOX_TYPE.RANDOM)]
    [InlineData(true, "sv_Rewards/btn_Item", "ui.tap", LOOTBOX_TYPE.SELECT)]
    public void Only_what_can_be_pressed_sounds(bool areStores, string pressed, string? sound, LOOTBOX_TYPE opened = LOOTBOX_TYPE.NONE)
    {
        using var visit = new HoldVisit();

        if (areStores)
            visit.Tap("tgl_Mic");

        if (opened != LOOTBOX_TYPE.NONE)
        {
            visit.TapEntry(entry => entry.itemVO?.ItemId == SampleHold.BoxOf(opened));
            visit.Tap("btn_Open");
        }

        visit.Pilot.Run(1);
        Assert.DoesNotContain("ui.tap", Sounds());
        visit.Pilot.TapAt(Sight.VisiblePart(Sight.Find(pressed)!).Centre);
        Assert.Equal(sound, Sounds().Find(name => name == "ui.tap"));

        static List<string> Sounds() => [.. AudioSystem.Current.Playing.Where(source => source.IsPlaying).Select(source => source.Clip!.Name)];
    }

    [Theory]
    [InlineData(10, 10, "20")]
    [InlineData(90, 1, "1,800")]
    public void More_than_ten_rewards_are_shown_as_the_sum_of_each_kind(int boxes, int tiles, string amount)
    {
        using var visit = new HoldVisit();
        var reward = new CConsumerPacket { consumer_type = (int)USER_RESOURCE_TYPE_12.DNAs, consumer_qty = 20 };

        CItemLootBoxPopupResultPresenter.Open([.. Enumerable.Repeat(reward, boxes)]);
        visit.Pilot.Run(1);

        var cells = CPopupModel.Current.GetOpenPopup(CConstants.PopupTag.ItemLootBoxResult)!.AllInChildren<GridItem_ItemLootBoxResourceCell>();
        Assert.Equal(Enumerable.Repeat(amount, tiles), cells.Select(cell => cell.Object.InChildren<Label>()!.PlainText));
    }

    [Fact]
    public void What_a_break_down_leaves_is_credited_even_if_the_cargo_goes_during_the_flight()
    {
        using var visit = new HoldVisit();

        visit.Tap("tgl_Decomposition", "btn_AutoSelect", "btn_Decomposition");
        visit.Pilot.Tap("btn_Comp");
        visit.Pilot.Run(1);
        visit.Cargo.Object.Destroy();
        visit.Settle();

        var known = Server.ModelText.Of(visit.User);
        visit.Game.Send(new CGetUserInfoProtocolParameter());
        Assert.Equal(Server.ModelText.Of(visit.User), known);
    }

    [Fact]
    public void The_wearer_leads_to_the_lab_and_back_to_the_same_gear_and_sort()
    {
        using var visit = new HoldVisit();
        var gear = visit.User.UserHeroGears.First(gear => gear.HeroIdx != CUserInfo.NoHero);

        visit.Tap("btn_Sort", "tgl_Filter_MostRecent");
        visit.TapEntry(entry => entry.hGearVO == gear);
        visit.Tap("btn_EquipMark", "btn_Turn", "btn_Close");
        Assert.False(visit.Cargo.IsShown);

        visit.Tap("btn_Back");
        Assert.Equal((true, gear, SortType.MostRecent), (visit.Cargo.IsShown, visit.Cargo.m_CurrentVO, visit.Storage.ItemSort));

        visit.Pilot.Run(UiManager.Instance.fadeDuration);
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Run(1);
        Assert.Null(UiManager.Instance.GetPanel<Panel_Cargo>());
        Assert.True(UiManager.Instance.GetPanel<Panel_LobbyNew>()!.IsShown);
    }

    [Fact]
    public void The_lobby_card_opens_the_cargo_once_the_fabricator_has_been_seen()
    {
        using var visit = new Lobby.LobbyVisit();

        visit.Game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.FABRICATOR });
        visit.Enter();
        visit.Cards.FocusCell(visit.Lobby.GetCellIdxByContentType(ContentType.Cargo), 0);
        visit.Pilot.Run(4);
        visit.Tap(ContentType.Cargo);
        visit.Pilot.Run(1);

        Assert.True(Shows("tgl_Decomposition") && !visit.Lobby.IsShown);
    }

    [Fact]
    public void A_full_hold_scrolls_without_garbage()
    {
        using var visit = new HoldVisit(gears: 500);
        var grid = visit.Grid;

        Assert.Equal(0, Garbage.Of(() =>
        {
            for (var step = 0; step < 100; step++)
            {
                grid.Offset = grid.Range * step / 100;
                visit.Game.Loop.Tick(Engine.Hosting.Pilot.FrameSeconds);
            }
        }));
    }
}
