using Kav.Features.Scanner;

namespace Kav.Ui.Framework;

// What covers the screen while the scene changes. Its waits are in scaled time.
public sealed partial class UiManager
{
    private TransitionType m_SelectedType;

    public Observable<(TransitionType Type, TransitionEffectType Effect)> OnChangeAsObservable => Covers.OnChangeAsObservable;

    /// <summary>What the last loading screen led to.</summary>
    public SceneLoadType sceneLoadType { get; private set; } = SceneLoadType.InBattle;

    /// <summary>The one that is up, if any.</summary>
    public LoadingPanel? LoadingScreen => panelList[LoadingKey] is LoadingPanel { Object.ActiveSelf: true } panel ? panel : null;

    private static UITransitionManager Covers => UITransitionManager.Instance;

    private bool IsCovered => LoadingScreen is { IsShown: true } || Covers.IsCovering;

    private bool IsScannerWay => sceneLoadType is SceneLoadType.InScanner or SceneLoadType.OutScanner;

    private string LoadingKey => IsScannerWay ? Panel_ScanLoading.Key : Panel_Loading.Key;

    /// <param name="stageID">Of a battle, whose planet is then the picture.</param>
    public async Task LoadTransition(TransitionType type, SceneType current, SceneType next, int stageID = 0)
    {
        m_SelectedType = type;

        if (type == TransitionType.Loading_Minigame)
        {
            await Covers.LoadTransition(type);
            return;
        }

        await ShowLoadingScreen(LoadingWay.To(next, current, stageID));
        await UITransitionManager.Wait(type);
    }

    /// <inheritdoc cref="UITransitionManager.UnloadTransition"/>
    public Task UnloadTransition()
    {
        if (m_SelectedType == TransitionType.Loading_Minigame)
            return Covers.UnloadTransition();

        ClosePanel(LoadingKey);
        return UITransitionManager.Wait(m_SelectedType);
    }

    public void PlayMiniGame() => Covers.PlayMiniGame();

    public void CancelMiniGame()
    {
        Covers.CancelMiniGame();
        m_SelectedType = TransitionType.Cloud;
        CSceneModel.Current.SetNextScene(SceneType.Collection, new CCollectionSceneConfig());
    }

    /// <summary>Takes away every cover of a change that will not be finished.</summary>
    internal void DropTransition()
    {
        ClosePanel(Panel_Loading.Key);
        ClosePanel(Panel_ScanLoading.Key);
        Covers.Drop();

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
            Covers.Drop();
        }

        await OpenPanelAsync(LoadingKey, CanvasType.Screen, data, _ => Covers.Drop(), duration: earlier != null ? 0 : null);
    }
}
