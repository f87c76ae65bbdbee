using Engine.Assets;

namespace Kav.Data;

public static partial class Tables
{
    private static ITable[]? _packaged;

    /// <summary>
    /// Fills every slot from the game's own bundle, at once and without a running loop: for tests, tools and developer options.
    /// The files are parsed once in a process; later calls only put the same tables back.
    /// </summary>
    /// <param name="fresh">Parses them anew, for a caller that has changed rows.</param>
    public static void LoadPackaged(bool fresh = false)
    {
        var slots = GetTableInfoNew();

        if (fresh || _packaged is null)
            _packaged = [.. slots.Select(slot => slot.Parse(AssetStore.Current.ReadText(slot.PackagedAddress)))];

        foreach (var (slot, table) in slots.Zip(_packaged))
            slot.Installed = table;

        CompleteTableLoadType = TableLoadType.Battle;
    }
}
