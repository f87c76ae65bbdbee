using Kav;
using Engine.Hosting;
using Kav.App;

namespace Game.Tests.App;

public sealed class AccountTests
{
    private readonly RealServer _server = new();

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

        _server.Replies.Add(new CPlatfomAccountSignInProtocolResponse { rsp_code = code, userid = "linked", password = "code" });
        Piece_Option.Open();
        game.Pilot.Tap("\"Account\"");
        game.Pilot.Tap("btn_GoogleLogin");
        game.Pilot.Run(1);

        Assert.Equal(told, (UiManager.Instance.GetSystemPopup(Popup_System.Key) as Popup_System)?.txt_Title.Text);
        Assert.Equal(platform, game.User.PrefAccountPlatform);
        Assert.Equal(platform == PLATFORM_TYPE.GUEST, Sight.Find("btn_GoogleLogin") != null);
    }

    [Fact]
    public void Another_account_does_not_inherit_the_pending_events_of_this_one()
    {
        using var game = StartOnline(AuthSignInResult.Succeed);

        _server.Replies.Add(new COtherPlatformAccountSignInProtocolResponse { userid = "other", password = "code" });
        CConfirmationManager.Instance.AddConfirmation("CAMPAIGN_STAGE_CLEAR_1");

        Assert.True(game.Pilot.Finish(AuthManager.Instance.SignInWithOtherPlatformAsync(PLATFORM_TYPE.AOS, "token")).Success);
        Assert.Equal("other", game.User.PrefAccountUserId);
        Assert.False(CConfirmationManager.Instance.HasConfirmation("CAMPAIGN_STAGE_CLEAR_1"));
    }

    [Fact]
    public void A_refused_deletion_is_not_announced_as_done()
    {
        using var game = StartOnline(AuthSignInResult.Succeed);

        Popup_Account_Option.Open(Data_PopupAccountOption.OptionType.MoreSettings);
        game.Pilot.Tap("btn_AccountWithdrawal");
        game.Pilot.WaitFor("inputtxt_Confirm_Field");
        game.Pilot.Type("ERASE");
        game.Pilot.Tap("\"Delete\"");
        game.Pilot.WaitFor("\"Account not deleted\"");
    }

    private HeadlessGame StartOnline(AuthSignInResult signIn)
    {
        var game = new HeadlessGame();

        UiBoot.RunStandalone();
        _server.Connect();
        AuthManager.Instance.auths[PLATFORM_TYPE.AOS] = new Service(signIn);
        return game;
    }

    private sealed class Service(AuthSignInResult result) : IAuthImpl
    {
        public Task<PlatformAuthResult> Sign() =>
            Task.FromResult(new PlatformAuthResult(result == AuthSignInResult.Succeed ? new() { id_token = "token" } : null, result));

        public void SignOut()
        {
        }
    }
}
