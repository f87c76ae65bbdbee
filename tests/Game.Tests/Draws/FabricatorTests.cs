using System.Globalization;
using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Draws;
using Kav.Features.Draws.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.MockServer;
using static Game.Tests.Draws.SpendingVisit;
using static Kav.Features.Lobby.SelectedIndex;

namespace Game.Tests.Draws;

public sealed class FabricatorTests
{
    [Theory]
    [InlineData("BTN_Persona1", Persona1, false)]
    [InlineData("BTN_Persona10", Persona10, false)]
    [InlineData("BTN_Equipment1", Equipment1, false)]
    [InlineData("BTN_Equipment10", Equipment10, true)]
    [InlineData("BTN_HeroOnlyStar", Hero, true)]
    public void The_cards_are_what_was_granted_and_the_price_is_what_was_paid(string toggle, SelectedIndex draw, bool skips)
    {
        using var log = new LogRecorder();
        using var visit = new SpendingVisit();
        var price = long.Parse(TextOf($"{toggle}/txt_Price"), NumberStyles.AllowThousands);

        // The second round is drawn again from the result page, where the single draw stands first.
        foreach (var isAgain in (bool[])[false, true])
        {
            var (before, purse) = (Owned(visit.User), visit.User.GetUserResource(draw.Currency));

            if (isAgain)
            {
                price = long.Parse(TextOf("btn_Again/txt_Price"), NumberStyles.AllowThousands);
                visit.Pilot.Tap("btn_Again");
            }
            else
            {
                visit.Pull(toggle);
            }

            if (skips)
                visit.Pilot.Tap("btn_Skip");

            visit.AwaitResults();

            var gained = Owned(visit.User).Select(entry => (entry.Key, entry.Value - before.GetValueOrDefault(entry.Key)));
            var cards = SceneManager.Current.FindAll<FabricatorResultCard>().Select(Read).ToList();

            Assert.Equal(draw.IsTen && !isAgain ? 10 : 1, cards.Count);
            Assert.Equal(
                gained.Where(gain => gain.Item2 != 0).Order(),
                cards.GroupBy(card => card.Name, (name, same) => (name, same.Sum(card => card.Count))).Order());
            Assert.Equal(purse - price, visit.User.GetUserResource(draw.Currency));
            visit.AssertEqualsFreshLogin();
        }

        visit.Pilot.Tap("btn_Collect");
        visit.Pilot.WaitFor("btn_Back");
        Assert.Empty(log.Errors);
    }

