using Engine.Hosting;
using Kav.App;
using Kav.DevTools;

namespace Game.Tests.App;

public sealed class ProfileTests
{
    private const string Confirm = "\"Confirm\"";

    [Theory]
    [InlineData(0, 0, " Ember ", "Ember", 0)]
    [InlineData(0, 0, "<size=900>A", "size=900A", 0)]
    [InlineData(0, 60, "   ", "Captain", 60)]
    [InlineData(1, 49, "Ember", "Captain", 49)]
    [InlineData(1, 60, "Captain", "Captain", 60)]
    [InlineData(1, 120, "Ember", "Ember", 70)]
    public void A_name_is_paid_for_once_and_only_if_it_changes(int changes, int fuel, string typed, string name, int fuelLeft)
    {
        using var game = new HeadlessGame();

        UiBoot.RunStandalone();
        OfflineSession.Cheat(server => (server.User.nickname_change_count, server.User.fuels) = (changes, fuel));
        Preferences.SetValue(Kav.MockServer.MockRoad.DelaySetting, 500);
        Piece_ProfileName.Open();

        var button = game.Pilot.Reach(Confirm);

        game.Pilot.Type(typed);
        game.Pilot.TapAt(button);
        game.Pilot.TapAt(button);
        game.Pilot.Run(2);

        Assert.Equal((name, fuelLeft), (game.User.Nickname, game.User.Fuels.CurrentValue));
        Assert.Equal((name, fuelLeft), (game.Server.User.nickname, game.Server.User.fuels));
        Assert.Equal(name == "Captain", Sight.Find(Confirm) != null);
    }

    [Fact]
    public void Enter_behind_the_last_letter_confirms_the_name()
    {
        using var game = new HeadlessGame();

        UiBoot.RunStandalone();
        Piece_ProfileName.Open();
        game.Pilot.Reach("\"Cancel\"");
        game.Pilot.Type("Ember");
        game.Pilot.Strike(Key.Enter);
        game.Pilot.Run(1);

        Assert.Equal("Ember", game.User.Nickname);
    }

    [Fact]
    public void A_name_that_the_server_refuses_cannot_be_sent_again_and_the_next_can_be_typed_at_once()
    {
        using var game = new HeadlessGame();
        var server = new RealServer { Replies = { new Kav.CSetNicknameProtocolResponse { rsp_code = 100 } } };

        UiBoot.RunStandalone();
        server.Connect();
        Piece_ProfileName.Open();
        game.Pilot.Reach(Confirm);
        game.Pilot.Type("Rude");
        game.Pilot.Tap(Confirm);
        game.Pilot.WaitFor("\"The name could not be changed.\"");
        game.Pilot.Strike(Key.Enter);
        game.Pilot.WaitFor("\"Type a name first.\"");
        game.Pilot.Type("Kind");

        Assert.Single(server.Requests);
        Assert.Equal("Kind", Sight.Find("INPUT_User_Name_Field")!.Get<InputField>()!.Text);
    }

    [Fact]
    public void A_name_that_the_server_takes_in_another_form_is_the_new_name()
    {
        using var game = new HeadlessGame();
        var server = new RealServer { Replies = { new Kav.CSetNicknameProtocolResponse { nickname = "Ember" } } };

        UiBoot.RunStandalone();
        server.Connect();
        Piece_ProfileName.Open();
        game.Pilot.Reach(Confirm);
        game.Pilot.Type("eMBER");
        game.Pilot.Tap(Confirm);

        game.Pilot.WaitUntilGone(Confirm);
        Assert.Equal("Ember", game.User.Nickname);
    }

