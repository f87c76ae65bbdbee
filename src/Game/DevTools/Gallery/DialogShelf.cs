/*
 * Shows the UI that normally appears in the course of the game: dialogs, loading covers, reward
 * effects and widgets. Page is the common path for all but the widgets: it starts the UiManager,
 * draws a background into the stage, registers TakeAway for when the stage goes, and then runs the
 * page's own action. Cover and Reward wrap Page with their settings. Most calls are started
 * without waiting for an answer, and SecondsBeforeShot decides which moment a picture catches.
 */
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.DevTools.Gallery;

/// <summary>Dialogs, toasts, covers and the game's own widgets, with their code running.</summary>
internal sealed class DialogShelf : IGalleryShelf
{
    private const string Question = "The scanner needs <color=#FFC44D>20 fuel</color> for one search. Shall I light it, Captain?";
    /// <summary>
    /// The wait that Page sets for its pages. A "with" behind the call replaces it, as "unfolding"
    /// does with 0.2 to be caught while still opening.
    /// </summary>
    private const float Opened = 1.2f;

    private static readonly Vector2 Usual = MessageBoxInfo.UsualSize;

    public IEnumerable<GalleryPage> Pages() => [.. Dialogs(), .. Covers(), .. Rewards(), .. Widgets()];

    private static IEnumerable<GalleryPage> Dialogs() =>
    [
        Page("dialogs", "one button", ui => ui.DisplayDialog("Mail", "Everything has been stowed in the cargo bay.", new(900, 450), "OK")),
        Page("dialogs", "two buttons", ui => ui.DisplayDialog("Start the scanner?", Question, Usual, "Start", "Not now")),
        Page("dialogs", "three buttons", ui => ui.DisplayDialog("Squad", "Keep the changes?", Usual, "Keep", "Drop", "Cancel", null, null)),
        Page("dialogs", "dimmed, no way around", ui => ui.DisplayDialog(new("Start the scanner?", Question, new(1200, 400))
        {
            mb_BtnInfos = [new("Start") { isDimmed = true, disableMessage = "There is not enough fuel." }, new("Not now")],
            closeOnlyMainButton = true,
        })),
        Page("dialogs", "long, without title", ui => ui.DisplayDialog("", string.Join(' ', Enumerable.Repeat(Question, 7)), Usual, "OK")),
        Page("dialogs", "unfolding", ui => ui.DisplayDialog("Scanner", Question, Usual, "Start")) with { SecondsBeforeShot = 0.2f },
        Page("dialogs", "system", ui => ui.DisplaySystemDialogAsync("No answer", "The server is silent.", "Retry").Forget()),
        Page("dialogs", "system, two buttons", ui => ui.DisplaySystemDialogAsync("Update", Question, "Update", "Later").Forget()),
        Page("dialogs", "yes or no", _ => UIPopup.Open("Start the scanner?", Question)),
        Page("dialogs", "notice", _ => CSystemMessagePopupPresenter.Open("ASSET_FUEL_DESC")) with { SecondsBeforeShot = 0.5f },
        Page("dialogs", "toasts", ui =>
        {
            ui.ToastMessage(string.Join(' ', Question, Question));
            ui.ToastMessage("Clear 1-4 to open the Lab.");
            ui.ToastMessage("There is not enough fuel.");
        }),
    ];

    private static IEnumerable<GalleryPage> Covers() =>
    [
        Cover("to the lobby", SceneType.Login, SceneType.Lobby),
        Cover("to a battle", SceneType.Campaign, SceneType.Battle),
        Cover("to the login", SceneType.Lobby, SceneType.Login),
        Cover("into the scanner", SceneType.Collection, SceneType.ScanNew),
        Cover("out of the scanner", SceneType.ScanNew, SceneType.Collection),
        Page("covers", "minigame", ui =>
        {
            ui.LoadTransition(TransitionType.Loading_Minigame, SceneType.Collection, SceneType.MiniGame).Forget();
            // Looks for the level at once, without awaiting the line above, so it relies on
            // LoadTransition having created it before its first wait.
            ui.Object.InChildren<CTransitionMiniGameLevelNew>()!.SetHud();
        }),
        Page("covers", "animated", _ => UITransitionManager.Instance.LoadTransition(TransitionType.Cloud).Forget()),
    ];

