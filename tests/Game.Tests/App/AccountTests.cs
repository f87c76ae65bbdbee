using Engine.Hosting;
using Game.Tests.Online;
using Kav.App;
using Kav.Features.Draws.Rules;
using Kav.Features.Lobby;
using TestServer;

namespace Game.Tests.App;

public sealed class AccountTests : IDisposable
{
    private readonly GameServer _server = new();

    public void Dispose()
    {
        _server.Dispose();
        Assert.Empty(_server.Complaints);
    }

    [Theory]
    [InlineData(AuthSignInResult.Succeed, 0, "Linked", PLATFORM_TYPE.AOS)]
    [InlineData(AuthSignInResult.Succeed, 710, "Not linked", PLATFORM_TYPE.GUEST)]
    [InlineData(AuthSignInResult.Faulted, 0, "Not linked", PLATFORM_TYPE.GUEST)]
    [InlineData(AuthSignInResult.NotImplemented, 0, "Not linked", PLATFORM_TYPE.GUEST)]
    [InlineData(AuthSignInResult.Canceled, 0, null, PLATFORM_TYPE.GUEST)]
    public void Linking_tells_how_it_went_unless_the_player_cancelled(
        AuthSignInResult signIn, int code, string? told, PLATFORM_TYPE platform)
    {
        using var game = StartOnline(signIn);

        if (code != 0)
            _server.AddAccount("owner", signIn: "token");

        Piece_Option.Open();
        game.Pilot.Tap("\"Account\"");
        game.Pilot.Tap("btn_GoogleLogin");
        game.Pilot.Run(1);

        Assert.Equal(told, (UiManager.Instance.GetSystemPopup(Popup_System.Key) as Popup_System)?.txt_Title.Text);
        Assert.Equal(platform, game.User.PrefAccountPlatform);
        Assert.Equal(platform == PLATFORM_TYPE.GUEST, Sight.Find("btn_GoogleLogin") != null);
    }

    [Fact]
    public void Another_account_inherits_nothing_that_this_one_has_left_open_seen_or_silenced()
    {
        using var game = StartOnline(AuthSignInResult.Succeed);

        _server.AddAccount("other", signIn: "token");
        CConfirmationManager.Instance.AddConfirmation("CAMPAIGN_STAGE_CLEAR_1");
        game.User.LobbyDestContent = ContentType.Capsule;
        UnseenDraw.Remember(SelectedIndex.Hero, [new()]);
        Settings.Current.Set("KAV_MINIGAME_TUTORIAL_0_0", 1);
        Settings.Current.Set("KAV_SCANNER_EVENT_DONT_SHOW_AGAIN_1", Time.UtcNow.ToString("O"));

        Assert.True(game.Pilot.Finish(AuthManager.Instance.SignInWithOtherPlatformAsync(PLATFORM_TYPE.AOS, "token")).Success);
        Assert.Equal("other", game.User.PrefAccountUserId);
        Assert.False(CConfirmationManager.Instance.HasConfirmation("CAMPAIGN_STAGE_CLEAR_1"));
        Assert.Equal(ContentType.None, game.User.LobbyDestContent);
        Assert.Null(UnseenDraw.Take());
        Assert.DoesNotContain(Settings.Current.Keys, key => key.StartsWith("KAV_MINIGAME_") || key.StartsWith("KAV_SCANNER_"));
    }

    [Fact]
    public void A_refused_deletion_is_not_announced_as_done()
    {
        using var game = StartOnline(AuthSignInResult.Succeed);

        _server.Script("705", """{"err":700}""");
        Confirm(game.Pilot, "btn_AccountWithdrawal");
        game.Pilot.WaitFor("\"Account not deleted\"");
    }

    [Fact]
    public void A_reply_without_an_account_does_not_replace_the_stored_one()
    {
        using var game = StartOnline(AuthSignInResult.Succeed);
        var passCode = game.User.PrefAccountPassCode;

        _server.Script("701", """{"err":0,"res":{"useridx":1,"userid":null,"password":null}}""");

        Assert.False(game.Pilot.Finish(AuthManager.Instance.LinkGuestAccountWithPlatform(PLATFORM_TYPE.AOS)).Success);
        Assert.Equal((OnlineGame.UserId, passCode), (game.User.PrefAccountUserId, game.User.PrefAccountPassCode));
    }

    [Fact]
    public void An_account_is_linked_relinked_left_for_another_and_deleted()
    {
        using var game = new Installation();
        var user = () => CUserInfo.Instance;

        _server.AddAccount("other", signIn: "third");
        game.StartWithAccount(_server);
        game.ReachLobby();
        game.CloseDailyGift();

        AuthManager.Instance.auths[PLATFORM_TYPE.AOS] = new Service(AuthSignInResult.Succeed, "first");
        AuthManager.Instance.auths[PLATFORM_TYPE.FACEBOOK] = new Service(AuthSignInResult.Succeed, "second");
        Assert.True(game.Pilot.Finish(AuthManager.Instance.LinkGuestAccountWithPlatform(PLATFORM_TYPE.AOS)).Success);
        Assert.True(game.Pilot.Finish(AuthManager.Instance.ChangeLinkedPlatformAccountAsync(PLATFORM_TYPE.FACEBOOK)).Success);

        // Each link has brought a new pass code, and only the last one logs in.
        game.Start(_server.Connect);
        game.ReachLobby();
        Assert.Equal((PLATFORM_TYPE.FACEBOOK, OnlineGame.UserId), (user().PrefAccountPlatform, user().UserId));

        AuthManager.Instance.auths[PLATFORM_TYPE.AOS] = new Service(AuthSignInResult.Succeed, "third");
        Confirm(game.Pilot, "btn_GoogleLogin");
        game.Pilot.Tap($"{Popup_System.Key}/btn_Comp");
        game.Pilot.RunUntil(() => user().UserId == "other");
        game.ReachLobby();
        game.CloseDailyGift();

        Confirm(game.Pilot, "btn_AccountWithdrawal");
        game.Pilot.Tap($"{Popup_System.Key}/btn_Comp");
        game.Answer("Welcome back?", "Log in");
        game.ReachLobby();
        Assert.Equal("other", user().PrefAccountUserId);
    }

    /// <summary>Chooses one of the weighty options, types the word that it asks for, and says yes.</summary>
    private static void Confirm(Pilot pilot, string option)
    {
        Popup_Account_Option.Open(Data_PopupAccountOption.OptionType.MoreSettings);
        pilot.Tap(option);
        pilot.WaitFor("inputtxt_Confirm_Field");
        pilot.Type(option == "btn_GoogleLogin" ? "switch" : "erase");
        pilot.Tap($"{Popup_System.Key}/btn_Comp#1");
        pilot.WaitUntilGone("inputtxt_Confirm_Field");
    }

    private HeadlessGame StartOnline(AuthSignInResult signIn)
    {
        var game = new HeadlessGame();

        UiBoot.RunStandalone();
        game.GoOnline(_server);
        AuthManager.Instance.auths[PLATFORM_TYPE.AOS] = new Service(signIn);
        return game;
    }

    private sealed class Service(AuthSignInResult result, string token = "token") : IAuthImpl
    {
        public PlatformInfo? CurrentUser { get; private set; }

        public Task<PlatformAuthResult> Sign()
        {
            CurrentUser = result == AuthSignInResult.Succeed ? new() { id_token = token } : null;
            return Task.FromResult(new PlatformAuthResult(CurrentUser, result));
        }

        public void SignOut() => CurrentUser = null;

        public void Dispose() => SignOut();
    }
}
