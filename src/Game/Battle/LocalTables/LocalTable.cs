using Kav.Framework.Sqlite;

namespace Kav.Battle.LocalTables;

/// <summary>A table of the local database. The class is its own kind of row, is named like the table, and keeps what was loaded.</summary>
public abstract class LocalTable<TRow> : SqliteDB<TRow> where TRow : LocalTable<TRow>, new()
{
    private static List<TRow> _rows = [];

    /// <summary>The names of its columns, between commas.</summary>
    protected abstract string Columns { get; }

    public static IReadOnlyList<TRow> GetAll() => _rows;

    /// <summary>A load that fails leaves the table as it was.</summary>
    public static void LoadTable(ISQLiteLoader loader)
    {
        var reader = new TRow();
        LoadTable(reader.ReadAll(loader, reader.Columns, reader.GetTableName()));
    }

    public static void LoadTable(IEnumerable<TRow> rows)
    {
        List<TRow> loaded = [.. rows];

        new TRow().Index(loaded);
        _rows = loaded;
    }

    public static void Clear() => LoadTable([]);

    public override string GetTableName() => typeof(TRow).Name;

    internal static void Complete() => new TRow().OnLoad(_rows);

    /// <summary>Builds the table's look-up anew, if it has one.</summary>
    protected virtual void Index(List<TRow> rows)
    {
    }
}

/// <summary>Loads all tables of the local database. The game's own data comes from <see cref="Tables"/> instead.</summary>
public static partial class LocalDataTable
{
    private static readonly (Action<ISQLiteLoader> Load, Action Complete)[] All =
    [
        (Tbl_Character.LoadTable, Tbl_Character.Complete),
        (Tbl_Hero.LoadTable, Tbl_Hero.Complete),
        (Tbl_Monster.LoadTable, Tbl_Monster.Complete),
        (Tbl_Persona.LoadTable, Tbl_Persona.Complete),
        (Tbl_String.LoadTable, Tbl_String.Complete),
    ];

    public static bool g_isLoaded { get; private set; }

    public static int g_tableCount => All.Length;

    /// <summary>How many tables the latest load has read.</summary>
    public static int g_currentLoad { get; private set; }

    public static void LoadAll(ISQLiteLoader loader) => LoadAllAsync(loader).ForAll(static _ => { });

    /// <summary>Reads one table at each step and yields how many are read, so that a loading screen can follow.</summary>
    public static IEnumerable<int> LoadAllAsync(ISQLiteLoader loader)
    {
        (g_isLoaded, g_currentLoad) = (false, 0);

        foreach (var table in All)
        {
            table.Load(loader);
            yield return ++g_currentLoad;
        }

        g_isLoaded = true;
    }
}