    [Fact]
    public void The_picture_is_the_last_hero_aboard_that_was_tapped()
    {
        using var game = new HeadlessGame();

        UiBoot.RunStandalone();
        Piece_ProfileChange.Open();
        game.Pilot.Tap("btn_Hero#1");
        game.Pilot.Tap("btn_Hero#2");
        game.Pilot.Tap("btn_Hero#10");

        var chosen = Assert.Single(Sight.All("trs_Select")).InParents<CProfileHeroCellPresenter>()!;

        Assert.Same(Sight.Find("btn_Hero#2")!.Parent, chosen.Object);
        game.Pilot.Tap(Confirm);
        game.Pilot.WaitUntilGone(Confirm);
        Assert.Equal((chosen.heroData.icon, chosen.heroData.actor_id), (game.User.Photourl, game.Server.User.profile_id));
    }

    [Fact]
    public void A_server_that_takes_the_picture_without_naming_it_has_taken_the_chosen_one()
    {
        using var game = new HeadlessGame();
        var server = new RealServer { Replies = { new Kav.CSetProfileImgProtocolResponse() } };

        UiBoot.RunStandalone();
        server.Connect();
        Piece_ProfileChange.Open();
        game.Pilot.Tap("btn_Hero#2");
        var chosen = game.Pilot.WaitFor("trs_Select").InParents<CProfileHeroCellPresenter>()!.heroData;
        game.Pilot.Tap(Confirm);
        game.Pilot.WaitUntilGone(Confirm);

        Assert.Equal(chosen.icon, game.User.Photourl);
    }

    [Fact]
    public void A_picture_that_was_only_tried_is_gone_when_the_window_opens_again()
    {
        using var game = new HeadlessGame();

        UiBoot.RunStandalone();
        game.User.SetPhotourl("");
        Piece_ProfileChange.Open();
        game.Pilot.Tap("btn_Hero#1");
        game.Pilot.Tap("\"Cancel\"");
        game.Pilot.WaitUntilGone(Confirm);

        Piece_ProfileChange.Open();
        game.Pilot.Reach(Confirm);
        Assert.Empty(Sight.Find("txt_Hero")?.Get<Label>()!.PlainText ?? "");
        Assert.Empty(Sight.All("trs_Select"));
    }

    [Fact]
    public void The_windows_of_their_own_change_name_and_picture_and_then_close()
    {
        using var game = new HeadlessGame();
        var (ui, photo) = (UiBoot.RunStandalone(), game.User.Photourl);

        ui.OpenPopup<Popup_ProfileName>();
        game.Pilot.Run(0.5f);
        Assert.False(Sight.Find("btn_Confirm")!.Get<Button>()!.Interactable);
        game.Pilot.Tap("INPUT_User_Name_Field");
        game.Pilot.Type("Ember");
        game.Pilot.Tap("btn_Confirm");
        game.Pilot.WaitUntilGone("btn_Confirm");

        var cells = ui.OpenPopup<Popup_Profile_Change>().Object.AllInChildren<CProfileHeroCellPresenter>();
        var other = cells.First(cell => cell.heroData.icon != photo && game.User.HasUserHeroByCharId(cell.heroData.actor_id));
        var icon = other.heroData.icon;

        game.Pilot.Run(0.5f);
        game.Pilot.Tap(other.Object.InChildren<Button>()!);
        game.Pilot.Tap("btn_Confirm");
        game.Pilot.WaitUntilGone("btn_Confirm");
        Assert.Equal(("Ember", icon), (game.Server.User.nickname, game.User.Photourl));
    }

    [Fact]
    public void A_held_back_key_closes_one_tagged_popup_and_the_one_below_is_still_live()
    {
        using var game = new HeadlessGame();

        UiBoot.RunStandalone();
        CLobbyProfilePopupPresenter.Open();
        UIPopup.Open("Sure?", "");
        game.Pilot.Run(0.5f);
        InputState.Current.SetKey(Key.Escape, down: true);
        game.Pilot.Run(1);

        game.User.VIPLevel.Value = 1200;
        Assert.Equal(CConstants.PopupTag.Profile, CPopupModel.Current.GetCurrentOpenedPopup().Tag);
        Assert.NotNull(Sight.Find("\"1,200\""));
    }
}
