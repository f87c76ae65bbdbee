using Kav.Assets;
using Kav.Assets.Data;
using Kav.Features.Scanner;

namespace Kav.Minigames;

/// <summary>
/// The script of the minigame scene: it plays the comic when that is due, spends the ticket and adds the game's own scene.
/// </summary>
public sealed partial class CMiniGameLoader : Component
{
    private SceneObject emptyBg = null!;
    private bool isPlayGame;

    private static CUserInfo User => CUserInfo.Instance;

    private static Run Current => GameLoop.Current.Service<Run>();

    /// <summary>Whether the present round has asked for its result.</summary>
    public static bool isShowMiniGameResult => Current.HasResult;

    internal static string ScoreFormat { get => Current.ScoreFormat; set => Current.ScoreFormat = value; }

    public static string SceneOf(int minigameIndex) =>
        $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/Scenes/MiniGame_{minigameIndex}";

    /// <summary>Opens the result of the medal and score that the game has written, once in a round.</summary>
    public static Task ShowMiniGameResult()
    {
        if (Current.HasResult)
            return Task.CompletedTask;

        Current.HasResult = true;
        return UiBoot.Run().DisplayDialogWithPieceAsync(MiniGameResultNew.Dialog());
    }

    public static void HideLoadedMiniGameScene()
    {
        foreach (var root in Current.miniGameSceneInstance?.Roots.ToList() ?? [])
            root.SetActive(false);
    }

    /// <summary>Plays the chosen game as a test: no ticket is spent, no result is sent, and closing the result leads nowhere.</summary>
    /// <param name="scene">The address of a test scene to play in place of the game's own.</param>
    public static void LoadAlone(string? scene = null)
    {
        User.SetIsPlayingMiniGame(false);
        BeginRound();
        Current.miniGameSceneInstance = Template.LoadScene(scene ?? SceneOf(User.MiniGameIdx));
    }

    protected override void OnCreated()
    {
        if (UiManager.Exists)
            UiManager.Instance.HideScanHUD();

        emptyBg = MiniGameRound.AddScreen(MiniGameCover.BackdropAddress, Object);
    }

    protected override void OnUpdate()
    {
        if (isPlayGame || !User.IsCompleteMinigameTransition)
            return;

        isPlayGame = true;
        SetGame();
    }

    // However the scene is left, also for the title after a lost connection.
    protected override void OnDestroyed()
    {
        DropTutorial();

        if (UiManager.Exists)
            UiManager.Instance.TouchEffectVisible(true);
    }

    private static void BeginRound()
    {
        UiManager.Instance.TouchEffectVisible(false);
        Current.HasResult = false;
        User.SetMiniGameCheatResult(0);
        User.SetIsMiniGameOver(false);
        MiniGameRound.Record(medal: 0, score: 0);
    }

    private static void ReturnToMap()
    {
        User.SetIsPlayingMiniGame(false);
        CSceneModel.Current.SetNextScene(SceneType.Collection, new CCollectionSceneConfig());
    }

    private async Task LoadMiniGame()
    {
        using var busy = EventSystemScope.Lock();

        // The cover of the scene change may still be on its way out, and must not take the next one with it.
        await CSceneModel.Current.Switching.For(this);

        if (!await FetchScene() || !await SpendTicket())
            return;

        BeginRound();
        await UiManager.Instance.LoadTransition(TransitionType.Cloud, SceneType.Collection, SceneType.MiniGame).For(this);
        await Records.Fetch($"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/MiniGame_{User.MiniGameIdx}/").For(this);
        CSceneModel.Current.LoadingProgress = 1;
        DropTutorial();
        emptyBg.SetActive(false);
        Current.miniGameSceneInstance = Template.LoadScene(SceneOf(User.MiniGameIdx), LoadMode.Additive);
        UiManager.Instance.UnloadTransition().Forget();
    }

    /// <summary>Comes before the ticket, so that none is spent on a game that cannot be had.</summary>
    private async Task<bool> FetchScene()
    {
        var address = SceneOf(User.MiniGameIdx);

        if (Template.Exists(address))
        {
            var download = Engine.Assets.Downloads.AssetDownloads.Current.Download(address).Task;

            await Task.WhenAny(download).For(this);

            if (download.IsCompletedSuccessfully)
                return true;
        }

        UiManager.Instance.ToastMessage(Words.Of("MINIGAME_UNAVAILABLE"));
        ReturnToMap();
        return false;
    }

    private async Task<bool> SpendTicket()
    {
        var network = CGameNetwork.Instance;
        var request = new CLoginMinigameProtocolParameter { scan_id = User.CurrentScannerIdx, collection_id = User.CurrentCollectionIdx };
        var reply = await network.SendForCode(request).For(this);

        if (!reply.has_error)
        {
            User.SetIsPlayingMiniGame(true);
            User.SetMiniGameTicketCount(Math.Max(User.MiniGameTicketCount - 1, 0));
            User.GetScannerInfoById(request.scan_id)?.SetTicketCount(User.MiniGameTicketCount);
        }
        else if (!network.HasEndedSession(reply))
        {
            network.Notices.ShowRefusal(network.Explain(request, reply));
            ReturnToMap();
        }

        return !reply.has_error;
    }

    /// <summary>What outlives the loader: the games and the result reach it without one.</summary>
    private sealed class Run
    {
        public bool HasResult;
        public string ScoreFormat = "0";
        public Scene? miniGameSceneInstance;
    }
}
