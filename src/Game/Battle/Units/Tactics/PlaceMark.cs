/*
 * Draws a circle on a formation's place and an arrow that leads there. The three shapes are made
 * once as children, so Show only has to move and turn the parent and fit the shaft to the
 * distance.
 */
using Engine.Graphics;
using Kav.Battle.Scene;

namespace Kav.Battle.Units.Tactics;

/// <summary>One place of a formation, with an arrow from the hero who would go there. It pulses while the battle stands still.</summary>
internal sealed class PlaceMark : Component
{
    private const float Radius = 0.9f;
    private const float HeadLength = 1.1f;
    private const float HeadAngle = 60;
    private const float ShaftWidth = 0.4f;
    private const float PulsesPerSecond = 0.8f;

    private GroundShape _spot = null!;
    private GroundShape _shaft = null!;
    private GroundShape _head = null!;
    private double _shownAt;

    /// <summary>
    /// Read only in Show, so a change takes effect the next time the mark is shown.
    /// </summary>
    public bool ShowsSpot { get; set; } = true;

    public void Show(Vector3 place, Vector3 from)
    {
        // What remains for the shaft after a radius at both ends and the head: 10 apart leaves
        // 7.1. Up to 2.9 nothing remains and the arrow is hidden, as when both points are the
        // same.
        var length = Vector3.Distance(from, place) - 2 * Radius - HeadLength;
        (Object.Position, Object.Yaw, _shownAt) = (place, Angles.YawOf(place - from), Time.Unscaled);

        _spot.Visible = ShowsSpot;
        _shaft.Visible = _head.Visible = length > 0;
        _shaft.Size = new Vector2(ShaftWidth, length);
        // The shaft is placed by its middle, here 5.55 behind the place for a length of 7.1.
        _shaft.Object.LocalPosition = -Vector3.UnitZ * (Radius + HeadLength + length / 2);
    }

    protected override void OnCreated()
    {
        _spot = AddShape(new GroundShape { Kind = GroundShapeKind.Circle, Radius = Radius });
        _shaft = AddShape(new GroundShape { Kind = GroundShapeKind.Box });

        // A fan that opens backwards from the rim of the place.
        _head = AddShape(new GroundShape { Kind = GroundShapeKind.Fan, Radius = HeadLength, Angle = HeadAngle });
        (_head.Object.LocalPosition, _head.Object.LocalRotation) = (-Vector3.UnitZ * Radius, Angles.FromYaw(180));
    }

    /// <summary>
    /// The fraction runs from 0 to 1 every 1.25 seconds, starting anew with each Show.
    /// </summary>
    protected override void OnUpdate() => _spot.Fill = _shaft.Fill = (float)((Time.Unscaled - _shownAt) * PulsesPerSecond % 1);

    private GroundShape AddShape(GroundShape shape)
    {
        shape.Color = BattlePalette.Aim;
        return new SceneObject($"{shape.Kind}", Object) { Layer = Layers.TransparentFX }.Add(shape);
    }
}
