using Engine.Assets.Downloads;
using Kav.Assets;
using Kav.Features.Scanner;

namespace Kav.Ui.Framework;

// What covers the screen while the scene changes. Its waits are in scaled time: whoever leaves a paused battle first lets time run.
public sealed partial class UiManager
{
    private readonly Subject<(TransitionType, TransitionEffectType)> m_OnChangeAsObservable = new();
    private TransitionType m_SelectedType;
    private SceneObject? currentTransition;

    public Observable<(TransitionType Type, TransitionEffectType Effect)> OnChangeAsObservable => m_OnChangeAsObservable;

    /// <summary>Of the last loading screen.</summary>
    public SceneLoadType sceneLoadType { get; private set; } = SceneLoadType.InBattle;

    /// <summary>The one that is up, if any.</summary>
    public LoadingPanel? LoadingScreen => panelList[LoadingKey] is LoadingPanel { Object.ActiveSelf: true } panel ? panel : null;

    private bool IsCovered => LoadingScreen is { IsShown: true } || (currentTransition != null && currentTransition.ActiveSelf);

    private bool IsScannerWay => sceneLoadType is SceneLoadType.InScanner or SceneLoadType.OutScanner;

    private string LoadingKey => IsScannerWay ? Panel_ScanLoading.Key : Panel_Loading.Key;

    private float CoverSeconds => m_SelectedType is TransitionType.Loading or TransitionType.Loading_Battle ? 0.5f : 1;

    /// <param name="stageID">Of a battle, whose planet is then the picture.</param>
    public async Task LoadTransition(TransitionType type, SceneType current, SceneType next, int stageID = 0)
    {
        m_SelectedType = type;

        if (type == TransitionType.Loading_Minigame)
            await ShowMinigameCover();
        else
            await ShowLoadingScreen(LoadingWay.To(next, current, stageID));

        await this.DelaySeconds(CoverSeconds, Clock.Scaled);
    }

    /// <summary>Before a minigame whose tutorial the player has seen, the cover stays and offers its three choices.</summary>
    public async Task UnloadTransition()
    {
        var user = CUserInfo.Instance;

        if (m_SelectedType != TransitionType.Loading_Minigame)
        {
            ClosePanel(LoadingKey);
        }
        else if (Settings.Current.GetInt($"KAV_MINIGAME_TUTORIAL_{user.MiniGameIdx}_{user.MiniGameType}") == 1)
        {
            currentTransition!.InChildren<CTransitionMiniGameLevelNew>()!.SetHud();
            return;
        }
        else
        {
            EndMinigameCover(isComplete: true);
        }

        await this.DelaySeconds(CoverSeconds, Clock.Scaled);
    }

    public void PlayMiniGame()
    {
        if (currentTransition != null)
            currentTransition.SetActive(false);

        EndMinigameCover(isComplete: true);
    }

    public void CancelMiniGame()
    {
        EndMinigameCover(isComplete: false);
        m_SelectedType = TransitionType.Cloud;
        m_OnChangeAsObservable.OnNext((m_SelectedType, TransitionEffectType.Unload));
        CSceneModel.Current.SetNextScene(SceneType.Collection, new CCollectionSceneConfig());
    }

    /// <summary>Takes away every cover of a change that will not be finished.</summary>
    internal void DropTransition()
    {
        ClosePanel(Panel_Loading.Key);
        ClosePanel(Panel_ScanLoading.Key);
        DestroyMinigameCover();

        if (currentPanel == LoadingKey)
            currentPanel = prevPanel;
    }

    private async Task ShowLoadingScreen(Data_PanelLoading way)
    {
        var earlier = LoadingScreen;

        sceneLoadType = way.sceneType;

        ISetData data = IsScannerWay ? new Data_PanelScanLoading { isConnecting = sceneLoadType == SceneLoadType.InScanner } : way;

        // One cover follows another on the way back from a failed change, and what lies beneath must not show in between.
        if (earlier is { IsShown: true })
        {
            earlier.OnHide();
            DestroyMinigameCover();
        }

        await OpenPanelAsync(LoadingKey, CanvasType.Screen, data, _ => DestroyMinigameCover(), duration: earlier != null ? 0 : null);
    }

    private async Task ShowMinigameCover()
    {
        var address = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Transition/Transition_Effect_Loading_Minigame";
        var own = $"{address}_{CUserInfo.Instance.MiniGameIdx}";

        // A minigame may bring a cover of its own.
        address = Template.Exists(own) ? own : address;
        await AssetDownloads.Current.Download(address).Task.For(this);

        DestroyMinigameCover();
        currentTransition = Template.Instantiate(address, dicCanvas[CanvasType.Screen], active: false);
        currentTransition.GetOrAdd<CTransitionPresenter>().Setup(TransitionType.Loading_Minigame);
        m_OnChangeAsObservable.OnNext((m_SelectedType, TransitionEffectType.Load));
    }

    private void EndMinigameCover(bool isComplete)
    {
        HideMainHUD();
        CUserInfo.Instance.SetIsCompleteMinigameTransition(isComplete);
        m_OnChangeAsObservable.OnNext((m_SelectedType, TransitionEffectType.Unload));
    }

    private void DestroyMinigameCover()
    {
        if (currentTransition != null)
            currentTransition.Destroy();
    }
}
