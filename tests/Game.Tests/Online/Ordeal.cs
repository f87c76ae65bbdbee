using Engine.Assets.Downloads;
using Engine.Hosting;
using Engine.Web;
using Game.Tests.App;
using Kav;
using Kav.App;
using Kav.Battle.Scene;
using TestServer;
using static TestServer.Mishap;

namespace Game.Tests.Online;

/// <summary>
/// The whole game on a server that fails as it is told, and a player who takes whatever way on is offered. After each trial the player
/// must be back in a free lobby with the same account, and must have been told if anything was lost.
/// </summary>
internal sealed class Ordeal : IDisposable
{
    public const int Always = int.MaxValue;

    private const int Attempts = 3;
    private const int MostDialogs = 8;
    private const float PatienceSeconds = 120;
    private const float BattleSeconds = 5;

    /// <summary>Longer than the pause between two tries of a request, in which nothing is under way.</summary>
    private const int CalmFrames = 100;

    private readonly Installation _game = new();
    private (string, string?) _account;
    private string _trial = "the start";

    public Ordeal(int seed)
    {
        Server = new(seed);
        Server.Zone["static_server_prefix"] = "";
        Restart();
        Settle(mustBeTold: false);
    }

    /// <summary>All that the game asks on its way to the lobby, beside the commands that the lobby sends itself.</summary>
    public static string[] LoginSteps { get; } =
        ["routing", "table", "catalog", "bundle", "register", "before", "login", "gdpr", "21", "refresh", "action-log"];

    /// <summary>The commands that may be sent from the lobby.</summary>
    public static int[] Commands { get; } = [.. Protocol.Commands.Keys, CNetworkConstants.CMD_USER_RESET];

    public GameServer Server { get; }

    public int Dialogs { get; private set; }

    private static (string, string?) Account => (CUserInfo.Instance.PrefAccountUserId, CUserInfo.Instance.PrefAccountPassCode);

    private static Popup_System? Dialog => UiManager.Exists && UiManager.Instance.GetSystemPopup(Popup_System.Key) is Popup_System dialog
        && Sight.IsVisible(dialog.Object) ? dialog : null;

    private Pilot Pilot => _game.Pilot;

    /// <summary>Starts the game anew, with one step of the login going wrong.</summary>
    public void LogIn(string step, Mishap mishap, int times)
    {
        _trial = $"{step}, {mishap} × {times}";
        Server.Zone["static_server_prefix"] = step == "table" ? $"{Server.Address}/tables" : "";
        Server.Zone["category_version"] = step is "catalog" or "bundle" ? "1.0.1" : "";
        Server.Zone["env_rev"] = (int)Server.Zone["env_rev"]! + 1;
        Server.Spoil(step, mishap, times);

        if (step == "refresh")
            Server.Spoil("21", Expired, times: 1);

        if (step == "register")
            AuthManager.Instance.ClearAuths();

        _game.Quit();

        if (step == "bundle" && Directory.Exists(_game.PathOf(AssetDownloads.FolderName)))
            Directory.Delete(_game.PathOf(AssetDownloads.FolderName), recursive: true);

        Restart();

        // Downloads wait in the machine's time. Should this be too short for a sound file, that only costs one more dialog.
        if (mishap == Silent && step is ("table" or "catalog" or "bundle"))
            Http.Current.DownloadPatience = TimeSpan.FromSeconds(0.2);

        var isHarmless = mishap is Slow or Holes || (mishap is Unmarked or Restarted && step != "21") || step == "action-log"
            || (step == "refresh" && mishap != Conflict);

        Settle(mustBeTold: times == Always && !isHarmless, mayRegister: step == "register");
    }

    /// <summary>Sends some commands at once from the lobby, each as its screen would: under the input lock.</summary>
    public void Send(int[] commands, Mishap mishap, int times)
    {
        // What is kept asks the next server questions of its own.
        if (mishap is Restarted or Ended)
            commands = [.. commands.Except([CProtocolConstants.CMD_SAVE_BATTLE_PLAY, CProtocolConstants.CMD_RESET_BATTLE_PLAY])];

        _trial = $"{string.Join(' ', commands)}, {mishap} × {times}";

        foreach (var command in commands)
            Server.Spoil(StepOf(command), mishap, times);

        var sendings = commands.Select(SendLocked).ToArray();

        Pilot.RunUntil(() => sendings.All(sending => sending.IsCompleted), () => $"{_trial}: a sender still waits", PatienceSeconds);

        var wasLost = false;

        foreach (var (command, sending) in commands.Zip(sendings))
        {
            var isLost = sending.GetAwaiter().GetResult().rsp_code
                is ResultCodes.Unanswered or (int)KAV_COMMON_EXCEPTION_ERROR_CODE.DUPLICATED_LOGIN;
            var isReset = command == CNetworkConstants.CMD_USER_RESET;
            var requests = Server[StepOf(command)];

            // After a login in between, what is kept also asks for the adventure.
            if (command == CProtocolConstants.CMD_LOAD_BATTLE_PLAY)
                requests.RemoveAll(request => request.Body != requests[0].Body);

            bool? mustBeLost = mishap switch
            {
                Slow => false,
                Holes => null,
                Unmarked or Restarted when isReset => false,
                Conflict or Ended or Gibberish or Nulls or Huge => true,
                _ when isReset || times >= Attempts => true,

                // Once a companion has ended the session, nothing is tried again.
                _ => commands.Length == 1 ? false : null,
            };

            Require(isLost == (mustBeLost ?? isLost), $"command {command} was {(isLost ? "lost" : "taken for answered")}");
            Require(requests.Count is > 0 and <= Attempts, $"command {command} was sent {requests.Count} times");
            Require(requests.DistinctBy(request => request.Body).Count() == 1, $"a retry of command {command} differs from its first try");
            wasLost |= isLost;
        }

        Server.Recover();
        Settle(mustBeTold: wasLost);

        // Whoever has asked for the account's end is led to the title, and is not logged in again without their word.
        if (commands.Contains(CProtocolConstants.CMD_DELETE_ACCOUNT))
        {
            Restart();
            Settle(mustBeTold: false);
        }
    }

