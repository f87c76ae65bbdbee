using Kav.Sound.Global;
using Kav.Ui.Hud;

namespace Kav.Ui.Framework;

/// <summary>The base of the records that a tagged panel is opened with.</summary>
public class CBelowHudPanelConfig;

/// <summary>What a tagged panel does, and what it wants of the HUD above it.</summary>
public abstract class CBelowHudPanelPresenter : Presenter
{
    public abstract bool IsBackToLobby { get; }

    public abstract bool IsPreventBack { get; }

    protected CBelowHudPanelConfig? m_Config { get; set; }

    public abstract void Setup(CConstants.BelowHudPanelTag tag, CBelowHudPanelConfig? config);

    public abstract void InitHud();

    public abstract void OnClose();

    public abstract void OnReopen();

    public abstract Observable<Unit> ObserveClosePanel();

    /// <summary>An empty one if it was opened without a record of that type.</summary>
    public TConfig GetConfig<TConfig>()
        where TConfig : CBelowHudPanelConfig, new() => m_Config as TConfig ?? new TConfig();
}

/// <inheritdoc/>
public class CBelowHudPanelPresenter<T> : CBelowHudPanelPresenter
    where T : class
{
    protected readonly Dictionary<HudRegion, bool> m_HudRegionsActiveSetting = [];
    protected CConstants.BelowHudPanelTag m_Tag;
    protected bool m_BackToLobby;
    protected bool m_PreventBack;
    protected bool m_ActiveCustomHud;

    private readonly Subject<Unit> m_OnClosePanel = new();

    public T View => field ??= Object.Get<T>() ?? throw new InvalidOperationException($"m_View is null (Type = {typeof(T).Name})");

    public override bool IsBackToLobby => m_BackToLobby;

    public override bool IsPreventBack => m_PreventBack;

    public override void Setup(CConstants.BelowHudPanelTag tag, CBelowHudPanelConfig? config)
    {
        (_, m_Tag, m_Config) = (View, tag, config);
        m_HudRegionsActiveSetting.Clear();
        Init();
        SoundManager.InstallButtonTabSound(this);
    }

    public override void InitHud()
    {
        SetRegions(asWanted: true);
        UIHUDManager.Instance.SetActiveCustomHUD(m_ActiveCustomHud);
    }

    public override void OnClose()
    {
        SetRegions(asWanted: false);
        m_OnClosePanel.OnNext(Unit.Default);
    }

    public override void OnReopen() => UIHUDManager.Instance.SetActiveCustomHUD(m_ActiveCustomHud);

    public override Observable<Unit> ObserveClosePanel() => m_OnClosePanel;

    /// <summary>Fills the view, and sets the flags and the regions.</summary>
    protected virtual void Init()
    {
    }

    private void SetRegions(bool asWanted)
    {
        foreach (var (region, isActive) in m_HudRegionsActiveSetting)
            UIHUDManager.Instance.MainHudPresenter?.SetActiveRegion(region, isActive == asWanted);
    }
}
