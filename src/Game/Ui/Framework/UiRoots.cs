namespace Kav.Ui.Framework;

/// <summary>A layer of the UI under the name by which presenters ask for it.</summary>
public abstract class UiRoot<T>(CanvasType layer) : CSingleton<T>
    where T : class, new()
{
    public SceneObject Object => UiManager.Instance.dicCanvas[layer];

    /// <summary>With false, touches go through everything on the layer.</summary>
    public void SetEnableGraphicRaycaster(bool enabled) => Object.GetOrAdd<UiGroup>().TakesTouches = enabled;
}

public sealed class UIRootManager() : UiRoot<UIRootManager>(CanvasType.Popup);

public sealed class UIGuideRootManager() : UiRoot<UIGuideRootManager>(CanvasType.AbovePopup);

public sealed class UIBelowHudManager() : UiRoot<UIBelowHudManager>(CanvasType.Panel)
{
    public void SetChildEnable(string childName, bool enabled) => Object.Find(childName)?.SetActive(enabled);
}
