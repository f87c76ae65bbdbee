using Kav;

namespace Game.Tests.App;

public sealed class OnlineLoginTests : IDisposable
{
    private readonly Installation _game = new();
    private readonly RealServer _server = new();

    private string? LoggedInAs => _server.Requests.OfType<CLoginProtocolParameter>().Last().userid;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(true, ACCOUNT_BLOCK_TYPE.USED_HACK, "", "Not available here", "OK", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.USED_HACK, "2001-01-01", "Account blocked", "Later", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.SUSPECT_HACK, "2999-01-01", "Welcome back?", "Log in", 1)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.NONE, "2999-01-01", "Welcome back?", "Later", 2)]
    [InlineData(false, ACCOUNT_BLOCK_TYPE.NONE, "the day before yesterday", "Connection lost", "OK", 2)]
    public void What_speaks_against_an_account_is_told_and_costs_nobody_the_account(
        bool isRestricted, ACCOUNT_BLOCK_TYPE block, string deletion, string title, string button, int checks)
    {
        _server.Replies.Add(
            new CLoginBeforeProtocolResponse { restricted_country = isRestricted, block_type = block, deleted_date = deletion });
        StartWithAccount();
        _game.Answer(title, button);
        _game.ReachLobby();

        Assert.Equal("old", LoggedInAs);
        Assert.Equal(checks, _server.Requests.OfType<CLoginBeforeProtocolParameter>().Count());
    }

    [Fact]
    public void A_finished_deletion_leads_to_a_new_guest()
    {
        _server.Replies.Add(new CLoginBeforeProtocolResponse { deleted_date = "2001-01-01 00:00:00" });
        StartWithAccount();
        _game.Answer("Account deleted", "OK");
        _game.Answer("Before you board", "Agree");
        _game.ReachLobby();

        Assert.Equal("new", LoggedInAs);
    }

    [Fact]
    public void A_pass_code_that_cannot_be_read_registers_nobody()
    {
        StartWithAccount();

        var file = _game.PathOf(FileCredentialStore.FileName);
        var whole = File.ReadAllBytes(file);

        File.WriteAllText(file, "locked");
        _game.Pilot.WaitFor("\"Account locked away\"");
        File.WriteAllBytes(file, whole);
        _game.Answer("Account locked away", "Try again");
        _game.ReachLobby();

        Assert.Empty(_server.Registrations);
    }

    [Fact]
    public void A_device_id_that_is_taken_is_replaced()
    {
        _server.Refusals.Enqueue(new() { err = (int)KAV_COMMON_EXCEPTION_ERROR_CODE.ALREADY_LINKED_ACCOUNT, msg = "taken" });
        _game.StartAgreed(_server.Connect);
        _game.Answer("No account yet", "Try again");
        _game.ReachLobby();

        Assert.Equal(2, _server.Registrations.DistinctBy(request => request.platform_token).Count());
        Assert.DoesNotContain("code", File.ReadAllText(_game.PathOf(Settings.FileName)));
    }

    [Theory]
    [InlineData(null, "Connection lost", "OK")]
    [InlineData(false, "Before you board", "Agree")]
    public void A_consent_that_is_lost_or_refused_is_no_dead_end_and_one_that_is_taken_is_not_sent_again(
        bool? taken, string title, string button)
    {
        _server.Consents.Enqueue(taken is { } answer ? new(answer) : null);
        StartWithAccount();
        Preferences.RequireGdprAgreement = true;
        _game.Answer(title, button);
        _game.ReachLobby();

        Assert.False(Preferences.RequireGdprAgreement);
    }

    private void StartWithAccount() => _game.StartAgreed(() =>
    {
        _server.Connect();
        CUserInfo.Instance.SetPrefAccount(PLATFORM_TYPE.GUEST, "old", "secret");
    });
}
