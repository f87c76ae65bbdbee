namespace Kav.Framework.Components;

/// <summary>Keeps its object at a size of its own, however the canvas above it is scaled.</summary>
public sealed class SpriteScaler : Component
{
    public float m_CustomScale = 1;

    protected override void OnStarted()
    {
        if (Object.InParents<Canvas>() is { } canvas)
            Object.LocalScale = new Vector3(m_CustomScale / canvas.Object.LocalScale.X);
    }
}
