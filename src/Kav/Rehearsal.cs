using Engine.Assets;
using Kav.App;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.Features.Tutorial;

namespace Kav;

/// <summary>
/// A piece of the game, played on a thread of its own before the player gets there, without window, sound or save. It leaves the code
/// compiled, so that the real thing opens sooner.
/// </summary>
internal sealed class Rehearsal : IDisposable
{
    // From the lobby into the first cut of a comic.
    private const int BattleFrames = 300;

    private volatile bool _isOver;

    private Rehearsal(Action start, int frames, bool isAside) => Playing = Task.Run(() =>
    {
        try
        {
            using var loop = new GameLoop(isAside: isAside);
            start();

            for (var frame = 0; frame < frames && !_isOver; frame++)
                loop.Tick(1f / 60);
        }
        catch (Exception fault)
        {
            // It will fail again in the game, which can tell the player of it.
            Log.Fault(fault);
        }
    });

    public Task Playing { get; }

    /// <summary>The way from the title towards the lobby, for while the driver opens the window. It must end before the game begins.</summary>
    public static Rehearsal OfStart() => new(StartGame, int.MaxValue, isAside: false);

    /// <summary>
    /// The opening of a battle, for while the player looks round the lobby. It is over when the game ends, and before the tables are loaded anew.
    /// </summary>
    public static Rehearsal OfBattle()
    {
        var rehearsal = GameLoop.Current.Provide(new Rehearsal(StartBattle, BattleFrames, isAside: true));
        MessageBroker.Receive<SessionEnded>().Subscribe(_ => rehearsal.Dispose());
        return rehearsal;
    }

    /// <summary>Breaks it off.</summary>
    public void Dispose()
    {
        _isOver = true;
        Playing.Wait();
    }

    private static void StartGame()
    {
        (UIPrologueView.IsPrologueSeen, Preferences.UserAgreement) = (true, true);
        EntryTutorialManager.Instance.SkipsUnasked = true;
        GameStart.Run();
    }

    private static void StartBattle()
    {
        // The game's own store keeps what is loaded and downloaded. A scene that ends here must not let go of it.
        GameLoop.Current.Provide(new AssetStore(AssetStore.Current.Folder));
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        CSceneModel.Current.SetNextScene(SceneType.Battle, CBattleSceneConfig.CreateWithTutorial_1());
    }
}
