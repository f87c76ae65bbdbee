using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Minigames;
using Kav.DevTools.Samples;
using Kav.Features.Bridge;
using Kav.Features.Campaign;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Minigames;

namespace Game.Tests.Screens;

/// <summary>A late player's visit to every place of the game, ending in the lobby.</summary>
internal sealed class RoundTrip : IDisposable
{
    private const float StaySeconds = 2;
    private const float LookRoundSeconds = 5;
    private const int MostNotices = 5;

    private static readonly (string Name, ContentType Door)[] Rooms =
        [("lab", ContentType.Lab), ("cargo", ContentType.Cargo), ("fabricator", ContentType.Capsule), ("shop", ContentType.Shop)];

    private readonly GameLoop _loop = new();
    private readonly Pilot _pilot;

    public RoundTrip()
    {
        _pilot = new Pilot(_loop);
        StockedSave.Write(SampleSave.Late);
        OfflineSession.LogIn();
        LabPlayers.SkipGuides();
        UiBoot.RunStandalone();
        Go(SceneType.Lobby);
        _pilot.Run(LookRoundSeconds);
    }

    private static CSceneModel Scenes => CSceneModel.Current;

    /// <param name="watch">Is given each place's name and the work of opening it, which it must run.</param>
    public void Make(Action<string, Action>? watch = null)
    {
        // A battle elsewhere would move the player, and the next round would show another planet.
        var stage = Tables.CampaignStageTable13.Values.First(row => row.space_id == CUserInfo.Instance.CurrentSpaceId);

        Visit("map", () => Go(SceneType.Campaign, new CCampaignSceneConfig { spaceId = stage.space_id }));
        Visit("bridge", () =>
        {
            UiManager.Instance.OpenPanel<Panel_Bridge>(new Data_PanelBridge { stageID = stage.stage_id });
            _pilot.Reach("btn_Battle");
        });
        Visit("battle", () =>
        {
            _pilot.Tap("btn_Battle");
            Arrive(SceneType.Battle);
        });
        Visit("lobby", () => Go(SceneType.Lobby));

        foreach (var (name, door) in Rooms)
        {
            Visit(name, () => _pilot.Finish(LobbyDoors.Current.Find(door)!.Enter(null)));
            Go(SceneType.Lobby);
        }

        Visit("collection", () =>
        {
            LobbyDoors.Current.Find(ContentType.Scanner)!.Enter(null);
            Arrive(SceneType.Collection);
        });
        Visit("scanner", () =>
        {
            Scenes.SetNextScene(SceneType.Scan, new CScanSceneConfig { scannerId = CUserInfo.Instance.CurrentScannerIdx });
            Arrive(SceneType.ScanNew);
        });
        Visit("event_board", () => _pilot.Finish(EventBoardVisit.Enter(shots: 10)));

        var scanner = CUserInfo.Instance.CurrentScannerIdx;

        foreach (var game in MiniGameEntry.All())
        {
            MiniGameEntry.Choose(game.Index, mode: 0, zone: 0);
            Settings.Current.Set($"KAV_MINIGAME_TUTORIAL_{game.Index}_0", 1);
            Scenes.SetNextScene(SceneType.MiniGame);
            _pilot.Reach("btn_Start");
            Visit(game.Name, () =>
            {
                _pilot.Tap("btn_Start");
                _pilot.RunUntil(() => SceneManager.Current.All.Any(scene => CMiniGameLoader.SceneOf(game.Index).EndsWith(scene.Name)));
                _pilot.Frames();
            });
            Go(SceneType.Lobby);
        }

        // Each minigame has brought its own scanner, and the next round must see the same places as this one.
        CUserInfo.Instance.SetCurrentScannerIdx(scanner);
        _pilot.Run(StaySeconds);

        void Visit(string name, Action open)
        {
            if (watch is null)
                open();
            else
                watch(name, open);

            _pilot.Run(StaySeconds);

            for (var notices = 0; notices < MostNotices && UiManager.Instance.HasOpenPopups; notices++)
            {
                _pilot.Strike(Engine.Input.Key.Escape);
                _pilot.Run(StaySeconds);
            }
        }
    }

    public void Dispose() => _loop.Dispose();

    private void Go(SceneType scene, CCampaignSceneConfig? map = null)
    {
        if (map is null)
            Scenes.SetNextScene(scene);
        else
            Scenes.SetNextScene(scene, map);

        Arrive(scene);
    }

    private void Arrive(SceneType scene) =>
        _pilot.RunUntil(() => Scenes.CurrentSceneType == scene && Scenes.Switching.IsCompleted, () => $"{scene} has not opened");
}
