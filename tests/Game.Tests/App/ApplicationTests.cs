using Engine.Device;
using Engine.Hosting;
using Game.Tests.Online;
using Kav;
using Kav.App;
using Kav.DevTools;

namespace Game.Tests.App;

public sealed class ApplicationTests
{
    private readonly RealServer _server = new();

    private int FuelRequests => _server.Requests.OfType<CGetFuelsCountProtocolParameter>().Count();

    [Fact]
    public void Fuel_is_asked_for_when_a_charge_is_due_and_once_however_slow_the_answer()
    {
        using var game = StartWithMissingFuel(5);
        var answer = new TaskCompletionSource();

        _server.Connect();
        _server.Delay = answer.Task;
        CApplicationManager.Instance.FuelRemainTimerStart();
        game.Pilot.Run(3);
        Assert.Equal(0, FuelRequests);

        game.Calendar.Advance(TimeSpan.FromSeconds(Tables.ConfigTable12.Data.fuels_charging_time));
        game.Pilot.Run(5);
        answer.SetResult();
        game.Pilot.Run(5);

        Assert.Equal(1, FuelRequests);
        Assert.Equal(game.User.CurrentFuelMaxChargingAmount.Value, game.User.Fuels.CurrentValue);
    }

    [Fact]
    public void Fuel_that_was_bought_is_lost_neither_to_an_older_count_nor_to_the_end_of_the_session()
    {
        using var game = StartWithMissingFuel(40);
        var (answer, before) = (new TaskCompletionSource(), game.User.Fuels.CurrentValue);

        _server.Connect();
        _server.Delay = answer.Task;
        _server.Replies.Add(new CGetFuelsCountProtocolResponse { fuels = before });
        var asking = CApplicationManager.Instance.GetFuelRemainTime();

        // The shop answers first, and its window still covers the counter.
        game.Server.User.fuels += 20;
        game.User.WaitingFuels += 20;
        answer.SetResult();
        game.Pilot.Finish(asking);
        Assert.Equal((before, 2), (game.User.Fuels.CurrentValue, FuelRequests));

        OfflineSession.LogIn();
        game.Pilot.Finish(CApplicationManager.Instance.GetFuelRemainTime());
        Assert.Equal(before + 20, game.User.Fuels.CurrentValue);
    }

    [Fact]
    public void Who_opens_the_lid_again_finds_the_fuel_of_the_hours_in_between()
    {
        using var game = StartWithMissingFuel(50);
        game.Pilot.Run(3);

        game.Calendar.Sleep(TimeSpan.FromHours(8));
        game.Pilot.Run(2);

        Assert.Equal(game.User.CurrentFuelMaxChargingAmount.Value, game.User.Fuels.CurrentValue);
    }

    [Theory]
    [InlineData(10, 9, true, false)]
    [InlineData(10, 11, true, true)]
    [InlineData(11, 11, true, false)]
    [InlineData(10, 11, false, false)]
    [InlineData(0, 11, true, false)]
    public void Who_comes_back_to_a_tank_that_has_filled_meanwhile_is_told(int missing, int minutesAway, bool isAllowed, bool isTold)
    {
        using var game = StartWithMissingFuel(missing);

        Reminders.AreAllowed = isAllowed;
        game.Loop.SetApplicationPaused(true);
        game.Calendar.Advance(TimeSpan.FromMinutes(minutesAway));
        game.Loop.SetApplicationPaused(false);
        game.Pilot.Run(1);

        Assert.Equal(isTold, Sight.Find("\"The tank is full. The scanner is ready when you are.\"") != null);
    }

    [Fact]
    public void While_the_window_is_put_away_the_desktop_holds_the_reminders_and_may_sleep()
    {
        using var game = StartWithMissingFuel(10);
        var desktop = new PatientDesktop();

        game.Loop.Provide<IDesktop>(desktop);
        game.Loop.SetApplicationPaused(true);
        Assert.Equal(10, desktop.Waiting["The tank is full."].TotalMinutes, tolerance: 0.1);
        Assert.Equal(24, desktop.Waiting["Still up there, Captain?"].TotalHours, tolerance: 0.1);

        game.Loop.SetApplicationPaused(false);
        Assert.True(desktop.IsAwake);
        Assert.Empty(desktop.Waiting);

        game.Loop.SetApplicationPaused(true);
        Assert.False(desktop.IsAwake);
    }

    [Theory]
    [InlineData(CPreferences.NETWORK_TYPE.MOCK_LOCAL, true, true)]
    [InlineData(CPreferences.NETWORK_TYPE.API_REMOTE, false, true)]
    [InlineData(CPreferences.NETWORK_TYPE.API_REMOTE, true, false, "user-error-report")]
    [InlineData(CPreferences.NETWORK_TYPE.API_REMOTE, true, true, "action-log", "user-error-report")]
    public void After_the_terms_a_remote_server_hears_of_errors_once_a_burst_and_of_the_rest_if_it_wants_to(
        CPreferences.NETWORK_TYPE network, bool hasAgreed, bool isWanted, params string[] sent)
    {
        using var game = StartWithMissingFuel(0);
        using var log = new LogRecorder();
        using var server = new TestServer.GameServer();

        server.Connect();
        (CPreferences.SetNetworkType, CPreferences.SetEnableSendLog, Preferences.UserAgreement) = (network, isWanted, hasAgreed);
        CLogManager.Instance.SendActionLog("LOBBY", "", "ENTER", "");
        Log.Error("One");
        game.Pilot.Run(1);
        Log.Error("Two");
        game.Pilot.Run(1);

        Assert.Equal(sent, server.Requests.Select(request => request.Step).Order());
        Assert.Empty(server.Complaints);
    }

    private static HeadlessGame StartWithMissingFuel(int missing)
    {
        var game = new HeadlessGame();

        OfflineSession.Cheat(server => server.User.fuels = server.User.max_fuels - missing);
        CApplicationManager.Place().FuelRemainTimerStart();
        return game;
    }

    private sealed class PatientDesktop : IDesktop
    {
        public Dictionary<string, TimeSpan> Waiting { get; } = [];

        public bool IsAwake { get; private set; }

        public IDisposable KeepAwake(string game)
        {
            IsAwake = true;
            return Disposable.Create(() => IsAwake = false);
        }

        public IDisposable Remind(string game, string title, string text, TimeSpan after)
        {
            Waiting.Add(title, after);
            return Disposable.Create(() => Waiting.Remove(title));
        }

        public void Excuse(string game, string reason) => throw new InvalidOperationException(reason);
    }
}
