using static Kav.Framework.CConstants;

namespace Kav.Ui.Hud;

/// <summary>The parts of the HUD that a tagged panel can show or hide.</summary>
public enum HudRegion
{
    Profile = 1,
    Resources,
    Shop,
    Settings,
}

/// <summary>A HUD that takes the back key while no popup is open.</summary>
public interface IBackKeyHud
{
    void OnEscape();
}

/// <summary>The HUD above the tagged panels, which stays for the whole run.</summary>
public interface IMainHud
{
    void Setup();

    Observable<bool> ObserveActionBack();

    void SetActiveBackButton(bool active);

    void SetActiveRegion(HudRegion region, bool active);
}

/// <summary>Holds the HUD of the tagged panels, and the one that a scene brings along.</summary>
public sealed partial class UIHUDManager : CMonoSingleton<UIHUDManager>
{
    private const string MainHudAddress = "Assets/AddressableResources/HUD/Prefabs/UI_Hud";

    private readonly Value<SceneObject?> m_SubHudView = new();
    private readonly Value<HUDTooltipType> m_TooltipType = new(HUDTooltipType.None);
    private SceneObject? m_MainHudView;

    public IMainHud? MainHudPresenter => m_MainHudView != null ? m_MainHudView.Get<IMainHud>() : null;

    public Observable<SceneObject?> SubHudView => m_SubHudView;

    public ReadOnlyReactiveProperty<HUDTooltipType> TooltipType => m_TooltipType;

    public HUDTooltipType SetTooltipType { set => m_TooltipType.Value = value; }

    public bool IsActiveMainHUD => m_MainHudView is { IsAlive: true, ActiveSelf: true };

    public bool IsActiveSubHUD => SubHud is { ActiveSelf: true };

    /// <summary>The topmost HUD that wants the back key; without one, the topmost panel that has a bar of its own.</summary>
    public IBackKeyHud? BackKeyHud => Host.Children.Reverse().Concat(CBelowHudPanelModel.GetUIRoot().Children.Reverse())
        .Where(child => child.ActiveSelf).Select(child => child.Get<IBackKeyHud>()).FirstOrDefault(hud => hud is not null);

    private static SceneObject Host => CPopupModel.GetUIHUD();

    private SceneObject? SubHud => m_SubHudView.Value is { IsAlive: true } hud ? hud : null;

    /// <summary>Makes the main HUD, unless it is there already.</summary>
    public void LoadHUD()
    {
        if (m_MainHudView != null)
            return;

        m_MainHudView = Template.Instantiate(MainHudAddress, Host);
        MainHudPresenter!.Setup();
    }

    /// <summary>The scene's own HUD if there is one, else the main HUD.</summary>
    public SceneObject? GetCurrentHudView() => SubHud ?? m_MainHudView;

    public void AddSubHudView(SceneObject view, bool alwaysShowMainHud = false)
    {
        view.SetParent(Host);
        SetActiveMainHUD(alwaysShowMainHud);
        m_SubHudView.Value = view;
    }

    public void RemoveSubHudView()
    {
        SubHud?.Destroy();
        m_SubHudView.Value = null;
        SetActiveMainHUD(true);
    }

    /// <summary>Takes the HUD of the scene that is entered. One without its own has the UI manager's top bar, or none.</summary>
    public void ReplaceSubHud(SceneObject? view, bool alwaysShowMainHud)
    {
        RemoveSubHudView();

        if (view != null)
            AddSubHudView(view, alwaysShowMainHud);
        else
            SetActiveMainHUD(false);
    }

    public void SetActiveMainHUD(bool active) => CUIFunc.SetActiveByActiveSelf(m_MainHudView, active);

    public void SetActiveHUD(bool active) => CUIFunc.SetActiveByActiveSelf(GetCurrentHudView(), active);

    public void SetActiveCustomHUD(bool active) => SubHud?.SetActive(active);

    /// <summary>Whether the HUD's layer takes touches; if not, they go through everything on it.</summary>
    public void SetEnableGraphicRaycaster(bool enabled) => Host.GetOrAdd<UiGroup>().TakesTouches = enabled;
}
