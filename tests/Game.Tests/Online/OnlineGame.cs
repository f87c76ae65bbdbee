using Engine.Hosting;
using Game.Tests.App;
using Kav;
using Kav.App;
using Kav.Battle.Scene;
using Kav.DevTools;
using TestServer;

namespace Game.Tests.Online;

/// <summary>The ways in which a test puts the game on a server of its own.</summary>
internal static class OnlineGame
{
    public const string UserId = "old";

    /// <summary>Does what <c>--server</c> does, in the loop that has just been made.</summary>
    public static void Connect(this GameServer server)
    {
        ServerOption.Connect(new Uri(server.Address));
        server.Attach();
    }

    /// <summary>Starts the game as somebody who has played on that server before.</summary>
    /// <param name="prepare">Runs in the new loop, before the game does.</param>
    public static void StartWithAccount(this Installation game, GameServer server, Action? prepare = null) => game.StartAgreed(() =>
    {
        server.Connect();
        prepare?.Invoke();
        CUserInfo.Instance.SetPrefAccount(PLATFORM_TYPE.GUEST, UserId, server.AddAccount(UserId));
    });

    /// <summary>Leads the present squad into a stage, past its comic, until the fight has begun.</summary>
    public static void EnterBattle(this Installation game, int stage)
    {
        CSceneModel.Current.SetNextScene(SceneType.Battle, CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(stage));
        game.Pilot.RunUntil(
            () =>
            {
                if (Sight.Find("CutEventFrame/btn_Skip") != null && !InputLock.Current.IsLocked)
                    game.Pilot.Tap("CutEventFrame/btn_Skip");

                return BattleManager.Instance is { State: BattleManager.GameState.Playing };
            },
            () => $"the fight for {stage} has not begun");
    }

    /// <summary>Logs a running game in to the server, without title or routing, as somebody who has agreed to the terms.</summary>
    public static HeadlessGame GoOnline(this HeadlessGame game, GameServer server)
    {
        server.Connect();
        Preferences.UserAgreement = true;
        game.User.SetPrefAccount(PLATFORM_TYPE.GUEST, UserId, server.AddAccount(UserId));
        game.Send(AuthManager.Identify(new CLoginProtocolParameter()));
        game.Send(new CGetUserInfoProtocolParameter());
        return game;
    }
}
