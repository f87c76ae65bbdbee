using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>
/// Keeps its camera's view as wide as it is at 16:9 where the picture is squarer, as cameras do unless another component fits them.
/// </summary>
public sealed class CResolutionChecker : Component
{
    protected override void OnEnabled() => Object.Get<Camera>()?.FitsHeight = false;
}

/// <summary>Stretches its object sideways with the picture.</summary>
public sealed class CResolutionScale : Component
{
    protected override void OnCreated() =>
        Canvas.Shapes.Subscribe(shape => Object.LocalScale = new Vector3(shape.Width * 9 / (shape.Height * 16), 1, 1)).AddTo(this);
}
