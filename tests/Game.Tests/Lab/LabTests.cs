using Engine.Hosting;
using Kav;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Battles;
using Kav.DevTools.Samples;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using static Game.Tests.Lab.LabVisit;

namespace Game.Tests.Lab;

public sealed class LabTests
{
    private const int LastOfTheFirstSquad = 18100005;
    private const int NeedsGrowth = 18100006;

    [Fact]
    public void What_the_lab_shows_before_a_press_is_what_the_server_holds_after_it_and_what_fights()
    {
        using var player = new RandomGrower(seed: 3);

        player.Play(moves: 40);

        Assert.True(player is { Bought: > 0, Refused: > 0, Links: > 0 } && player.Fight() > 0);
    }

    [Fact]
    public void Who_has_reached_the_top_is_told_so_at_every_press()
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.Stock();
            OfflineSession.Cheat(server =>
            {
                server.Heroes.ForAll(hero => hero.level = Tables.ConfigTable12.Data.hero_max_level);
                server.Personas.ForAll(persona => persona.level = Tables.ConfigTable12.Data.persona_max_level);
                server.HeroGears.ForAll(gear => gear.locked = true);

                foreach (var shade in server.PersonaGears)
                {
                    var top = Tables.ItemData2Table.Values.Last(row => row.group_id == shade.group_id);
                    (shade.pgear_id, shade.grade) = (top.id, (int)top.grade);
                }
            });
        });

        Press("btn_MaxLevel", "That is as high as they can go.");

        visit.Show(ACTOR_TYPE.PERSONA, 1);
        Press("btn_MaxLevel", "That is as high as they can go.");

        visit.Show(ACTOR_TYPE.PERSONA, 1, LAB_CATEGORY.GEARS);
        Press("btn_MaxLevel", "This shade is at its top grade.");

        Panel_Cargo.Open();
        visit.Tap("tgl_Decomposition");
        Press("btn_AutoSelect", "No more spare gear here. What is rare or levelled is yours to choose.");

        void Press(string button, string answer)
        {
            visit.Ui.ClearAllToastMessages();
            visit.Tap(button);
            Assert.True(Shows($"\"{answer}\""), button);
        }
    }

    [Fact]
    public void A_squad_that_is_stuck_gets_on_by_levels_gear_and_a_fourth_pair()
    {
        int before;

        using (var stuck = new HeadlessGame())
        {
            OfflineSession.WinUpTo(LastOfTheFirstSquad);
            before = Wins(stuck.User.GetUserFormation(stuck.User.CurrentFormationIdx)!.HeroesIdx);
        }

        using var visit = new LabVisit(prepare: () =>
        {
            OfflineSession.WinUpTo(LastOfTheFirstSquad);
            LabPlayers.SkipGuides();
        });

        var recruit = visit.User.UserHeroes.First(hero => !hero.HasPersona);
        visit.Try(recruit.HeroIdx, SoulLink.Proposal(recruit.HeroIdx)!.PersonaIdx);
        visit.Tap("btn_SoulDive", "btn_Back");
        visit.Show(ACTOR_TYPE.HERO, 1, LAB_CATEGORY.GEARS);
        visit.Tap("btn_AutoEquipGear");

        // The weakest goes first, for as long as the stores last.
        do
            visit.Show(ACTOR_TYPE.HERO, visit.User.UserHeroes.MinBy(hero => hero.Level)!.HeroIdx);
        while (Shows("btn_LevelUp") && LevelUp());

        visit.Ui.Clear(isForceAll: true);
        var after = Wins([.. visit.User.UserHeroes.Where(hero => hero.HasPersona).Indexes()]);

        Assert.True(before <= 8 && after >= 11, $"{before} wins of 12 before, {after} after");

        bool LevelUp()
        {
            visit.Tap("btn_LevelUp");
            visit.Confirm();
            return true;
        }

        static int Wins(long[] squad) => Enumerable.Range(1, 12).Count(seed => new BareBattle(new()
        {
            StageId = NeedsGrowth,
            Seed = seed,
            heroesInfoArr = CBattleSceneConfig.GetSpawnHeroInfoByHeroIdxArr(squad),
        }).Finish().IsWon);
    }

    [Theory]
    [InlineData(ACTOR_TYPE.HERO, LAB_CATEGORY.LEVEL, "btn_LevelUp")]
    [InlineData(ACTOR_TYPE.HERO, LAB_CATEGORY.GEARS, "btn_AutoEquipGear")]
    [InlineData(ACTOR_TYPE.PERSONA, LAB_CATEGORY.LEVEL, "btn_LevelUp")]
    [InlineData(ACTOR_TYPE.PERSONA, LAB_CATEGORY.LEVEL, "btn_ZodiacChange")]
    [InlineData(ACTOR_TYPE.PERSONA, LAB_CATEGORY.GEARS, "btn_GradeUp")]
    [InlineData(ACTOR_TYPE.PERSONA, LAB_CATEGORY.SKILL, "btn_LevelUp")]
    [InlineData(ACTOR_TYPE.HERO, LAB_CATEGORY.SOULDIVE, "btn_SoulDive")]
    public void A_command_that_fails_shows_no_success_and_can_be_tried_again(ACTOR_TYPE kind, LAB_CATEGORY tab, string button)
    {
        using var visit = new LabVisit();
        visit.Show(kind, 1, tab);

        if (tab == LAB_CATEGORY.SOULDIVE)
            visit.Try(1, 2);

        var screen = tab == LAB_CATEGORY.SOULDIVE ? "panel_souldive" : "panel_lab_main";
        var before = Text(screen);
        var blocker = Directory.CreateDirectory(visit.Game.SavePath + ".tmp");

        visit.Tap(button);
        visit.Confirm();

        for (var frame = 0; frame < 20; frame++)
        {
            visit.Pilot.Run(0.1f);
            Assert.Equal(before, Text(screen));
            Assert.DoesNotContain(["fx_Rise", "fx_Learned", "sp_Gage", "btn_Bg_SafeArea", "piece_souldivesynergy"], Shows);
            Assert.DoesNotContain(Words.Of("SOULDIVE_COMPLETE_TEXT"), Text("popup_toastmessage"));
        }

        blocker.Delete();
        visit.Tap(button);
        visit.Confirm();
        Assert.NotEqual(before, Text(screen));
    }

    [Fact]
    public void Gains_show_against_the_last_level_and_never_follow_to_another_hero()
    {
        using var visit = new LabVisit();
        visit.Tap("btn_Next", "btn_LevelUp");
        var attack = Number("grp_Stat@ATK/txt_Number");

        visit.Tap("btn_LevelUp");
        Assert.Equal($"(▲ {Number("grp_Stat@ATK/txt_Number") - attack})", Text("grp_Stat@ATK/txt_Change"));
        Assert.StartsWith("2 /", Text("txt_ChCount"));
        Assert.Equal(visit.User.LeaderLevel, Number("txt_LeaderLv_2"));

        visit.Strike(Key.Left);
        Assert.StartsWith("1 /", Text("txt_ChCount"));
        Assert.DoesNotContain(["txt_Change", "trs_LevelBanner"], Shows);
    }

    [Fact]
    public void A_saved_adventure_is_asked_about_before_anything_is_paid()
    {
        using var visit = new LabVisit();
        visit.Pilot.Finish(CAdventureSaveManager.Instance.SendSaveProtocol());
        visit.Pilot.Finish(CAdventureSaveManager.Instance.SendLoadProtocol());
        var level = visit.Page.Actor!.Level;

        visit.Tap("btn_LevelUp");
        Assert.Contains(Words.Of("SAVE_SYSTEM_RESET"), Text("popup_messagebox"));
        visit.Tap("\"Give up\"");
        visit.Tap("\"Give up\"");
        Assert.Equal(level, visit.Page.Actor.Level);

        visit.Tap("btn_LevelUp");
        Assert.Equal(level + 1, visit.Page.Actor.Level);
    }

    [Theory]
    [InlineData("btn_LevelUp_Off")]
    [InlineData("btn_EasyUp")]
    [InlineData("tgl_Menu@GEARS btn_AutoEquipGear btn_AutoEquipGear")]
    [InlineData("tgl_Actor@PERSONA btn_LevelUp_Off")]
    [InlineData("tgl_Actor@PERSONA tgl_Menu@GEARS btn_GradeUp_Off")]
    [InlineData("tgl_Actor@PERSONA tgl_Menu@SKILL btn_LevelUp_Off")]
    [InlineData("btn_SoulDive btn_SoulDive_Off")]
    public void Nobody_is_asked_to_give_up_an_adventure_for_what_is_refused_anyway(string taps)
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.SkipGuides();
            OfflineSession.Cheat(server => server.Pay(MockChangedResource.Minerals(CUserInfo.Instance.Minerals.CurrentValue)));
        });

        visit.Tap(taps.Split(' ')[..^1]);
        visit.Pilot.Finish(CAdventureSaveManager.Instance.SendSaveProtocol());
        visit.Tap(taps.Split(' ')[^1]);

        Assert.DoesNotContain(Words.Of("SAVE_SYSTEM_RESET"), Text("popup_messagebox"));
        Assert.NotEqual("", Text("popup_toastmessage") + Text("popup_messagebox"));
    }

    [Fact]
    public void A_wizard_that_was_opened_without_means_asks_about_the_adventure_once_it_can_raise_somebody()
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.Stock();
            OfflineSession.Cheat(server => server.Pay(MockChangedResource.Minerals(server.User.minerals)));
        });

        var level = visit.Page.Actor!.Level;
        visit.Pilot.Finish(CAdventureSaveManager.Instance.SendSaveProtocol());
        visit.Tap("btn_EasyUp");
        OfflineSession.Cheat(server => server.Grant(MockChangedResource.Minerals(100_000)));
        visit.Tap("griditem_herocell#1", "\"Next\"", "btn_Plus", "\"Level up\"");

        Assert.Contains(Words.Of("SAVE_SYSTEM_RESET"), Text("popup_messagebox"));
        Assert.Equal(level, visit.Page.Actor.Level);
    }

    [Theory]
    [InlineData(false, false, null)]
    [InlineData(false, true, "MSG_SOULDIVE_ANOTHERHERO_EQUIP")]
    [InlineData(true, false, "MSG_SOULDIVE_ANOTHERPERSONA_EQUIP")]
    [InlineData(true, true, "MSG_SOULDIVE_BOTHCHANGE_EQUIP")]
    public void A_link_that_undoes_another_asks_first(bool heroIsTaken, bool personaIsTaken, string? question)
    {
        using var visit = new LabVisit();
        var hero = visit.User.UserHeroes.First(hero => hero.HasPersona == heroIsTaken);
        var persona = visit.User.UserPersonas.Last(persona => persona.HeroIdx != CUserInfo.NoHero == personaIsTaken);
        visit.Try(hero.HeroIdx, persona.PersonaIdx);

        visit.Tap("btn_SoulDive");

        if (question is not null)
        {
            Assert.Equal(Words.Of(question), Text("txt_Contents"));
            visit.Tap("\"Cancel\"");
            Assert.NotEqual(hero.HeroIdx, persona.HeroIdx);
            visit.Tap("btn_SoulDive");
            visit.Confirm();
        }

        Assert.Equal(hero.HeroIdx, persona.HeroIdx);
        Assert.True(Shows("btn_SoulDive_Off"));
    }

    [Fact]
    public void The_soul_dive_proposes_a_free_persona_and_copes_when_none_is_left()
    {
        using var visit = new LabVisit();
        var loner = LabOrder.Heroes().First(hero => !hero.HasPersona);
        visit.Show(ACTOR_TYPE.HERO, loner.HeroIdx);

        visit.Tap("btn_SoulDive");
        Assert.Equal(loner.GetPower(), Number("txt_TotalPowerNum"));
        Assert.Equal($"+{visit.User.GetUserPersona(visit.Dive.PersonaIdx)!.GetPower()}", Text("txt_PowerToGain"));
        Assert.Equal(CUserInfo.NoHero, visit.User.GetUserPersona(visit.Dive.PersonaIdx)!.HeroIdx);

        visit.Tap("btn_Next_H");
        Assert.Equal(CUserInfo.NoHero, visit.User.GetUserPersona(visit.Dive.PersonaIdx)!.HeroIdx);

        visit.User.UserPersonas.Where(persona => persona.HeroIdx == CUserInfo.NoHero).ToList().ForEach(visit.User.RemoveUserPersona);
        visit.Tap("btn_View_Hero", $"panel_lab_actorlist/{loner.Name}");
        Assert.Equal((loner.HeroIdx, LabOrder.Personas().First().PersonaIdx), (visit.Dive.HeroIdx, visit.Dive.PersonaIdx));
    }

    [Fact]
    public void A_new_sign_comes_with_the_bonds_that_the_soul_dive_shows_before_and_after_it()
    {
        using var visit = new LabVisit();
        visit.Show(ACTOR_TYPE.PERSONA, visit.User.UserPersonas.First(persona => persona.HeroIdx != CUserInfo.NoHero).PersonaIdx);
        var before = BondInDive();

        visit.Tap("btn_ZodiacChange");
        visit.Confirm();
        visit.Pilot.Run(2);
        var told = (Text("grp_Current/txt_Bond"), Text("grp_Change/txt_Bond"));
        visit.Confirm();

        Assert.Equal((before, BondInDive()), told);

        string BondInDive()
        {
            visit.Tap("btn_SoulDive");
            var bond = Text("panel_souldive/txt_Bond");
            visit.Tap("btn_Back");
            return bond;
        }
    }

    [Fact]
    public void What_another_persona_would_change_is_the_same_beside_the_total_and_in_the_comparison()
    {
        using var visit = new LabVisit();
        visit.Show(ACTOR_TYPE.HERO, visit.User.UserHeroes.First(hero => hero.HasPersona).HeroIdx);
        visit.Tap("btn_SoulDive");

        for (var step = 0; step < 5; step++)
        {
            visit.Tap("btn_Next_P");
            var told = Text("txt_Changes");
            visit.Tap("btn_Detail");

            foreach (var row in (string[])["grp_Total@ATK", "grp_Total@DEF", "grp_Total@MAX_HP"])
                Assert.Contains(Text($"{row}/txt_Change"), told);

            visit.Strike(Key.Escape);
        }
    }

    [Fact]
    public void The_picker_keeps_the_tab_leads_to_a_partner_and_gives_the_back_key_back()
    {
        using var visit = new LabVisit();
        var (hero, persona) = (visit.User.GetUserHero(2)!, visit.User.GetUserPersonaByHeroIdx(3)!);

        hero.Name = "Wick";
        visit.Tap("tgl_Menu@GEARS", "btn_View");
        Assert.Contains("Wick", Text("panel_lab_actorlist/txt_Name"));

        visit.Tap("panel_lab_actorlist/Wick");
        Assert.Equal((hero.HeroIdx, LAB_CATEGORY.GEARS), (visit.Page.CurrentActorIdx, visit.Page.CurrentMenu));

        visit.Tap("btn_View", $"panel_lab_actorlist/{persona.ActorData!.name}");
        Assert.Equal(persona.PersonaIdx, visit.Lab.GetPersonaPanel!.CurrentActorIdx);

        // The HUD takes up its old request on the way back from the soul dive, and must still count what personas are paid with.
        visit.Tap("btn_SoulDive", "btn_Next_P", "btn_Back");
        Assert.Equal(persona.PersonaIdx, visit.Lab.GetPersonaPanel!.CurrentActorIdx);
        Assert.True(Shows("grp_Resources@201") && !Shows("grp_Resources@9"));

        // Dwindle has offered a goal on the way back, and would take the key first.
        MascotAnnouncer.Dismiss();
        visit.Tap("tgl_Actor@HERO", "btn_View");
        visit.Strike(Key.Escape);
        Assert.Equal((hero.HeroIdx, false), (visit.Page.CurrentActorIdx, Shows("panel_lab_actorlist")));

        visit.Strike(Key.Escape);
        Assert.Null(Panel_Lab_Main.Current);
    }

    [Theory]
    [InlineData("btn_Back")]
    [InlineData("btn_Home")]
    [InlineData("Escape")]
    public void A_second_press_on_the_way_out_opens_and_asks_nothing_in_the_lobby(string way)
    {
        using var visit = new LabVisit();
        var place = way == "Escape" ? Vector2.Zero : visit.Pilot.Reach(way);

        for (var press = 0; press < 2; press++)
        {
            if (way == "Escape")
                visit.Pilot.Strike(Key.Escape);
            else
                visit.Pilot.TapAt(place);

            visit.Pilot.Frames(6);
        }

        visit.Pilot.Run(1);
        Assert.True(Shows("btn_Continue") && !visit.Ui.HasOpenPopups);

        visit.Strike(Key.Escape);
        Assert.True(Shows("popup_messagebox"));
    }

    [Theory]
    [InlineData("btn_View", "panel_lab_actorlist")]
    [InlineData("tgl_Menu@GEARS, btn_Gear", "panel_lab_cargo")]
    public void Three_quick_presses_of_Escape_lead_out_of_a_window_of_the_lab_and_the_lab(string way, string window)
    {
        using var visit = new LabVisit();

        visit.Tap(way.Split(", "));
        Assert.True(Shows(window));

        for (var press = 0; press < 3; press++)
        {
            visit.Pilot.Strike(Key.Escape);
            visit.Pilot.Run(0.16f);
        }

        visit.Pilot.Run(1);
        Assert.True(Shows("btn_Continue") && !visit.Ui.HasOpenPopups);
    }

    [Fact]
    public void A_double_click_on_the_arrow_closes_a_window_of_the_lab_and_stays_there()
    {
        using var visit = new LabVisit();

        visit.Tap("btn_View");
        var arrow = visit.Pilot.Reach("btn_Back");
        visit.Pilot.TapAt(arrow);
        visit.Pilot.Frames(6);
        visit.Pilot.TapAt(arrow);
        visit.Pilot.Run(1);
        Assert.True(Panel_Lab_Main.Current is { IsShown: true } && !Shows("panel_lab_actorlist"));
    }

    [Fact]
    public void The_list_of_pairs_follows_its_filters_and_the_links_and_opens_the_soul_dive()
    {
        using var visit = new LabVisit();
        visit.Ui.OpenPanel<Panel_LabNew>();
        visit.Tap("tgl_Filter", "tgl_Link@NONE", "btn_FilterBg");

        var list = (Piece_SoulDive)visit.Ui.GetPiece("piece_souldive")!;
        var loner = LabOrder.Heroes().First(hero => !hero.HasPersona);
        Assert.Equal(visit.User.UserHeroes.Count(hero => !hero.HasPersona), list.models.Count);
        Assert.Equal((loner, false), (list.models[0].heroVO, Shows("trs_SoulDiveActive")));

        visit.Tap("btn_GridItem");
        Assert.Equal(loner.HeroIdx, visit.Dive.HeroIdx);

        visit.Tap("panel_souldive/btn_SoulDive");
        visit.Confirm();
        visit.Tap("btn_Back");
        Assert.True(Shows("panel_labnew") && list.models.TrueForAll(pair => pair.heroVO != loner));
    }

    [Fact]
    public void Lab_and_cargo_lead_into_each_other_and_every_step_back_undoes_one()
    {
        using var visit = new LabVisit();
        visit.Show(ACTOR_TYPE.HERO, 2, LAB_CATEGORY.GEARS);
        visit.Tap("btn_AutoEquipGear", "btn_Next", "grp_Slot@WEAPON/btn_Gear", "btn_Move", "tgl_Gears");
        var neighbour = visit.Page.CurrentActorIdx;
        var worn = visit.User.GetUserHeroGearByHeroIdxAndCategory(2, ITEM_MOUNT_CATEGORY_TYPE.RELIC)!;
        var cargo = visit.Ui.GetPanel<Panel_Cargo>()!;
        cargo.UpdateGearInfo(worn, isUpdate: false, isChange: true);

        visit.Tap("btn_EquipMark");
        Assert.Equal((2, LAB_CATEGORY.GEARS, false), (visit.Page.CurrentActorIdx, visit.Page.CurrentMenu, cargo.IsShown));

        visit.Tap("btn_Back");
        Assert.Equal((worn, true, false), (cargo.m_CurrentVO, cargo.IsShown, visit.Lab.IsShown));

        visit.Tap("btn_Back");
        Assert.True(Shows("btn_AutoEquipGear") && !Shows("panel_cargo") && Shows("grp_Resources@33"));
        Assert.Equal(neighbour, visit.Page.CurrentActorIdx);

        visit.Tap("grp_Slot@WEAPON/btn_Gear", "btn_Move", "btn_Back");
        Assert.Null(visit.Ui.GetPanel<Panel_Cargo>());

        // The gear's window is open again, so the next step closes it.
        visit.Tap("btn_Back");
        Assert.True(Panel_Lab_Main.Current!.IsShown && !Shows("panel_lab_cargo"));

        visit.Tap("btn_Back", "btn_Guide");
        Assert.Null(Panel_Lab_Main.Current);
    }

    [Fact]
    public void Gear_is_taken_off_its_wearer_and_not_off_the_hero_on_the_page()
    {
        using var visit = new LabVisit();
        visit.Show(ACTOR_TYPE.HERO, 2, LAB_CATEGORY.GEARS);
        visit.Tap("btn_AutoEquipGear", "btn_Next", "grp_Slot@WEAPON/btn_Gear");
        var blade = visit.User.GetUserHeroGearByHeroIdxAndCategory(2, ITEM_MOUNT_CATEGORY_TYPE.WEAPON)!;

        visit.Tap("btn_UnEquip_Gear");
        Assert.Equal(CUserInfo.NoHero, blade.HeroIdx);

        visit.Tap("grp_Slot@WEAPON/btn_Gear", "btn_Equip_Gear");
        Assert.Equal(visit.Page.CurrentActorIdx, blade.HeroIdx);
        Assert.Equal($"(▲ {blade.GetPower()})", Text("grp_Stat@TOTAL_POWER/txt_Change"));
    }

    [Theory]
    [InlineData("""{"actor":2,"category":2,"idx":3}""", true)]
    [InlineData("""{"actor":1,"category":0,"idx":2}""", true)]
    [InlineData("""{"actor":1,"category":0,"idx":1}""", false)]
    [InlineData("""{"actor":2,"category":2,"idx":999}""", false)]
    [InlineData("""{"actor":""", false)]
    public void A_stored_goal_is_offered_once_if_it_makes_sense(string stored, bool isOffered)
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.Stock();
            Preferences.SetValue(GrowthGoalLevelUpInfo.SettingsKey, stored);
        });

        // The lobby has stored a goal of its own by now.
        Assert.Equal(isOffered, Shows("btn_Move"));
        Assert.NotEqual(stored, Preferences.GetValue(GrowthGoalLevelUpInfo.SettingsKey, ""));
        Assert.NotNull(visit.Lab.GetHeroPanel);

        visit.Tap("btn_SoulDive");
        Assert.False(Shows("btn_Move"));
    }

    [Theory]
    [InlineData(18100004, true)]
    [InlineData(18100003, false)]
    public void The_lab_opens_on_a_newcomer_who_waits_for_a_persona(int lastWon, bool isSomebodyWaiting)
    {
        using var visit = new LabVisit(prepare: () =>
        {
            OfflineSession.WinUpTo(lastWon);
            LabPlayers.SkipGuides();
        });

        Assert.Equal(isSomebodyWaiting, !visit.User.GetUserHero(visit.Page.CurrentActorIdx)!.HasPersona);
        Assert.False(isSomebodyWaiting && Shows("btn_Move"));
    }

    [Fact]
    public void Enter_takes_up_the_offer_and_buys_nothing_behind_it()
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.Stock();
            Preferences.SetValue(GrowthGoalLevelUpInfo.SettingsKey, """{"actor":2,"category":2,"idx":3}""");
        });

        var minerals = visit.User.Minerals.CurrentValue;
        Assert.True(Shows("btn_LevelUp") && Shows("btn_Move"));

        visit.Strike(Key.Enter);
        Assert.Equal((ACTOR_TYPE.PERSONA, 3, minerals), (visit.Page.Actor!.Kind, visit.Page.CurrentActorIdx, visit.User.Minerals.CurrentValue));
    }

    [Theory]
    [InlineData("btn_Next", false)]
    [InlineData("the right arrow", false)]
    [InlineData("tgl_Menu@GEARS", false)]
    [InlineData("btn_Slot", false)]
    [InlineData("btn_Character", true)]
    public void Whoever_chooses_something_else_at_once_has_answered_the_offer(string choice, bool isStillOffered)
    {
        using var visit = new LabVisit(prepare: static () =>
        {
            LabPlayers.Stock();
            Preferences.SetValue(GrowthGoalLevelUpInfo.SettingsKey, """{"actor":2,"category":2,"idx":3}""");
        });

        Assert.True(Shows("btn_Move"));

        if (choice == "the right arrow")
            visit.Pilot.Strike(Key.Right);
        else
            visit.Pilot.Tap(choice);

        visit.Pilot.Run(0.4f);
        Assert.Equal(isStillOffered, Shows("btn_Move"));
    }

    [Fact]
    public void The_soul_dive_is_reached_by_keys_alone()
    {
        using var visit = new LabVisit();

        for (var stops = 0; stops < 30 && Sight.Find("btn_SoulDive")!.Get<StateLook>()?.Look != Look.Focus; stops++)
            visit.Strike(Key.Tab);

        visit.Strike(Key.Enter);
        Assert.True(Shows("panel_souldive"));
    }

    [Fact]
    public void The_keys_reach_every_hero_of_a_list_that_shows_only_some()
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.Stock();
            OfflineSession.Recruit(16);
        });

        visit.Tap("btn_View");
        var names = LabOrder.Heroes().Select(hero => hero.Name).ToList();
        Assert.False(Shows($"panel_lab_actorlist/\"{names[^1]}\""));

        List<string> seen = [];

        for (var stops = 0; stops < 100 && seen.Count <= names.Count; stops++)
        {
            visit.Pilot.Strike(Key.Tab);
            seen.AddRange(names.Intersect(Framed()));
        }

        Assert.Equal([.. names, names[0]], seen);

        visit.Pilot.Strike(Key.End);
        Assert.Contains(names[^1], Framed());
        visit.Pilot.Strike(Key.PageUp);
        visit.Pilot.Strike(Key.PageUp);
        Assert.Contains(names[0], Framed());

        static IEnumerable<string> Framed() => SceneManager.Current.FindAll<StateLook>()
            .Where(framed => framed.Look == Look.Focus && framed.Object.Get<Control>() is not null)
            .SelectMany(framed => Sight.TextsOf(framed.Object));
    }

    [Fact]
    public void Who_comes_for_one_hero_is_not_sent_to_another_and_hears_of_that_at_the_next_visit()
    {
        var wish = new CLobbySceneData { destContent = ContentType.Lab, entryContent = ContentType.Bridge, actor = ACTOR_TYPE.HERO };

        using var visit = new LabVisit(wish: wish, prepare: () =>
        {
            LabPlayers.Stock();
            wish.actor_idx = 1;
            Preferences.SetValue(GrowthGoalLevelUpInfo.SettingsKey, """{"actor":2,"category":2,"idx":3}""");
        });

        Assert.False(Shows("btn_Move"));

        visit.Pilot.Finish(Panel_Lab_Main.Open(new()));
        visit.Pilot.Run(0.5f);
        Assert.True(Shows("btn_Move"));
    }

    [Fact]
    public void A_goal_that_can_no_longer_be_paid_is_not_offered()
    {
        using var visit = new LabVisit();
        OfflineSession.Cheat(server => server.Pay(MockChangedResource.Minerals(visit.User.Minerals.CurrentValue)));
        Assert.NotEqual("", Preferences.GetValue(GrowthGoalLevelUpInfo.SettingsKey, ""));

        visit.Pilot.Finish(Panel_Lab_Main.Open(new()));
        visit.Pilot.Run(0.5f);
        Assert.False(Shows("btn_Move"));
    }

    [Theory]
    [InlineData("tgl_Actor@HERO")]
    [InlineData("btn_Home")]
    public void A_skill_goal_that_is_left_alone_leaves_the_heroes_page_whole(string way)
    {
        var wish = new CLobbySceneData { destContent = ContentType.Lab, entryContent = ContentType.Scanner, lab_menu = LAB_CATEGORY.SKILL };

        using var visit = new LabVisit(wish: wish, prepare: () =>
        {
            LabPlayers.Stock();
            (wish.actor, wish.actor_idx) = (ACTOR_TYPE.PERSONA, CUserInfo.Instance.GetUserPersona(3)!.PersonaSkills[0].PskillId);
        });

        visit.Tap(way);

        if (way == "btn_Home")
            visit.Pilot.Finish(Panel_Lab_Main.Open(new()));

        visit.Pilot.Run(0.5f);
        Assert.True(visit.Lab.GetHeroPanel is { CurrentMenu: LAB_CATEGORY.LEVEL } && Shows("btn_LevelUp"));
    }

    [Fact]
    public void A_skill_goal_from_the_scanner_opens_its_persona_only_at_the_players_word()
    {
        var wish = new CLobbySceneData { destContent = ContentType.Lab, entryContent = ContentType.Scanner, lab_menu = LAB_CATEGORY.SKILL };

        using var visit = new LabVisit(wish: wish, prepare: () =>
        {
            LabPlayers.Stock();
            (wish.actor, wish.actor_idx) = (ACTOR_TYPE.PERSONA, CUserInfo.Instance.GetUserPersona(3)!.PersonaSkills[0].PskillId);
        });

        Assert.Equal((1, LAB_CATEGORY.LEVEL), (visit.Page.CurrentActorIdx, visit.Page.CurrentMenu));
        visit.Tap("btn_Move");
        Assert.Equal((3, LAB_CATEGORY.SKILL), (visit.Page.CurrentActorIdx, visit.Page.CurrentMenu));

        visit.Tap("btn_Back");
        visit.Pilot.Finish(CSceneModel.Current.Switching);
        Assert.Equal(SceneType.ScanNew, CSceneModel.Current.CurrentSceneType);
    }

    [Theory]
    [InlineData(ACTOR_TYPE.HERO, LAB_CATEGORY.LEVEL)]
    [InlineData(ACTOR_TYPE.PERSONA, LAB_CATEGORY.SKILL)]
    public void Whom_the_scanner_shows_as_still_short_is_opened_without_an_offer(ACTOR_TYPE kind, LAB_CATEGORY tab)
    {
        var wish = new CLobbySceneData { destContent = ContentType.Lab, entryContent = ContentType.Scanner, actor = kind, lab_menu = tab };

        using var visit = new LabVisit(wish: wish, prepare: () =>
        {
            LabPlayers.Stock();
            OfflineSession.Cheat(server => server.Pay(MockChangedResource.Minerals(server.User.minerals)));
            wish.actor_idx = kind == ACTOR_TYPE.HERO ? 3 : CUserInfo.Instance.GetUserPersona(3)!.PersonaSkills[0].PskillId;
        });

        Assert.Equal((kind, 3, tab), (visit.Page.Actor!.Kind, visit.Page.CurrentActorIdx, visit.Page.CurrentMenu));
        Assert.False(Shows("btn_Move"));
    }

    [Fact]
    public void The_scanner_knows_the_bonus_and_the_prices_of_a_higher_level_and_does_not_repeat_the_labs_news()
    {
        var wish = new CLobbySceneData
        {
            destContent = ContentType.Lab, entryContent = ContentType.Scanner, actor = ACTOR_TYPE.HERO, actor_idx = 1,
        };

        using var visit = new LabVisit(wish: wish, prepare: () =>
        {
            LabPlayers.Stock();
            OfflineSession.Cheat(server => server.SelectUserHero(2).level = Tables.ConfigTable12.Data.hero_max_level);
        });

        visit.Tap("btn_LevelUp");
        Assert.True(Shows("\"Better winnings\""));
        visit.Confirm();
        visit.Tap("btn_LevelUp", "btn_Back");
        visit.Pilot.Finish(CSceneModel.Current.Switching);
        visit.Pilot.Run(2);

        Assert.False(visit.Ui.HasOpenPopups);
        Assert.Equal(visit.Game.Server.User.scan_more_rate, Number("txt_Rate"));
        Assert.Equal(visit.Game.Server.OfferOf(FabricatorDraw.OnePersona).qty, CGrowthGoalManager.Instance.PersonaQty);
    }

    [Fact]
    public void The_lobbys_cards_take_no_keys_beneath_a_lab_that_another_screen_has_asked_for()
    {
        using var visit = new LabVisit();
        var lobby = visit.Ui.GetPanel<Panel_LobbyNew>()!;

        Assert.False(lobby.Object.ActiveSelf);
        visit.Tap("btn_Back");
        Assert.True(lobby is { IsShown: true, Object.ActiveSelf: true });
    }

    [Fact]
    public void Hasty_taps_and_back_keys_log_no_error_and_always_leave_a_room_under_the_hud()
    {
        using var visit = new LabVisit();
        using var log = new LogRecorder();
        var (dice, moves) = (new Random(1), new List<string>());

        for (var move = 0; move < 600; move++)
        {
            var choices = visit.Ui.Object.AllInChildren<Control>()
                .Where(control => control.IsUsable && control.Name != "btn_Settings" && Sight.IsVisible(control.Object))
                .Select(control => (control.Name, Point: Sight.OpenPoint(control.Object)))
                .Where(choice => choice.Point is not null).ToList();

            if (!Shows("btn_Back") && !visit.Ui.HasOpenPopups)
            {
                moves.Add("enter");
                visit.Pilot.Run(0.4f);
                Assert.True(Shows("btn_Continue"), string.Join(' ', moves.TakeLast(12)));
                visit.Pilot.Finish(Panel_Lab_Main.Open(new()));
                visit.Ui.GetPanel<Panel_LobbyNew>()!.OnHide();
            }
            else if (choices.Count == 0 || dice.Next(16) == 0)
            {
                moves.Add("back");
                visit.Pilot.Strike(Key.Escape);
            }
            else
            {
                var (name, point) = choices[dice.Next(choices.Count)];
                moves.Add(name);
                visit.Pilot.TapAt(point!.Value);
            }

            visit.Pilot.Frames(dice.Next(3) == 0 ? dice.Next(90) : dice.Next(6));
            var title = Text("panel_mainhud/txt_Title");
            var room = title switch { "Lab" => "lab_main", "Soul Dive" => "souldive", "" => "lobbynew", _ => "cargo" };

            Assert.Empty(log.Errors);
            Assert.True(visit.Ui.GetPanel($"panel_{room}") is { IsShown: true }, $"No {room} after {string.Join(' ', moves.TakeLast(12))}");
        }
    }

    [Fact]
    public void At_the_top_nothing_is_priced_and_nothing_foretold()
    {
        using var visit = new LabVisit(prepare: () =>
        {
            LabPlayers.Stock();
            OfflineSession.Cheat(server => server.SelectUserHero(2).level = Tables.ConfigTable12.Data.hero_max_level);
        });

        Assert.Equal(2, visit.Page.CurrentActorIdx);
        Assert.True(Shows("btn_MaxLevel"));
        Assert.DoesNotContain(["btn_LevelUp", "btn_LevelUp_Off", "txt_Cost", "txt_Next"], Shows);
    }
}
