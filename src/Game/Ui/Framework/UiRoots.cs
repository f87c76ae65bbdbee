namespace Kav.Ui.Framework;

/// <summary>A layer of the UI under the name by which presenters ask for it.</summary>
public abstract class UiRoot<T>(CanvasType layer) : CSingleton<T>
    where T : class, new()
{
    public SceneObject Object => UiManager.Instance.dicCanvas[layer];

    /// <summary>Whether the layer takes touches; if not, they go through everything on it.</summary>
    public void SetEnableGraphicRaycaster(bool enabled) => Object.GetOrAdd<UiGroup>().TakesTouches = enabled;
}

public sealed class UIRootManager() : UiRoot<UIRootManager>(CanvasType.Popup);

public sealed class UIGuideRootManager() : UiRoot<UIGuideRootManager>(CanvasType.AbovePopup);

public sealed partial class UIBelowHudManager() : UiRoot<UIBelowHudManager>(CanvasType.Panel);

public sealed class UISlotManager() : UiRoot<UISlotManager>(CanvasType.Panel);

/// <summary>Where presenters find the camera of the UI.</summary>
public sealed class UICameraManager : CSingleton<UICameraManager>
{
    public UiCamera UICamera { get; } = new();
}

/// <summary>How the UI lies on the screen: flat, over every scene's camera, and a point of the screen is one of the canvas.</summary>
public sealed class UiCamera
{
    /// <summary>A scene's camera takes the answer, to find what lies behind that point of the UI.</summary>
    public Vector2 WorldToScreenPoint(Vector3 position) => position.AsVector2();

    public Vector3 ScreenToWorldPoint(Vector2 point) => new(point, 0);
}
