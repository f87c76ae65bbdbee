using Engine.Graphics;

namespace Kav.Minigames.Shooter;

/// <summary>Follows the hero with a little lag, and stops where the screen reaches the shore.</summary>
public sealed class SeaCamera(FlatWorld world, SceneObject hero, ShooterScene values) : Component
{
    private Vector3 _focus;

    /// <summary>Half of what the screen shows, in units along x and z.</summary>
    public Vector3 HalfView { get; } = new Vector3(Canvas.Core.Width, 0, Canvas.Core.Height) / 2 / values.PixelsPerUnit;

    /// <summary>Whether a place is within a share of the screen's size around its middle.</summary>
    public bool Sees(Vector3 place, float share = 1) =>
        Math.Abs(place.X - _focus.X) <= HalfView.X * share && Math.Abs(place.Z - _focus.Z) <= HalfView.Z * share;

    protected override void OnLateUpdate()
    {
        var reach = (new Vector3(values.Arena.X, 0, values.Arena.Y) / 2 + new Vector3(values.Camera.Margin) - HalfView).Flat();
        var goal = Vector3.Clamp(hero.Position, -reach, reach);

        world.Focus = _focus = Vector3.Lerp(goal, _focus, MathF.Exp(-Time.Delta / values.Camera.Lag));
    }
}
