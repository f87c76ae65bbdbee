namespace Kav.Framework.Components;

/// <summary>Makes cells from a template, as its children.</summary>
public sealed class UICellContainer : Component
{
    /// <summary>The address of the template.</summary>
    public string cellTemplate = "";

    public SceneObject GetInstance() => Template.Instantiate(cellTemplate, Object);

    public void ClearContainer() => Object.DestroyChildren();
}

/// <summary>Keeps its rectangle as large as another one would like to be.</summary>
public sealed class ChildSizeFitter : UiComponent
{
    public UiRect? m_ReferChild;

    protected override void OnUpdate()
    {
        if (m_ReferChild == null)
            return;

        var width = m_ReferChild.PreferredWidth;
        Rect.Size = new Vector2(width, m_ReferChild.PreferredHeight(width));
    }
}

/// <summary>Switches off the controls of a group until it is disposed: <c>using var busy = new CanvasInteractScope(group);</c></summary>
public struct CanvasInteractScope : IDisposable
{
    private readonly UiGroup canvasGroup;
    private bool disposeInteractable = true;

    public CanvasInteractScope(UiGroup group) => (canvasGroup = group).Interactable = false;

    /// <summary>Chooses how the group is left at the end.</summary>
    public void SetInteractable(bool interactable) => disposeInteractable = interactable;

    public readonly void Dispose() => canvasGroup.Interactable = disposeInteractable;
}