    /// <summary>
    /// The last number picks the phase to be photographed: the same Move effect is taken at 0.5
    /// while the minerals are set out and at 1.12 when the fuel arrives.
    /// </summary>
    private static IEnumerable<GalleryPage> Rewards() =>
    [
        Reward("minerals set out", RewardEffectType.Move, UserResourceType.Minerals, 0.5f),
        Reward("fuel arrives", RewardEffectType.Move, UserResourceType.Fuels, 1.12f),
        Reward("scatter of fuel", RewardEffectType.Explosion, UserResourceType.Fuels, 0.35f),
        Reward("scatter of minerals", RewardEffectType.Explosion, UserResourceType.Minerals, 0.35f),
    ];

    /// <summary>
    /// These templates live wholly in the stage, so they go without Page, its UiManager and its
    /// clearing up, and keep the record's default wait of 1 second unless set here.
    /// </summary>
    private static IEnumerable<GalleryPage> Widgets() =>
    [
        new("widgets", "followers and effects", stage => Template.Instantiate("ui/dev/followers", stage)),
        new("widgets", "small helpers", stage => Template.Instantiate("ui/dev/helpers", stage)),
        new("widgets", "touch", stage => Template.Instantiate("ui/effects/Fx_TouchScreen", stage)) { SecondsBeforeShot = 0.1f },
    ];

    private static GalleryPage Cover(string title, SceneType from, SceneType to) => Page("covers", title, ui =>
    {
        // Max throws on an empty table, so the tables must be loaded before a cover is opened. The
        // gallery's start options see to that.
        ui.LoadTransition(TransitionType.Loading, from, to, Tables.CampaignStageTable13.Keys.Max()).Forget();
        // Nothing is really being loaded, so the progress is set by hand and stays at 62 percent.
        CSceneModel.Current.LoadingProgress = 0.62f;
    });

    private static GalleryPage Reward(string title, RewardEffectType effect, UserResourceType resource, float moment)
    {
        return Page("rewards", title, ui => Repeat(ui).Forget()) with { SecondsBeforeShot = moment };

        async Task Repeat(UiManager ui)
        {
            // An empty object that serves as a sign of life. It belongs to the page's scene and
            // goes when the next page loads its own, which ends the loop below.
            var page = new SceneObject("Rewards");

            OfflineSession.LogIn();
            ui.SetHUD(new() { isBack = true, resources = [HUD_RESOURCE_TYPE.Minerals, HUD_RESOURCE_TYPE.FuelsWithTimer] });

            while (page.IsAlive)
            {
                // Each round gets fresh data and disposes of it at its end, also when the wait is
                // broken off by an exception.
                using var data = new CRewardPlusEffectData(RewardType.COIN, effect, new Vector3(0, -160, 0));

                data.UserResourceType = resource;
                await data.WaitRegist();
                // Tied to the page, so that the wait does not outlive it.
                await data.WaitEffect().For(page);
            }
        }
    }

    // The layers outlast the page, so the page takes away what it has put there.
    private static GalleryPage Page(string group, string title, Action<UiManager> show) => new(group, title, stage =>
    {
        var (ui, ground) = (UiBoot.RunStandalone(), UiRect.Create("Ground", stage).Object.Add<Image>());

        ground.Show("bg/bridge");
        // Registered before show runs, so that a page whose action throws half-way is cleared up
        // too.
        stage.Own(Disposable.Create(() => TakeAway(ui)));
        show(ui);
    })
    {
        SecondsBeforeShot = Opened,
    };

    /// <summary>
    /// It is not told which page was open, so it closes every kind of layer that a page here may
    /// have used. A page that uses a further kind needs a line for it here.
    /// </summary>
    private static void TakeAway(UiManager ui)
    {
        // On quitting no other page follows that would need clean layers.
        if (GameLoop.Current.IsQuitting)
            return;

        CPopupModel.Current.CloseAll();
        ui.ClearAllToastMessages();
        ui.CloseAllSystemPopup();
        ui.DropTransition();
        ui.ClearHudOptionStack();
        ui.HideMainHUD();
        ui.Clear(isForceAll: true);
    }
}