    [Theory]
    [InlineData("BTN_Persona1", 7, true)]
    [InlineData("BTN_Persona1", 7, false)]
    [InlineData("BTN_Persona1", 90, true)]
    [InlineData("BTN_HeroOnlyStar", 40, false)]
    public void Whoever_hurries_through_the_show_draws_only_once(string toggle, int framesBetweenPresses, bool byKey)
    {
        using var visit = new SpendingVisit();
        visit.Pilot.Tap(toggle);
        var price = long.Parse(TextOf($"{toggle}/txt_Price"), NumberStyles.AllowThousands);
        var purse = visit.User.SpecialPieces.CurrentValue + visit.User.Stars.CurrentValue;
        visit.Pilot.Run(1);
        visit.Pilot.Tap("btn_Pull");

        // To the end of the show, and a handful of presses further.
        for (var (hasBegun, more) = (false, 5); more > 0; more -= hasBegun && Shows("uiMachine") ? 1 : 0)
        {
            hasBegun |= !Shows("uiMachine");
            visit.Pilot.Frames(framesBetweenPresses);

            if (byKey)
                visit.Pilot.Strike(Key.Enter);
            else
                visit.Pilot.TapAt(new Vector2(0, -420));
        }

        Assert.Equal(purse - price, visit.User.SpecialPieces.CurrentValue + visit.User.Stars.CurrentValue);
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("lost")]
    [InlineData("empty")]
    public void A_failed_draw_gives_back_machine_and_top_bar_with_a_word_and_reveals_nothing(string failure)
    {
        using var visit = new SpendingVisit();

        if (failure == "refused")
        {
            visit.Game.Server.Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.EquipBoxes, visit.User.EquipBoxes.CurrentValue));
            visit.Game.Server.Database.Commit();
        }

        Tamper(result =>
        {
            if (result.res is CGetFabricatorRewardProtocolResponse reply && failure != "refused")
                (reply.rewards, result.res) = ([], failure == "lost" ? null : reply);
        });

        visit.Pull("BTN_Equipment10");
        visit.Pilot.Run(1);

        Assert.True(Shows("uiMachine") && Shows("btn_Back"));
        Assert.True(Shows(failure == "lost" ? "popup_system" : "popup_toastmessage"));

        visit.Pilot.Run(5);
        Assert.False(Shows("resultPopup"));

        if (failure == "lost")
            return;

        Assert.Equal(failure != "refused", Shows("downArrow"));
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.WaitUntilGone(Fabricator.Key);
    }

    [Theory]
    [InlineData("BTN_Persona10", "Not enough", "SYSMSG_FABRICATOR_NOT_ENOUGH_ITEM")]
    [InlineData("BTN_Equipment10", "No room", "SYSMSG_FABRICATOR_MAX_CARGO_RENEGADE_GEAR_CAPACITY")]
    [InlineData("BTN_HeroOnlyStar", "Every hero", "SYSMSG_FABRICATOR_NOT_REMAINING_NEW_HEROES")]
    public void What_cannot_be_had_is_plain_before_the_lever_which_does_not_move(string toggle, string state, string toast)
    {
        using var visit = new SpendingVisit(prepare: game =>
        {
            var gears = game.User.UserHeroGears;

            game.Give(USER_RESOURCE_TYPE_12.HeroGear, Tables.ConfigTable12.Data.cargo_max_capacity - gears.Count - 5, gears[0].HgearId);
            OfflineSession.Cheat(server =>
            {
                server.Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.SpecialPieces, game.User.SpecialPieces.CurrentValue));
                server.Grant(Tables.HeroBasicTable.Keys.Select(id => new MockChangedResource(USER_RESOURCE_TYPE_12.Hero, 1, id)));
            });
        });

        visit.Pilot.Tap("BTN_Equipment1");
        visit.Pilot.Tap(toggle);

        Assert.StartsWith(state, TextOf("txt_State"));
        Assert.Equal((false, toggle == "BTN_HeroOnlyStar"), (Shows("downArrow"), Shows("soldOutText")));

        visit.Pull(toggle);
        Assert.True(Shows("uiMachine") && Shows($"\"{Words.Of(toast)}\""));
    }

    [Fact]
    public void A_gift_that_arrives_at_the_machine_makes_the_draw_affordable()
    {
        using var visit = new SpendingVisit(prepare: _ => OfflineSession.Cheat(server => server.User.special_pieces = 0));

        visit.Pilot.Tap("BTN_Persona1");
        visit.Game.Give(USER_RESOURCE_TYPE_12.SpecialPieces, 10_000);

        visit.Pilot.WaitFor("downArrow", seconds: 1);
    }

    [Fact]
    public void Dwindles_offer_goes_with_the_machine_however_soon_the_player_leaves()
    {
        using var visit = new SpendingVisit(way: new() { destContent = ContentType.Capsule, entryContent = ContentType.Lobby, fabType = Persona1 });

        visit.Pilot.WaitFor("popup_davuzaz_speech");
        visit.Pilot.Tap("btn_Back");
        visit.Pilot.WaitFor("btn_Continue");
        visit.Pilot.Run(1);
        Assert.False(Shows("popup_davuzaz_speech"));
    }

    [Fact]
    public void Stars_are_to_spend_until_the_last_hero_has_been_called()
    {
        using var visit = new SpendingVisit(prepare: game =>
        {
            OfflineSession.Cheat(server => Tables.LootboxRewardTable.Preset(LootPreset.Hero).Skip(1).ToList()
                .ForEach(hero => server.InsertUserHero(hero.reward_id, level: 1)));
            game.Give(USER_RESOURCE_TYPE_12.Stars, 500);
        });
        Assert.True(Shows("txt_ToSpend"));

        visit.Pull("BTN_HeroOnlyStar");
        visit.AwaitResults();
        visit.Pilot.Tap("btn_Collect");
        visit.Pilot.WaitFor("btn_Back");
        Assert.False(Shows("txt_ToSpend"));
    }

    [Theory]
    [InlineData(1, "BTN_Persona1")]
    [InlineData(0, "BTN_Persona10")]
    public void After_a_draw_of_ten_the_machine_offers_a_single_one_if_no_more_can_be_paid(int singlesLeft, string chosen)
    {
        using var visit = new SpendingVisit();
        var (ten, one) = (PriceOn("BTN_Persona10"), PriceOn("BTN_Persona1"));
        OfflineSession.Cheat(server => server.User.special_pieces = ten + singlesLeft * one);
        visit.Pull("BTN_Persona10");
        visit.AwaitResults();
        visit.Pilot.Tap("btn_Collect");
        visit.Pilot.WaitFor("btn_Back");
        visit.Pilot.Run(1);

        Assert.True(Sight.Find(chosen)!.Get<Toggle>()!.IsOn);
        Assert.Equal(singlesLeft > 0, Shows("downArrow"));

        static long PriceOn(string toggle) => long.Parse(TextOf($"{toggle}/txt_Price"), NumberStyles.AllowThousands);
    }

    [Fact]
    public void Only_a_full_pull_draws_and_then_the_back_key_waits_for_the_end()
    {
        using var visit = new SpendingVisit();
        var handle = Sight.Find("touch_Lever")!.Get<UiRect>()!;
        var rest = handle.AnchoredPosition;

        visit.Pilot.Tap("BTN_Equipment1");

        foreach (var way in (float[])[-0.85f * rest.Y, 200])
        {
            visit.Pilot.Drag("touch_Lever", new Vector2(0, way));
            visit.Pilot.Run(0.5f);
            Assert.Equal((true, rest), (Shows("uiMachine"), handle.AnchoredPosition));
        }

        visit.Pilot.Tap("BTN_Equipment10");
        visit.Pilot.Drag("touch_Lever", new Vector2(0, -0.95f * rest.Y));
        visit.Pilot.Strike(Key.Escape);
        visit.AwaitResults();
        visit.Pilot.Tap("btn_Slot07");
        visit.Pilot.Run(0.5f);
        Assert.Equal(TextOf("btn_Slot07/txt_Name"), TextOf("txt_GearName"));

        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Run(0.5f);
        Assert.True(Shows("btn_Collect"));
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.WaitFor("uiMachine");
        Assert.Equal(rest, handle.AnchoredPosition);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_pull_sign_and_the_enter_key_pull_the_lever_once_a_draw_is_chosen(bool byKey)
    {
        using var visit = new SpendingVisit();

        Press();
        visit.Pilot.Run(1);
        Assert.True(Shows("uiMachine"));

        // A key that comes at once would pay for what nobody has seen yet.
        visit.Pilot.Tap("BTN_Equipment1");
        visit.Pilot.Run((float)Hand.Glance);
        Press();
        visit.AwaitResults();

        void Press()
        {
            if (byKey)
                visit.Pilot.Strike(Key.Enter);
            else
                visit.Pilot.Tap("btn_Pull");
        }
    }

    [Fact]
    public void A_skipped_run_waits_for_a_slow_server()
    {
        using var visit = new SpendingVisit();

        Settings.Current.Set(MockRoad.DelaySetting, 3000);
        visit.Pull("BTN_Equipment1");
        visit.Pilot.Tap("btn_Skip");
        visit.Pilot.Run(2);
        Assert.True(Shows("sp_Waiting") && !Shows("btn_Slot01") && !Shows("btn_Collect"));

        visit.AwaitResults();
        Assert.True(Shows("btn_Slot01"));
    }

    [Fact]
    public void A_game_that_ends_during_the_show_keeps_the_hero_and_shows_the_draw_at_the_next_visit()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var copy = Directory.CreateTempSubdirectory().FullName;
        (string Hero, long Stars) drawn;

        // The save is copied in mid-show, so that nothing which a tidy exit writes can help.
        using (var visit = new SpendingVisit(folder: folder))
        {
            visit.Pull("BTN_HeroOnlyStar");
            visit.Pilot.WaitFor("heroName");
            drawn = (TextOf("heroName"), visit.User.Stars.CurrentValue);
            File.Copy(visit.Game.SavePath, Path.Combine(copy, Path.GetFileName(visit.Game.SavePath)));
        }

        using (var game = new HeadlessGame(dataFolder: copy))
        {
            Assert.Contains(game.User.UserHeroes, hero => hero.Name == drawn.Hero);
            Assert.Equal(drawn.Stars, game.User.Stars.CurrentValue);
        }

        using (var game = new HeadlessGame(dataFolder: folder))
        {
            UiBoot.RunStandalone();
            Fabricator.Open();
            game.Pilot.WaitFor("heroName");
            Assert.Equal(drawn.Hero, TextOf("heroName"));
            game.Pilot.Tap("btn_Collect");
            game.Pilot.WaitFor("BTN_HeroOnlyStar");
            Assert.True(Sight.Find("BTN_HeroOnlyStar")!.Get<Toggle>()!.IsOn);

            UiManager.Instance.DestroyPanel(Fabricator.Key);
            Fabricator.Open();
            game.Pilot.Run(2);
            Assert.True(Shows("uiMachine"));
        }

        Array.ForEach([folder, copy], path => Directory.Delete(path, recursive: true));
    }

    [Fact]
    public void A_purse_that_cannot_be_read_after_a_draw_is_read_once_more()
    {
        using var game = new HeadlessGame();
        var (offers, tries) = (new DrawOffers(), 0);

        game.Give(Persona1.Currency, 1000);
        Tamper(result =>
        {
            if (result.cmd == CProtocolConstants.CMD_GET_USER_RESOURCE_INFO && tries++ == 0)
                result.res!.rsp_code = ResultCodes.Refused;
        });
        game.Pilot.Finish(offers.Ask());

        Assert.NotNull(game.Pilot.Finish(offers.Draw(Persona1)));
        Assert.Equal(game.Server.User.special_pieces, game.User.GetUserResource(Persona1.Currency));
        Assert.Equal(2, tries);
    }

    [Theory]
    [InlineData(Persona1, 0, 0, "11111", Persona10)]
    [InlineData(Equipment1, 6, 10, "11100", Equipment1)]
    [InlineData(Persona1, 4, 9, "00111", Equipment1)]
    [InlineData(None, 4, 10, "11111", Equipment10)]
    [InlineData(None, 4, 10, "111-1", Hero)]
    [InlineData(None, 6, 0, "11110", None)]
    [InlineData(Hero, 9, 5, "1111-", None)]
    public void Dwindle_suggests_the_wish_then_the_goal_then_a_hero(
        SelectedIndex wish, int goalType, int goalDraws, string states, SelectedIndex expected)
    {
        using var game = new HeadlessGame();
        var offers = new DrawOffers();

        Tamper(result =>
        {
            var reply = (CGetFabricatorInfoProtocolResponse)result.res!;

            foreach (var (offer, state) in reply.resources.Zip(states))
                reply.is_hero_collectable = offer.is_collectable = state == '-' ? -1 : state - '0';
        });

        game.Pilot.Finish(offers.Ask());
        Assert.Equal(expected, DrawSuggestion.Choose(offers, wish, new() { type = goalType, qty = goalDraws }, mayOfferHero: true));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void From_the_scanner_the_suggestion_chooses_its_draw_and_back_leads_there_again(bool byKey)
    {
        using var visit = new SpendingVisit(
            prepare: _ => Preferences.SetValue(GrowthGoalProduceInfo.SettingsKey, "{damaged"),
            way: new() { entryContent = ContentType.Scanner, destContent = ContentType.Capsule, fabType = Equipment1 });

        visit.Pilot.Run(1);

        if (byKey)
            visit.Pilot.Strike(Key.Enter);
        else
            visit.Pilot.Tap("btn_Move");

        visit.Pilot.WaitUntilGone("popup_davuzaz_speech");
        Assert.True(Sight.Find("BTN_Equipment10")!.Get<Toggle>()!.IsOn && Shows("downArrow"));
        Assert.NotEqual("{damaged", Preferences.GetValue(GrowthGoalProduceInfo.SettingsKey, ""));

        visit.Pilot.Tap("btn_Back");
        visit.Pilot.WaitFor("Panel_ScanUI");
    }

    [Fact]
    public void A_visit_opens_the_cargo_and_the_Stars_on_the_map_lead_here_and_back()
    {
        using var log = new LogRecorder();
        using var visit = new SpendingVisit();

        visit.Pilot.Tap("btn_Home");
        visit.Pilot.Run(1);
        Assert.Null(UiManager.Instance.GetPanel(Fabricator.Key));
        Assert.True(ContentManager.Instance.IsUnlockingContent(ContentType.Cargo));
        visit.Pilot.Tap($"\"{Words.Of("CONTENT_OPEN_POPUP_LATER")}\"");
        visit.Pilot.WaitFor("btn_Event");

        visit.Pilot.Tap("btn_Continue");
        visit.Pilot.Tap("\"Next\"");
        visit.Pilot.Tap("\"Got it\"");

        foreach (var _ in Enumerable.Range(0, 2))
        {
            visit.Pilot.Tap("grp_Resources@31/btn_Bg");
            visit.Pilot.Tap($"\"{Words.Of("COMMON_CAMPAIGN_CONFIRM_TEXT")}\"");
            visit.Pilot.Run(1);
            visit.Pull("BTN_Equipment1");
            visit.AwaitResults();
            visit.Pilot.Tap("btn_Collect");
            visit.Pilot.WaitFor("uiMachine");
            visit.Pilot.Strike(Key.Escape);
            visit.Pilot.WaitUntilGone(Fabricator.Key);
        }

        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.WaitFor("btn_Continue");
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void What_the_first_visit_has_opened_is_told_once_at_the_next_return_to_the_lobby_from_wherever_that_is()
    {
        using var visit = new SpendingVisit();
        var later = $"\"{Words.Of("CONTENT_OPEN_POPUP_LATER")}\"";

        GoTo(SceneType.Collection);
        Assert.Null(Sight.Find(later));

        GoTo(SceneType.Lobby);
        visit.Pilot.Tap(later);

        GoTo(SceneType.Lobby);
        Assert.Null(Sight.Find(later));

        void GoTo(SceneType place)
        {
            CSceneModel.Current.SetNextScene(place);
            visit.Pilot.Finish(CSceneModel.Current.Switching);
            visit.Pilot.Run(3);
        }
    }

    [Fact]
    public void The_plus_beside_the_Soul_Pieces_leads_to_the_scanners_and_back_here_even_after_a_visit_from_the_campaign_map()
    {
        using var visit = new SpendingVisit();
        CollectionSample.Visited(CONTENT_BASE_TYPE.COLLECTION_MAP);
        visit.User.collectionFromLobby = false;

        visit.Pilot.Tap("grp_Resources@6/btn_Plus");
        visit.Pilot.Tap($"\"{Words.Of("COMMON_OK_TEXT")}\"");
        visit.Pilot.Reach("Btn_ScanMachine");
        visit.Pilot.Strike(Key.Escape);

        visit.Pilot.WaitFor("uiMachine");
    }

    /// <summary>How many the player has of everything that a draw can give, by name.</summary>
    private static Dictionary<string, long> Owned(CUserInfo user) => ((IEnumerable<(string Name, long Count)>)
    [
        .. user.UserHeroes.Select(hero => (hero.Name, 1L)),
        .. user.UserPersonas.Select(persona => (Tables.PersonaBasicTable[persona.PersonaId]!.name, 1L)),
        .. user.UserHeroGears.Select(gear => (Tables.ItemData2Table[gear.HgearId]!.name, 1L)),
        .. Tables.ItemData2Table.Values.Select(item => (item.name, user.GetUserResource(USER_RESOURCE_TYPE_12.MaterialItem, item.id))),
    ]).GroupBy(entry => entry.Name).ToDictionary(same => same.Key, same => same.Sum(entry => entry.Count));

    private static (string Name, long Count) Read(FabricatorResultCard card)
    {
        var (name, kind, count) = (Text("txt_Name"), Text("txt_Kind"), Text("txt_Count"));

        return kind.EndsWith("Echoes", StringComparison.Ordinal)
            ? ($"Echo of {name}", long.Parse(kind.Split(' ')[0]))
            : (name, count == "" ? 1 : long.Parse(count));

        string Text(string label) => card.Object.FindByName<Label>(label)!.PlainText;
    }
}
