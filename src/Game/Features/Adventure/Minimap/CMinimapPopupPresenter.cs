/*
 * Shows the running adventure in an enlarged minimap under the title of its main stage. The
 * presenter sets up the minimap that the view supplies and passes clicks on the exit button on
 * through ObserveExit; it does not close the popup itself.
 */
namespace Kav.Features.Adventure;

public sealed class CMinimapPopupConfig : CPopupConfig;

/// <summary>The running adventure's minimap, enlarged and with its names, among the popups that open by tag.</summary>
public sealed class CMinimapPopupPresenter : CPopupPresenter<IMinimapPopupView>
{
    private readonly Subject<Unit> m_OnExit = new();

    /// <summary>The player wants to leave; the opener closes the popup.</summary>
    public Observable<Unit> ObserveExit() => m_OnExit;

    protected override void Init()
    {
        // Setup comes first, because it sets the AdventureStageModel from which the title is read.
        // No adventure is passed, so it throws when none is running.
        View.MinimapManager.Setup(CMinimapManager.MINIMAP_TYPE.EXTENSION_NORMAL);
        View.StageTitle = View.MinimapManager.AdventureStageModel.GetMainStageTitle();
        View.OnClickExitAsObservable().Subscribe(m_OnExit.OnNext).AddTo(this);
    }
}

public interface IMinimapPopupView : IPopupView
{
    string StageTitle { set; }

    CMinimapManager MinimapManager { get; }

    Observable<Unit> OnClickExitAsObservable();
}

public sealed class CMinimapPopupView : CPopupView, IMinimapPopupView
{
    [Child("txt_Title")] private Label m_StageTitle = null!;
    [Child("UI_Minimap")] private CMinimapManager m_MinimapManager = null!;
    [Child("btn_Exit")] private Button m_ExitButton = null!;

    public string StageTitle { set => m_StageTitle.Text = value; }

    public CMinimapManager MinimapManager => m_MinimapManager;

    public Observable<Unit> OnClickExitAsObservable() => m_ExitButton.Clicked;
}
