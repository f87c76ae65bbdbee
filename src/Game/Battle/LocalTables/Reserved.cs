namespace Kav.Battle.LocalTables;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class LocalDataTable
{
    /// <summary>Hands each table's rows to its load hook.</summary>
    public static void LoadComplete() => Array.ForEach(All, table => table.Complete());
}
