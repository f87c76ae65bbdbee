namespace Kav.Framework.Components;

/// <summary>Flies an object along a curve in the x–y plane from here to a target, and keeps it on the target from then on.</summary>
public sealed partial class MoveToTarget : Component
{
    public SceneObject? _object;
    public SceneObject? _target;

    /// <summary>Duration of the flight, in seconds.</summary>
    public float _duration = 1;

    /// <summary>Scales the places of the two control points, about the world's origin.</summary>
    public float _curve_power = 1;

    /// <summary>The share of the way for each share of the time.</summary>
    public Curve _speed_curve = new(new(0, 0), new(1, 1));

    /// <summary>Where the flight seems to come from. Without one, it sets out straight.</summary>
    public SceneObject? _control1;

    /// <summary>Where the flight seems to go on to. Without one, it arrives straight.</summary>
    public SceneObject? _control2;

    private float _cur_time;

    protected override void OnEnabled()
    {
        if (_object == null)
        {
            Log.Error($"{Name}: Object is null");
            Enabled = false;
            return;
        }

        (_object.LocalPosition, _cur_time) = (Vector3.Zero, 0);
    }

    protected override void OnUpdate()
    {
        if (_object == null || _target == null)
            return;

        var (p1, p2) = (Object.Position, _target.Position);
        var p0 = _control1 == null ? p1 : _control1.Position * _curve_power;
        var p3 = _control2 == null ? p2 : _control2.Position * _curve_power;
        var t = _speed_curve.At(_cur_time < _duration ? _cur_time / _duration : 1);

        _object.Position = new Vector3(Vectors.OnCurve(p0.AsVector2(), p1.AsVector2(), p2.AsVector2(), p3.AsVector2(), t), p1.Z);
        _cur_time = Math.Min(_cur_time + Time.Delta, _duration);
    }
}
