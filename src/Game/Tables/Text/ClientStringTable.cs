namespace Kav.Data;

/// <summary>The texts that code and templates name by key.</summary>
public sealed partial class ClientStringTable() : Table<string, ClientStringTableData>("key")
{
    /// <summary>The text of a key, formatted only if there are arguments. A key that is unknown is its own text.</summary>
    public string Get(string key, params ReadOnlySpan<object?> args)
    {
        if (!TryGetValue(key, out var row))
            return key;

        return args.IsEmpty ? row.value : string.Format(row.value, args);
    }

    /// <summary>The text of a key or else the given one, always formatted.</summary>
    public string GetorDString(string key, string default_string, params ReadOnlySpan<object?> args) =>
        string.Format(this[key]?.value ?? default_string, args);

    /// <summary>The text of a key with a named marker such as "{N}" filled in.</summary>
    public string GetStringWithArgument(string key, string argKey, object? replacement)
    {
        var row = this[key] ?? throw new KeyNotFoundException($"ClientStringTable key:{key} not exists");
        return Fill(row.value, argKey, replacement);
    }

    public string GetStringWithArgument(string key, string argKey1, string argKey2, object? replacement1, object? replacement2) =>
        Fill(GetStringWithArgument(key, argKey1, replacement1), argKey2, replacement2);

    private static string Fill(string text, string marker, object? replacement) => text.Replace(marker, replacement?.ToString() ?? "null");
}

/// <summary>One text.</summary>
public sealed class ClientStringTableData
{
    public string key = "";
    public string value = "";
}
