namespace Kav.Ui.Framework;

/// <summary>The root of a panel below the HUD that is opened by its tag.</summary>
public class CBelowHudPanelView : View
{
    public CConstants.BelowHudPanelTag m_PanelTag;

    public CConstants.BelowHudPanelTag PanelTag => m_PanelTag;

    /// <inheritdoc cref="CPopupView.InstantiateUI"/>
    public static SceneObject InstantiateUI(SceneObject template, SceneObject parent) => Template.Copy(template, parent);
}
