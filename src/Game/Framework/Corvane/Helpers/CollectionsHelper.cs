namespace Quillmarsh.Corvane;

/// <summary>Collection operations, most of which take a missing collection for an empty one.</summary>
public static partial class CollectionsHelper
{
    public static void ForEach<T>(this IEnumerable<T>? sequence, Action<T> action) => sequence?.ForAll(action);

    public static T? GetValueOrDefault<T>(this T[]? array, int index) => index < array?.Length ? array[index] : default;

    public static T? RandOrDefault<T>(this IEnumerable<T>? sequence) =>
        (sequence as IReadOnlyList<T> ?? sequence?.ToList()) is { Count: > 0 } items ? Dice.Rules.Pick(items) : default;

    public static T? RandOrDefault<T>(this IEnumerable<T>? sequence, T excluded) =>
        (sequence?.Where(item => !EqualityComparer<T>.Default.Equals(item, excluded))).RandOrDefault();

    /// <summary>Removes the first match and keeps the order of the rest.</summary>
    public static bool Remove<T>(this IList<T>? list, Func<T, bool> predicate)
    {
        var index = IndexOf(list, predicate);

        if (index >= 0)
            list!.RemoveAt(index);

        return index >= 0;
    }

    // No extensions: as such they would take the place of the standard library's methods of the same names.
    public static bool Contains<T>(T[] array, T value, IEqualityComparer<T> comparer) => Enumerable.Contains(array, value, comparer);

    public static bool Contains<T>(IEnumerable<T>? sequence, Func<T, bool> predicate) => sequence?.Any(predicate) ?? false;

    public static int IndexOf<T>(IList<T>? list, Func<T, bool> predicate)
    {
        for (var index = 0; index < list?.Count; index++)
        {
            if (predicate(list[index]))
                return index;
        }

        return -1;
    }

    public static int IndexOf<T>(T[]? array, T value) => array is null ? -1 : Array.IndexOf(array, value);

    public static T? LastOrDefault<T>(IList<T> list) => list.LastOrDefault();

    public static int Length<T>(T[]? array) => array?.Length ?? 0;
}

/// <summary>Chance over arrays.</summary>
public static class ArrayHelper
{
    public static T? Random<T>(T[]? array) => array.RandOrDefault();

    public static void Shuffle<T>(T[] array) => Dice.Rules.Shuffle(array);
}
