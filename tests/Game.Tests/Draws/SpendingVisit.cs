using Engine.Hosting;
using Game.Tests.Server;
using Kav;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Lobby;

namespace Game.Tests.Draws;

/// <summary>A player with something to spend, who has gone through the lobby to the fabricator or the shop.</summary>
public sealed class SpendingVisit : IDisposable
{
    public SpendingVisit(
        ContentType place = ContentType.Capsule, Action<HeadlessGame>? prepare = null, CLobbySceneData? way = null, string? folder = null)
    {
        Game = new HeadlessGame(dataFolder: folder);
        UiBoot.RunStandalone();
        Game.Send(new CAttendanceProtocolParameter());
        SampleSpender.Prepare();
        prepare?.Invoke(Game);

        // Dwindle's bubble would lie over the hero's button.
        User.isFabricatorGrowthGoalHeroPopupShow = true;
        CSceneModel.Current.SetNextScene(SceneType.Lobby, way ?? new() { destContent = place, entryContent = ContentType.Lobby });
        Pilot.Finish(CSceneModel.Current.Switching);
        Pilot.Tap("\"Got it\"");
        Pilot.Run(0.6f);
    }

    public HeadlessGame Game { get; }

    public Pilot Pilot => Game.Pilot;

    public CUserInfo User => Game.User;

    public static bool Shows(string selector) => Sight.Find(selector) != null;

    public static string TextOf(string name) => Sight.Find(name)!.Get<Label>()!.PlainText;

    /// <summary>Chooses a draw, and pulls the lever to its stop.</summary>
    public void Pull(string toggle)
    {
        Pilot.Tap(toggle);
        Pilot.Drag("touch_Lever", new Vector2(0, -400));
    }

    public void AwaitResults() => Pilot.WaitFor("btn_Collect", seconds: 90);

    /// <summary>From now on the game takes itself to be online, and each reply passes through the caller's hands.</summary>
    public static void Tamper(Action<AjaxResponseResult> change)
    {
        CGameNetwork.Instance.RemoteRoad = new TamperedRoad(change);
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_LOCAL;
    }

    public void AssertEqualsFreshLogin()
    {
        var held = ModelText.Of(User);

        OfflineSession.LogIn();
        Assert.Equal(ModelText.Of(User), held);
    }

    public void Dispose() => Game.Dispose();

    private sealed class TamperedRoad(Action<AjaxResponseResult> change) : IServerRoad
    {
        public async Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter)
        {
            var result = await CGameNetwork.Instance.OfflineRoad.Exchange(command, parameter);

            change(result);
            return result;
        }
    }
}
