using Engine.Assets.Downloads;
using Kav.Assets;

namespace Kav.Ui.Framework;

/// <summary>
/// The animated covers of a change of scene. Where screens are panels only the minigames' is used, and loading screens do the rest.
/// </summary>
public sealed partial class UITransitionManager : CSingleton<UITransitionManager>
{
    private readonly Subject<(TransitionType, TransitionEffectType)> m_OnChangeAsObservable = new();
    private TransitionType m_SelectedType;
    private SceneObject? currentTransition;

    public Observable<(TransitionType Type, TransitionEffectType Effect)> OnChangeAsObservable => m_OnChangeAsObservable;

    /// <summary>The cover that <see cref="Test_Load"/> shows to a developer.</summary>
    public TransitionType TestType { get; set; }

    internal bool IsCovering => currentTransition != null && currentTransition.ActiveSelf;

    private static CUserInfo User => CUserInfo.Instance;

    private static bool IsTutorialSeen => Settings.Current.GetInt($"{PlayerSettings.SeenComic}{User.MiniGameIdx}_{User.MiniGameType}") == 1;

    private UiGroup m_Canvas =>
        field ??= UiRect.Create("Transitions", UiManager.Instance.dicCanvas[CanvasType.Screen]).Object.Add<UiGroup>();

    /// <summary>The cover is made anew each time, as that of a minigame names the level.</summary>
    public async Task LoadTransition(TransitionType type)
    {
        var address = AddressOf(type);

        await AssetDownloads.Current.Download(address).Task.For(UiManager.Instance);

        Drop();
        m_Canvas.Object.SetAsLastSibling();
        currentTransition = Template.Instantiate(address, m_Canvas.Object, active: false);
        currentTransition.GetOrAdd<CTransitionPresenter>().Setup(type);
        Announce(type, TransitionEffectType.Load);
        await Wait(type);
    }

    /// <summary>Before a minigame whose tutorial the player has seen, the cover stays and offers its three choices.</summary>
    public async Task UnloadTransition()
    {
        if (m_SelectedType != TransitionType.Loading_Minigame)
        {
            Announce(m_SelectedType, TransitionEffectType.Unload);
        }
        else if (IsTutorialSeen)
        {
            currentTransition!.InChildren<CTransitionMiniGameLevelNew>()!.SetHud();
            return;
        }
        else
        {
            EndMinigameCover(isComplete: true);
        }

        await Wait(m_SelectedType);
    }

    public void PlayMiniGame()
    {
        if (currentTransition != null)
            currentTransition.SetActive(false);

        EndMinigameCover(isComplete: true);
    }

    /// <summary>Waits for as long as a cover of that type takes to come or to go.</summary>
    internal static async Task Wait(TransitionType type) =>
        await UiManager.Instance.DelaySeconds(type is TransitionType.Loading or TransitionType.Loading_Battle ? 0.5f : 1, Clock.Scaled);

    internal void CancelMiniGame()
    {
        EndMinigameCover(isComplete: false);
        Announce(TransitionType.Cloud, TransitionEffectType.Unload);
    }

    internal void Drop()
    {
        if (currentTransition != null)
            currentTransition.Destroy();
    }

    private static string AddressOf(TransitionType type)
    {
        var common = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Transition/Transition_Effect_{type}";
        var own = $"{common}_{User.MiniGameIdx}";

        // A minigame may bring a cover of its own.
        return Template.Exists(own) ? own : common;
    }

    private void EndMinigameCover(bool isComplete)
    {
        UiManager.Instance.HideMainHUD();
        User.SetIsCompleteMinigameTransition(isComplete);
        Announce(m_SelectedType, TransitionEffectType.Unload);
    }

    private void Announce(TransitionType type, TransitionEffectType effect)
    {
        m_SelectedType = type;
        m_OnChangeAsObservable.OnNext((type, effect));
    }
}
