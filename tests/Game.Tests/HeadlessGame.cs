using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests;

/// <summary>A whole game without a window, logged in to its offline server: <c>using var game = new HeadlessGame();</c></summary>
public sealed class HeadlessGame : IDisposable
{
    /// <param name="dataFolder">Where the save lies. Without one, the player is new and goes away with the game.</param>
    public HeadlessGame(int seed = 0, bool skipTutorial = true, string? dataFolder = null, ManualTime? time = null)
    {
        Calendar = time ?? new ManualTime();
        Loop = new GameLoop(Calendar, seed, dataFolder);
        Pilot = new Pilot(Loop);
        Tables.LoadPackaged();

        // The tests of fuel are written for this pace, however the game is tuned.
        Tables.ConfigTable12.Data.fuels_charging_time = 300;
        OfflineSession.LogIn(skipTutorial);
    }

    public ManualTime Calendar { get; }

    public GameLoop Loop { get; }

    public Pilot Pilot { get; }

    public CUserInfo User => CUserInfo.Instance;

    public MockCommonServer Server => MockCommonServer.Instance;

    public string SavePath => DataFolder.Current.PathOf(MockDatabase.USERREPOSITORY_FILENAME);

    /// <summary>Sends, and runs frames until the reply is there, whatever its code.</summary>
    public TResponse Send<TResponse>(IProtocolParameter<TResponse> request) where TResponse : IProtocolResponse
    {
        // The test runner swaps the thread's context between constructor and test.
        Loop.ClaimThread();
        return Pilot.Finish(CGameNetwork.Instance.SendForCode(request));
    }

    public void Give(USER_RESOURCE_TYPE_12 type, long quantity, int uid = -1) =>
        OfflineSession.Cheat(server => server.Grant(new MockChangedResource(type, quantity, uid)));

    /// <summary>Leaves a new player only the first two letters to read, however many the content sends.</summary>
    public void ReadLaterLetters() => OfflineSession.Cheat(server =>
    {
        foreach (var letter in server.SelectUserMails().Skip(2))
            server.GetMailItem(letter.id);
    });

    public CReportEndBattleProtocolResponse Win(int stageId, int stars = 3)
    {
        Send(new CReportStartBattleProtocolParameter { stage_id = stageId });
        return Send(new CReportEndBattleProtocolParameter
        {
            stage_id = stageId,
            clear_lv = stars,
            result = CReportEndBattleProtocolParameter.Win,
        });
    }

    public void Dispose() => Loop.Dispose();
}
