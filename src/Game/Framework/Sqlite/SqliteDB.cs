using System.Globalization;
using System.Text.RegularExpressions;

namespace Kav.Framework.Sqlite;

/// <summary>The base of a class that reads one table of a database into records, each made by <see cref="Create"/>.</summary>
public class SqliteDB<T> : SqliteColumns
{
    /// <summary>Reads from the bytes of a database that has no key.</summary>
    /// <inheritdoc cref="ReadAll(ISQLiteLoader, string, string)"/>
    public List<T> ReadAll(byte[] database, string columns, string tableName)
    {
        using var loader = new SQLiteLoaderClient();

        return loader.Open("test", database, key: null)
            ? ReadAll(loader, columns, tableName)
            : throw new InvalidDataException($"The database that should hold {tableName} is empty.");
    }

    /// <summary>Reads all rows in their order, and leaves the database open.</summary>
    /// <param name="columns">A star, or names parted by commas.</param>
    /// <exception cref="ArgumentException">The table or a column is not a plain name.</exception>
    public List<T> ReadAll(ISQLiteLoader loader, string columns, string tableName)
    {
        var selection = columns.Trim() == "*" ? "*" : string.Join(", ", columns.Split(',').Select(Identifier));
        var query = loader.Query($"SELECT {selection} FROM {Identifier(tableName)}");
        var records = new List<T>();

        try
        {
            while (query.Step())
                records.Add(Create(query));
        }
        finally
        {
            query.Release();
        }

        return records;
    }

    public virtual void OnLoad(List<T> list)
    {
    }

    public virtual string GetTableName() => "";

    public virtual T Create(ISQLiteQuery row) => throw new NotImplementedException($"{GetType().Name} must override Create.");
}

/// <summary>Turns the columns of a row into values. A list is written as in [1,2,3], with or without its brackets.</summary>
public abstract partial class SqliteColumns
{
    private const string NoItems = "NONE";

    /// <param name="locale">Changes nothing: a database holds one language.</param>
    public static string ToString(ISQLiteQuery row, string column, bool locale = false) => row.GetString(column) ?? "";

    public static int ToInt32(ISQLiteQuery row, string column) => row.GetInt32(column);

    public static byte ToByte(ISQLiteQuery row, string column) => (byte)row.GetInt32(column);

    public static bool ToBoolean(ISQLiteQuery row, string column) => row.GetInt32(column) == 1;

    public static TEnum ToEnum<TEnum>(ISQLiteQuery row, string column) where TEnum : struct, Enum =>
        Enum.Parse<TEnum>(ToString(row, column));

    public static List<TEnum>? ToList<TEnum>(ISQLiteQuery row, string column) where TEnum : struct, Enum =>
        ArrayStringConverter(ListText(row, column))?.ConvertAll(Enum.Parse<TEnum>);

    public static List<int>? ToListInt32(ISQLiteQuery row, string column) => ArrayUInt32Converter(ToString(row, column));

    public static List<float>? ToListSingle(ISQLiteQuery row, string column) => ArrayFloatConverter(ListText(row, column));

    public static List<int>? ArrayUInt32Converter(string text) =>
        text.Contains(NoItems) ? null : ArrayStringConverter(text)?.ConvertAll(item => int.Parse(item, CultureInfo.InvariantCulture));

    public static List<float>? ArrayFloatConverter(string text) =>
        ArrayStringConverter(text)?.ConvertAll(item => float.Parse(item, CultureInfo.InvariantCulture));

    /// <summary>Splits a column's text into its items. Null for a text of nothing but blanks; empty items are kept.</summary>
    public static List<string>? ArrayStringConverter(string text)
    {
        text = text.Replace(" ", "");

        if (text.Length == 0)
            return null;

        text = text.StartsWith('[') ? text[1..] : text;
        return [.. (text.EndsWith(']') ? text[..^1] : text).Split(',')];
    }

    // In brackets, a name may be a keyword. In double quotes, an unknown one would pass for a text.
    private protected static string Identifier(string name) => PlainName().IsMatch(name.Trim())
        ? $"[{name.Trim()}]"
        : throw new ArgumentException($"'{name}' cannot name a table or a column.", nameof(name));

    private static string ListText(ISQLiteQuery row, string column) => ToString(row, column) is not NoItems and var text ? text : "";

    [GeneratedRegex(@"^[\p{L}_]\w*\z")]
    private static partial Regex PlainName();
}
