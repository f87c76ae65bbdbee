using System.Diagnostics.CodeAnalysis;

namespace Kav.Framework;

/// <summary>List operations that forgive a missing list and an index outside it.</summary>
public static partial class ListExtensions
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IReadOnlyCollection<T>? list) => list is not { Count: > 0 };

    public static bool IsValidIndex<T>([NotNullWhen(true)] this IReadOnlyList<T>? list, int index) => index >= 0 && index < list?.Count;

    public static T? FindAt<T>(this IReadOnlyList<T>? list, int index) => list.IsValidIndex(index) ? list[index] : default;

    public static T FindAt<T>(this IReadOnlyList<T>? list, int index, T fallback) => list.IsValidIndex(index) ? list[index] : fallback;

    public static void Fill<T>(this List<T>? list, T value, int count)
    {
        list?.Clear();
        list?.AddRange(Enumerable.Repeat(value, Math.Max(count, 0)));
    }

    public static void RemoveAll<T>(this IList<T> list, Func<T, bool> predicate)
    {
        for (var index = list.Count - 1; index >= 0; index--)
        {
            if (predicate(list[index]))
                list.RemoveAt(index);
        }
    }

    /// <summary>Steps forward, and stays on the last element.</summary>
    public static T? Next<T>(this IReadOnlyList<T> list, ref int index) =>
        list.FindAt(index = Math.Min(Math.Max(index + 1, 0), list.Count - 1));
}
