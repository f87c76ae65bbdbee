using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using static Game.Tests.Classic.OldLabVisit;
using static Game.Tests.Lab.LabVisit;

namespace Game.Tests.Classic;

public sealed class OldLabTests
{
    private const string HeroPage = "tgl_Menu@HEROES btn_Cell";
    private const string PersonaPage = "tgl_Menu@PERSONAS btn_Cell";

    [Theory]
    [InlineData($"{HeroPage} tgl_Menu@LEVEL_UP btn_LevelUp")]
    [InlineData($"{HeroPage} tgl_Menu@EQUIP tgl_Slot@WEAPON btn_Gear#2 btn_Equip")]
    [InlineData($"{HeroPage} btn_Next tgl_Menu@EQUIP btn_AutoEquipGear")]
    [InlineData($"{PersonaPage} tgl_Menu@LEVEL_UP btn_LevelUp")]
    [InlineData($"{PersonaPage} tgl_Menu@SKILL btn_LevelUp_Skill")]
    [InlineData($"{PersonaPage} tgl_Menu@EQUIP btn_GradeUp btn_Shade")]
    [InlineData("btn_Pair snap_Personas/btn_Cell#2 btn_Link btn_Confirm")]
    [InlineData("tgl_Menu@GEARS_ALL tgl_Order btn_LevelUp_Gear")]
    [InlineData("tgl_Menu@GEARS_ALL btn_Unlcok")]
    [InlineData("tgl_Menu@GEARS_ALL btn_OpenDecomposition btn_AutoSelect btn_Decomposition btn_Confirm")]
    public void A_refused_command_gets_a_word_and_shows_no_success(string taps)
    {
        using var visit = new OldLabVisit();
        var (before, records) = (Server.ModelText.Of(visit.User), visit.Game.Server.Records);

        // The server has lost everything, and the client does not know.
        records.userPersonaRepository.Clear();
        records.userPersonaSkillRepository.Clear();
        records.userPersonaGearRepository.Clear();
        records.userHeroGearRepository.Clear();
        records.userMaterialItemRepository.Clear();
        visit.Game.Server.Pay(MockChangedResource.Minerals(visit.User.Minerals.CurrentValue));
        visit.Game.Server.Database.Commit();

        visit.Tap(taps.Split(' '));

        Assert.Equal(before, Server.ModelText.Of(visit.User));
        Assert.True(Shows(Popup_ToastMessage.Key));
        Assert.DoesNotContain(["trs_LevelBanner", "txt_Green_01", "trs_Gain", "btn_Link_Off", "btn_Done", "txt_Message"], Shows);
        Assert.False(EventSystemManager.IsLock);
    }

    [Theory]
    [InlineData("btn_Sort", "tgg_SortWindow", "btn_Sort")]
    [InlineData("tgl_Filter", "trs_FilterWindow", "tgl_Filter")]
    [InlineData($"{HeroPage} tgl_Detail", "trs_StatWindow", "UI_LabHeroDetail")]
    [InlineData($"{PersonaPage} tgl_Menu@EQUIP btn_Shade", "trs_GearWindow", "UI_LabPersonaDetail")]
    [InlineData("btn_Pair btn_Detail", "trs_Details", "UI_LabSoulDiveDetail")]
    public void The_back_key_closes_a_window_before_the_page_that_it_lies_on(string taps, string window, string page)
    {
        using var visit = new OldLabVisit();

        visit.Tap(taps.Split(' '));
        Assert.True(Shows(window));
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Run(1);

        Assert.Equal((false, true), (Shows(window), Shows(page)));

        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Run(1);
        Assert.False(Shows(page));
    }

    [Theory]
    [InlineData("Wick3", 0, true)]
    [InlineData("Wick3", 1, false)]
    [InlineData("FifteenLettersX", 0, true)]
    [InlineData("SixteenLettersXY", 0, false)]
    [InlineData("", 0, false)]
    [InlineData("Old Wick", 0, false)]
    [InlineData("Wické", 0, false)]
    [InlineData(null, 0, false)]
    public void A_hero_takes_only_a_new_plain_name_that_can_be_paid_for(string? name, int lacking, bool isTaken)
    {
        using var visit = new OldLabVisit(() => OfflineSession.Cheat(server => server.Pay(
            MockChangedResource.Minerals(
                CUserInfo.Instance.Minerals.CurrentValue - Tables.ConfigTable12.Data.change_heroname_fee + lacking))));

        visit.Tap([.. HeroPage.Split(' '), "btn_Rename"]);
        Open<InputField>().Text = name ?? Open<InputField>().Text;
        visit.Tap("btn_Change");

        Assert.Equal(isTaken, Shows("btn_Confirm"));

        if (!isTaken)
            return;

        visit.Tap("btn_Confirm");
        Assert.Equal((name, 0), (Text("trs_Facts/txt_Name"), visit.User.Minerals.CurrentValue));
        Assert.False(CPopupModel.Current.IsExistOpenPopup);
    }

