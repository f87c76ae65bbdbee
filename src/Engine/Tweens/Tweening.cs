namespace Engine.Tweens;

/// <summary>Starts tweens, as methods of their owner. The first value is set in the clock's next turn.</summary>
public static class Tweening
{
    public static Tween Tween(
        this ILifetime owner, float from, float to, float seconds, Clock clock, Action<float> set, Ease ease = Ease.OutQuad) =>
        new(owner, seconds, clock, share => set(float.Lerp(from, to, share)), ease, null);

    public static Tween Tween(
        this ILifetime owner, Vector2 from, Vector2 to, float seconds, Clock clock, Action<Vector2> set, Ease ease = Ease.OutQuad) =>
        new(owner, seconds, clock, share => set(Vector2.Lerp(from, to, share)), ease, null);

    public static Tween Tween(
        this ILifetime owner, Vector3 from, Vector3 to, float seconds, Clock clock, Action<Vector3> set, Ease ease = Ease.OutQuad) =>
        new(owner, seconds, clock, share => set(Vector3.Lerp(from, to, share)), ease, null);

    /// <summary>Counts in whole numbers, and lands exactly however large they are.</summary>
    public static Tween Count(
        this ILifetime owner, long from, long to, float seconds, Clock clock, Action<long> set, Ease ease = Ease.OutQuad) =>
        new(owner, seconds, clock, share => set(share == 1 ? to : from + (long)Math.Round(((double)to - from) * share)), ease, null);

    /// <summary>Gives what <paramref name="curve"/> makes of the time from 0 to 1.</summary>
    public static Tween Tween(this ILifetime owner, Func<float, float> curve, float seconds, Clock clock, Action<float> set) =>
        new(owner, seconds, clock, set, Ease.Linear, curve);

    public static void KillTweens(this ILifetime owner) => GameLoop.Current.Tweens.KillAllOf(owner);
}
