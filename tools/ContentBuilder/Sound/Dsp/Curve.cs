namespace ContentBuilder.Sound.Dsp;

/// <summary>A point of a moving value. Relative points count from the played note; a time of NaN means "at the end".</summary>
public readonly record struct CurvePoint(float Value, bool Relative, float Seconds);

/// <summary>A value that runs through points in straight lines. Pitches are in half tones, so their lines are even glides.</summary>
public sealed class Curve(params CurvePoint[] points)
{
    public static Curve Flat(float value, bool relative = false) => new(new CurvePoint(value, relative, 0));

    public float First => points[0].Value;

    public Curve Stretch(float factor) => new([.. points.Select(point => point with { Seconds = point.Seconds * factor })]);

    public float At(float seconds, float life, float note = 0)
    {
        var before = points[0];

        if (points.Length == 1)
            return Resolve(before, note);

        for (var i = 1; i < points.Length; i++)
        {
            var after = points[i];
            var start = TimeOf(i - 1, life);
            var end = TimeOf(i, life);

            if (seconds < end)
            {
                var part = Math.Clamp((seconds - start) / Math.Max(end - start, 1e-5f), 0, 1);
                return Resolve(before, note) * (1 - part) + Resolve(after, note) * part;
            }

            before = after;
        }

        return Resolve(before, note);
    }

    /// <summary>Points without a time are spread evenly between their neighbours; the last one lies at the end.</summary>
    private float TimeOf(int index, float life)
    {
        if (!float.IsNaN(points[index].Seconds))
            return points[index].Seconds;

        var (left, right) = (index, index);

        while (float.IsNaN(points[left].Seconds))
            left--;

        while (right < points.Length && float.IsNaN(points[right].Seconds))
            right++;

        var from = points[left].Seconds;
        var to = right < points.Length ? points[right].Seconds : life;
        var last = right < points.Length ? right : points.Length - 1;
        return from + (to - from) * (index - left) / (last - left);
    }

    private static float Resolve(CurvePoint point, float note) => point.Relative ? note + point.Value : point.Value;
}