    [Fact]
    public void The_arrows_follow_the_filtered_list_in_a_circle_and_each_step_closes_the_windows()
    {
        using var visit = new OldLabVisit();
        var listed = new ListOrder(SortType.LEVEL, OrderType.ASC).Heroes(ELEMENT_TYPE_12.FIRE, HERO_WEAPON_TYPE_12.ALL).Indexes().ToList();

        visit.Tap(
            "tgl_Menu@HEROES", "tgl_Order", "tgl_Filter", "tgl_Element@FIRE", "btn_FilterBg", "btn_Cell", "tgl_Menu@EQUIP", "btn_Prev");
        var page = Open<CLabHeroDetailPanelPresenter>();
        Assert.Equal((listed[^1], LabDetailMenuType.INFO), (page.Actor.Idx, page.View.DetailMenu));

        visit.Tap("btn_Next", "tgl_Menu@EQUIP", "tgl_Slot@ARMOR", "btn_Gear", "tgl_Detail");
        Assert.Equal((listed[0], true, false), (page.Actor.Idx, Shows("trs_StatWindow"), Shows("trs_GearDetail")));

        // The slot was let go with its window, so it opens again.
        visit.Tap("tgl_Slot@ARMOR");
        Assert.Equal((false, true, false), (Shows("trs_StatWindow"), Shows("trs_GearList"), Shows("trs_GearDetail")));

        visit.Tap("btn_Back", "tgl_Menu@PERSONAS");
        Assert.Equal(visit.User.UserPersonas.Count, Sight.All("trs_List@PERSONAS/btn_Cell").Count);
    }

    [Fact]
    public void A_level_gives_what_the_page_promised()
    {
        using var visit = new OldLabVisit();

        visit.Tap([.. HeroPage.Split(' '), "tgl_Menu@LEVEL_UP"]);
        var hero = Open<CLabHeroDetailPanelPresenter>().Actor;
        var (level, promised) = (hero.Level, Text("grp_Next@ATK/txt_Number"));

        visit.Tap("btn_LevelUp");
        Assert.Equal((level + 1, promised), (hero.Level, Text("grp_Basic@ATK/txt_Number")));

        visit.Tap("tgl_Menu@EQUIP", "tgl_Slot@WEAPON", "btn_Gear", "btn_LevelUp_Gear");
        Assert.NotEqual(promised, Text("grp_Basic@ATK/txt_Number"));
    }

    [Fact]
    public void A_rank_is_refused_in_words_or_bought_like_a_level()
    {
        using var visit = new OldLabVisit();

        visit.Tap([.. HeroPage.Split(' '), "tgl_Menu@LEVEL_UP"]);
        var page = Open<CLabHeroDetailPanelPresenter>();
        var level = page.Actor.Level;
        (page.View.RankUp, page.View.DisabledRankup) = (true, true);

        visit.Tap("btn_Rankup_Off");
        Assert.Equal((Words.Of("SYSMSG_HERO_DONT_RANKUP"), level), (Text("txt_Message"), page.Actor.Level));

        page.View.DisabledRankup = false;
        visit.Pilot.Run(1);
        visit.Tap("btn_Rankup");
        Assert.Equal((level + 1, true, false), (page.Actor.Level, Shows("btn_LevelUp"), Shows("btn_Rankup")));
    }

    [Fact]
    public void The_top_bar_names_the_page_in_front_and_after_it_the_list()
    {
        using var visit = new OldLabVisit();

        LabScreens.OpenPage(LabActor.Of(visit.User.UserHeroes[0]), LAB_CATEGORY.LEVEL);
        visit.Pilot.Run(0.5f);
        visit.Tap("btn_LevelUp");
        Assert.Equal("HEROES", Text("UI_LabHud/txt_Title"));

        visit.Tap("btn_Back");
        Assert.Equal("Soul Dive", Text("UI_LabHud/txt_Title"));
    }

