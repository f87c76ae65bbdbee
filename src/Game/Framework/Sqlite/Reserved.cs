namespace Kav.Framework.Sqlite;

// Members that the game's fixed vocabulary names and no code here calls.

public abstract partial class SqliteColumns
{
    public static uint ToUInt32(ISQLiteQuery row, string column) => (uint)row.GetInt32(column);

    public static float ToFloat(ISQLiteQuery row, string column) => (float)row.GetDouble(column);

    public static List<string>? ToListString(ISQLiteQuery row, string column) => ArrayStringConverter(ToString(row, column));
}
