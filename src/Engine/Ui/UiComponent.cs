namespace Engine.Ui;

/// <summary>A component that lives in a rectangle; its object gets one if it has none.</summary>
public abstract class UiComponent : Component
{
    public UiRect Rect => field ??= Object.GetOrAdd<UiRect>();

    /// <summary>Stores a value that layout depends on, and answers whether it differed.</summary>
    protected bool ChangeLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;

        field = value;
        Rect.MarkDirty();
        return true;
    }
}
