namespace Kav.Battle.Scene;

/// <summary>Finds the nearest place from which a camera of a fixed direction has some points in one part of its picture.</summary>
/// <param name="least">The lower left corner of that part, as slopes from the line of sight.</param>
/// <param name="most">Its upper right corner.</param>
public struct Viewfinder(Quaternion turn, Vector2 least, Vector2 most)
{
    // Each edge of the part is a plane through the eye. These say where the planes lie once they touch the outermost points.
    private Vector2 _low = new(float.MaxValue);
    private Vector2 _high = new(float.MinValue);
    private float _nearest = float.MaxValue;

    public void Include(Vector3 point)
    {
        var seen = Vector3.Transform(point, Quaternion.Conjugate(turn));
        _low = Vector2.Min(_low, seen.AsVector2() - least * seen.Z);
        _high = Vector2.Max(_high, seen.AsVector2() - most * seen.Z);
        _nearest = Math.Min(_nearest, seen.Z);
    }

    /// <summary>Room that is left over is shared evenly between the sides.</summary>
    /// <param name="clearance">How many metres it keeps from the nearest point at least.</param>
    public readonly Vector3 Eye(float clearance)
    {
        var tight = (_low - _high) / (most - least);
        var depth = Math.Min(Math.Min(tight.X, tight.Y), _nearest - clearance);
        return Vector3.Transform(new Vector3((_low + _high + (least + most) * depth) / 2, depth), turn);
    }
}
