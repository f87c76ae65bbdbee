using System.Diagnostics.CodeAnalysis;

namespace Kav.Framework;

/// <summary>The game's extensions of texts, angles, callbacks and scene objects.</summary>
public static partial class Extensions
{
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);

    public static bool IsNullOrWhiteSpace([NotNullWhen(false)] this string? text) => string.IsNullOrWhiteSpace(text);

    public static float VectorToRad(this Vector2 vector) => MathF.Atan2(vector.Y, vector.X);

    public static float VectorToDeg(this Vector2 vector) => float.RadiansToDegrees(vector.VectorToRad());

    public static void Call(this Action? action) => action?.Invoke();

    public static void Call<T>(this Action<T>? action, T a) => action?.Invoke(a);

    public static void Call<T1, T2>(this Action<T1, T2>? action, T1 a, T2 b) => action?.Invoke(a, b);

    public static void Call<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 a, T2 b, T3 c) => action?.Invoke(a, b, c);

    public static TResult Call<TResult>(this Func<TResult>? function, TResult fallback) => function is null ? fallback : function();

    public static TResult Call<T, TResult>(this Func<T, TResult>? function, T a, TResult fallback) =>
        function is null ? fallback : function(a);

    public static TResult Call<T1, T2, TResult>(this Func<T1, T2, TResult>? function, T1 a, T2 b, TResult fallback) =>
        function is null ? fallback : function(a, b);

    public static TResult Call<T1, T2, T3, TResult>(this Func<T1, T2, T3, TResult>? function, T1 a, T2 b, T3 c, TResult fallback) =>
        function is null ? fallback : function(a, b, c);

    /// <summary>One fair shuffle is as good as many.</summary>
    public static void Shuffle<T>(this IList<T> list, int times)
    {
        if (times > 0)
            Dice.Rules.Shuffle(list);
    }
}
