namespace Kav.Data;

/// <summary>Adding up the costs of several levels.</summary>
internal static class LevelCosts
{
    /// <summary>The levels that are left behind on the way up; none if the target is not higher.</summary>
    public static IEnumerable<int> Steps(int from, int to) => to > from ? Enumerable.Range(from, to - from) : [];

    public static Dictionary<TKey, long> SumBy<TKey>(this IEnumerable<MockChangedResource> costs, Func<MockChangedResource, TKey> key)
        where TKey : notnull => costs.AggregateBy(key, 0L, (sum, cost) => sum + cost.qty).ToDictionary();

    /// <summary>Gives each row the sum of its own step and of all before it.</summary>
    internal static void Accumulate<TRow>(this IEnumerable<TRow> rows, Func<TRow, int> step, Action<TRow, long> store)
    {
        var sum = 0L;

        foreach (var row in rows)
            store(row, sum += step(row));
    }
}
