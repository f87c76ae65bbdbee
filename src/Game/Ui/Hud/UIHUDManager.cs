namespace Kav.Ui.Hud;

/// <summary>The parts of the HUD that a tagged panel can show or hide.</summary>
public enum HudRegion
{
    Profile = 1,
    Resources,
    Shop,
    Settings,
}

/// <summary>Holds the HUD of the tagged panels, and the one that a scene brings along.</summary>
public sealed class UIHUDManager : CMonoSingleton<UIHUDManager>
{
    private SceneObject? _subHud;

    public CHudPresenter? m_MainHudPresenter { get; set; }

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
