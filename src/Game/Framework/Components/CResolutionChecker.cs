using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>Keeps a flat camera's view as wide as it is at 16:9 where the picture is squarer. The canvas is the picture.</summary>
public sealed class CResolutionChecker : Component
{
    /// <summary>The picture's width for its height, as a share of 16:9.</summary>
    internal static float Wideness => Canvas.Width * 9f / (Canvas.Height * 16);

    // Once, and not at each enabling: the factor would pile up.
    protected override void OnCreated() => Object.Get<Camera>()?.OrthographicSize /= Math.Min(Wideness, 1);
}

/// <summary>Stretches its object sideways with the picture.</summary>
public sealed class CResolutionScale : Component
{
    protected override void OnCreated() => Object.LocalScale = new Vector3(CResolutionChecker.Wideness, 1, 1);
}
