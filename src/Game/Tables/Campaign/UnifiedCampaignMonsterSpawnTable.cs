/*
 * Presents the ten spawn tables as one read-only dictionary. Every member goes through Merged,
 * which compares the tables with those it saw last and rebuilds the dictionary only when one was
 * replaced or has a new Version.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Kav.Data;

/// <summary>The rows of the ten spawn tables by spawn id, merged at the first look after they were loaded.</summary>
public sealed class UnifiedCampaignMonsterSpawnTable : IReadOnlyDictionary<int, CampaignMonsterSpawnData>
{
    private readonly (CampaignMonsterSpawnTable? Table, int Version)[] _sources = new (CampaignMonsterSpawnTable?, int)[10];
    private Dictionary<int, CampaignMonsterSpawnData>? _merged;

    public IEnumerable<int> Keys => Merged().Keys;

    public IEnumerable<CampaignMonsterSpawnData> Values => Merged().Values;

    public int Count => Merged().Count;

    /// <summary>
    /// An unknown id throws KeyNotFoundException; TryGetValue is the way to ask without that.
    /// </summary>
    public CampaignMonsterSpawnData this[int key] => Merged()[key];

    public IEnumerable<CampaignMonsterSpawnData> FindByGroup(int groupId) => Values.Where(row => row.spawn_group_id == groupId);

    public bool ContainsKey(int key) => Merged().ContainsKey(key);

    public bool TryGetValue(int key, [MaybeNullWhen(false)] out CampaignMonsterSpawnData value) => Merged().TryGetValue(key, out value);

    public IEnumerator<KeyValuePair<int, CampaignMonsterSpawnData>> GetEnumerator() => Merged().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private Dictionary<int, CampaignMonsterSpawnData> Merged()
    {
        ReadOnlySpan<CampaignMonsterSpawnTable?> tables =
        [
            Tables._monster_spawn_001, Tables._monster_spawn_002, Tables._monster_spawn_003, Tables._monster_spawn_004,
            Tables._monster_spawn_005, Tables._monster_spawn_006, Tables._monster_spawn_007, Tables._monster_spawn_008,
            Tables._monster_spawn_009, Tables._monster_spawn_010,
        ];

        for (var i = 0; i < tables.Length; i++)
        {
            // A table that is null counts as version 0, which equals the array's initial state.
            // The reference is compared too, so a new table with the old number is still noticed.
            var source = (tables[i], tables[i]?.Version ?? 0);

            if (_sources[i] != source)
                (_sources[i], _merged) = (source, null);
        }

        return _merged ??= Merge();
    }

    /// <summary>
    /// A spawn id found in two tables makes ToDictionary throw. _merged then stays null, so the
    /// next look tries again.
    /// </summary>
    private Dictionary<int, CampaignMonsterSpawnData> Merge() => _sources
        .SelectMany(source => source.Table?.Values.AsEnumerable() ?? [])
        .ToDictionary(row => row.spawn_id);
}
