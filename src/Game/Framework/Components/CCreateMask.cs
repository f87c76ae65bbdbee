namespace Kav.Framework.Components;

/// <summary>Cuts what lies below its object to a rectangle around it.</summary>
public sealed class CCreateMask : UiComponent
{
    public int width;
    public int height;

    protected override void OnStarted()
    {
        Rect.Size = new Vector2(width, height);
        Object.GetOrAdd<Mask>();
    }
}