    [Fact]
    public void The_comparison_foretells_a_link_and_closing_it_makes_the_browsed_persona_the_candidate()
    {
        using var visit = new OldLabVisit();

        visit.Tap("btn_Pair", "btn_Detail", "btn_POP_Next");
        var (name, totals) = (Text("trs_PersonaWindow/txt_Name"), Text("trs_Totals/txt_Number"));
        Assert.True(Shows("trs_Totals/txt_Change"));

        visit.Tap("btn_CloseDetail");
        Assert.Equal(name, Text("trs_PersonaPlate/txt_Name"));

        visit.Tap("btn_Link", "btn_Confirm", "btn_Detail");
        Assert.Equal((name, totals), (LabActor.Of(visit.User.UserHeroes[0]).Partner!.Name, Text("trs_Totals/txt_Number")));
        Assert.False(Shows("trs_Totals/txt_Change"));
    }

    [Fact]
    public void A_persona_of_another_element_stays_on_show_and_a_hero_without_candidates_is_told_so()
    {
        using var visit = new OldLabVisit();
        var hero = visit.User.UserHeroes[0];
        var stranger = visit.User.UserPersonas.Last(persona => persona.Element != hero.Element);
        var lonely = visit.User.UserHeroes.First(hero => visit.User.UserPersonas.All(persona => persona.Element != hero.Element));

        visit.Game.Send(
            new CApplyMountPersonaProtocolParameter { hero_idx = hero.HeroIdx, persona_idx = stranger.PersonaIdx, is_mount = true });
        visit.Tap("btn_Pair");
        Assert.Equal((stranger.ActorData!.name, true), (Text("trs_PersonaPlate/txt_Name"), Shows("btn_Link_Off")));

        visit.Tap("btn_Back", "tgl_Filter", $"tgl_Element@{lonely.Element}", "btn_FilterBg", "btn_Pair");
        Assert.Equal((true, false), (Shows("txt_Message"), Shows("trs_PersonaPlate")));
    }

    [Fact]
    public void Random_taps_log_no_error_and_leave_the_player_as_the_server_knows_them()
    {
        using var monkey = OldLabMonkey.Make(seed: 1);

        Assert.True(OldLabMonkey.Play(monkey, moves: 300) > 0);
    }

    [Theory]
    [InlineData(OrderType.ASC)]
    [InlineData(OrderType.DESC)]
    public void Ties_keep_their_order_in_both_directions(OrderType direction)
    {
        using var visit = new OldLabVisit(() => OfflineSession.Cheat(server =>
        {
            server.Heroes.ForAll(hero => hero.level = 1);
            server.ApplyMountUserPersona(server.Personas.Last(), server.Heroes.Last());
        }));

        var (byLevel, wearer) = (new ListOrder(SortType.LEVEL, direction), visit.User.UserHeroes[0].HeroIdx);
        var heroes = byLevel.Heroes(ELEMENT_TYPE_12.ALL, HERO_WEAPON_TYPE_12.ALL);
        var gears = byLevel.Gears(ITEM_MOUNT_CATEGORY_TYPE.NONE);
        var fresh = gears.FindAll(gear => gear.Level == 1);

        Assert.Equal(heroes.OrderBy(hero => (!hero.HasPersona, hero.HeroIdx)), heroes);
        Assert.Equal(fresh.OrderBy(gear => (-(int)gear.HeroItemData!.grade, gear.HgearIdx)), fresh);
        Assert.Equal(direction == OrderType.ASC, gears[0].Level == 1);

        var spare = fresh.First(gear => gear is { Category: ITEM_MOUNT_CATEGORY_TYPE.WEAPON, HeroIdx: CUserInfo.NoHero });
        visit.Game.Send(
            new CApplyMountHeroGearProtocolParameter { hero_idx = heroes[^1].HeroIdx, hgears_idx = [spare.HgearIdx], is_mount = true });
        var weapons = byLevel.GearsFor(wearer, ITEM_MOUNT_CATEGORY_TYPE.WEAPON);

        Assert.Equal((wearer, spare), (weapons[0].HeroIdx, weapons[^1]));
    }
}
