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

/// <summary>Holds the HUD of the tagged panels, and the one that a scene brings along.</summary>
public sealed class UIHUDManager : CMonoSingleton<UIHUDManager>
{
    private SceneObject? _subHud;

    public CHudPresenter? m_MainHudPresenter { get; set; }

    /// <summary>The HUD that a scene brought along, while it is shown and wants the back key.</summary>
    public IBackKeyHud? BackKeyHud => _subHud is { IsAlive: true, ActiveInHierarchy: true } ? _subHud.Get<IBackKeyHud>() : null;

    public void AddSubHudView(SceneObject view, bool alwaysShowMainHud = false)
    {
        _subHud = view;
        view.SetParent(CPopupModel.GetUIHUD());
        SetActiveMainHUD(alwaysShowMainHud);
    }

    public void RemoveSubHudView()
    {
        if (_subHud != null)
            _subHud.Destroy();

        SetActiveMainHUD(true);
    }

    public void SetActiveMainHUD(bool active)
    {
        if (m_MainHudPresenter != null)
            m_MainHudPresenter.Object.SetActive(active);
    }

    public void SetActiveCustomHUD(bool active)
    {
        if (_subHud != null)
            _subHud.SetActive(active);
    }
}

/// <summary>The HUD of the tagged panels.</summary>
public abstract class CHudPresenter : Presenter
{
    public abstract Observable<Unit> ObserveActionBack();

    public abstract void SetActiveBackButton(bool active);

    public abstract void SetActiveRegion(HudRegion region, bool active);
}
