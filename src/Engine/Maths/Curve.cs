namespace Engine.Maths;

/// <summary>A smooth line through keys with slopes. Before the first and after the last key it is flat.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    public float At(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Value;

        for (var index = 1; index < keys.Length; index++)
        {
            if (time < keys[index].Time)
                return Between(keys[index - 1], keys[index], time);
        }

        return keys[^1].Value;
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var bend = span * t * (1 - t) * ((1 - t) * from.OutSlope - t * to.InSlope);
        return float.Lerp(from.Value, to.Value, t * t * (3 - 2 * t)) + bend;
    }
}

public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);