    /// <summary>Has the squad fight for a while with whatever the last trial has made of it.</summary>
    public void Fight()
    {
        _trial += ", and then a battle";
        _game.EnterBattle(CUserInfo.Instance.CurrentStageId);
        Pilot.Run(BattleSeconds);
        Require(BattleManager.Instance.HeroList.Exists(hero => hero.IsAlive), "the squad fell at once");
        SceneManager.Current.FindFirst<BattleScene>()!.OnSaveAndExitClicked();
        Settle(mustBeTold: false);
    }

    public void Dispose()
    {
        _game.Dispose();
        Server.Dispose();
    }

    private static string StepOf(int command) => command == CNetworkConstants.CMD_USER_RESET ? "reset" : $"{command}";

    private static async Task<IProtocolResponse> SendLocked(int command)
    {
        using var busy = InputLock.Current.Hold();
        var request = command == CNetworkConstants.CMD_USER_RESET ? AuthManager.Identify(new CResetUserProtocolParameter()) : null;

        return await CGameNetwork.Instance.GetNetworkProtocol(command).Exchange(request, SenderTells.Nothing);
    }

    private void Restart() => _game.StartAgreed(() =>
    {
        Server.Connect();
        Preferences.RequireGdprAgreement = true;
        AssetDownloads.Current.FreeBytes = () => null;
    });

    private void Settle(bool mustBeTold, bool mayRegister = false)
    {
        var (told, calmFrames) = (0, 0);

        for (var dialogs = 0; ; dialogs++)
        {
            Pilot.RunUntil(() => Dialog != null || (calmFrames = IsCalm() ? calmFrames + 1 : 0) > CalmFrames,
                () => $"{_trial}: neither a dialog nor a free lobby", PatienceSeconds);

            if (Dialog is not { } dialog)
                break;

            Require(dialogs < MostDialogs, $"the dialog '{dialog.txt_Title.Text}' keeps coming");

            // The offer of an update is no complaint, and what is to go wrong has not happened yet.
            if (dialog.txt_Title.Text != Tables.ClientStringTable["TITLE_RESOURCEUPDATE_POPUP_TITLE"]?.value)
            {
                (told, Dialogs) = (told + 1, Dialogs + 1);
                Server.Recover();
                Http.Current.DownloadPatience = TimeSpan.FromMinutes(1);
            }

            var question = dialog.popupInfo;

            Pilot.Tap(dialog.list_BtnInfo[0].btn_Comp);
            Pilot.RunUntil(() => Dialog is not { } next || next.popupInfo != question, () => $"{_trial}: the dialog stays");
        }

        Server.Recover();
        Require(told > 0 || !mustBeTold, "the player was not told");
        Require(mayRegister || _account == default || _account == Account, "the account has changed");
        _account = Account;
        RequireCleanRecords();
    }

    private static bool IsCalm() => Installation.IsInLobby && InputLock.Current.Count == 0 && Http.Current.UnderWay == 0;

    private void RequireCleanRecords()
    {
        Require(_game.Log.Errors.Count == 0, string.Join('\n', _game.Log.Errors));
        Require(Server.Complaints.Count == 0, string.Join('\n', Server.Complaints));

        // Every pass code and token of the test server begins so, and a guest's device id is as good as one.
        var leak = Server.Requests.Where(request => request.Step is "action-log" or "cli-comm-log" or "user-error-report")
            .Select(request => request.Body).Concat(_game.Log.Entries.Select(entry => entry.ToString()))
            .Append(File.ReadAllText(_game.PathOf(Settings.FileName)))
            .FirstOrDefault(text => text.Contains("secret-") || text.Contains(Preferences.DeviceID));

        Require(leak is null, $"a log holds a secret: {leak}");
        _game.Log.Clear();
        Server.Requests.Clear();
    }

    private void Require(bool condition, string complaint)
    {
        if (!condition)
            throw new InvalidOperationException($"{_trial}: {complaint}");
    }
}
