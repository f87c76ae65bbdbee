using System.Reflection;

namespace Kav.Data;

/// <summary>The game's rules and texts: one slot for each table, filled at start-up and only read afterwards.</summary>
public static partial class Tables
{
    private static List<StaticTableInfo>? s_StaticTableInfoNew;

    /// <summary>The last phase that the all-phase loader has installed.</summary>
    public static TableLoadType CompleteTableLoadType { get; private set; }

    /// <summary>While set, the all-phase loader holds after the lobby's tables.</summary>
    public static bool WaitBattleTable { get; set; }

    /// <summary>The ten spawn tables as one.</summary>
    public static UnifiedCampaignMonsterSpawnTable CampaignMonsterSpawnTable { get; } = new();

    /// <summary>The slots of one phase, or of all for <see cref="TableLoadType.None"/>, in three lists: index = phase - 1.</summary>
    public static List<StaticTableInfo>[] GetTableInfos(TableLoadType loadType)
    {
        List<StaticTableInfo>[] phases = [[], [], []];

        foreach (var slot in GetTableInfoNew())
        {
            var phase = slot.TableAttribute.TableLoadType;

            if (loadType == TableLoadType.None || loadType == phase)
                phases[Math.Max((int)phase - 1, 0)].Add(new StaticTableInfo(slot.PropertyInfo, slot.TableAttribute));
        }

        return phases;
    }

    /// <summary>All slots in the order of their declaration.</summary>
    public static List<StaticTableInfo> GetTableInfoNew() => s_StaticTableInfoNew ??= FindSlots();

    private static List<StaticTableInfo> FindSlots()
    {
        var slots = new List<StaticTableInfo>();

        foreach (var property in typeof(Tables).GetProperties().OrderBy(property => property.MetadataToken))
        {
            if (property.GetCustomAttribute<TableAttribute>() is { } descriptor)
                slots.Add(new StaticTableInfo(property, descriptor));
        }

        return slots;
    }
}
