namespace Kav.Data;

/// <summary>How code asks the string table. The title and the first errors come before it is loaded, when every key is unknown.</summary>
internal static class Words
{
    /// <summary>The text of a key, with the arguments in place of "{0}", "{1}" and so on. An unknown key is its own text.</summary>
    public static string Of(string key, params ReadOnlySpan<object?> arguments)
    {
        try
        {
            return Tables.ClientStringTable?.Get(key, arguments) ?? key;
        }
        catch (FormatException fault)
        {
            // The build finds such slips, but a server's texts come without it, and one of them must not close a whole room.
            Log.Warning($"The text {key} cannot be filled in: {fault.Message}");
            return Find(key)!;
        }
    }

    /// <summary>The text of a key; null for an unknown one.</summary>
    public static string? Find(string? key) => Tables.ClientStringTable?[key ?? ""]?.value;

    public static string Or(string key, string fallback) => Find(key) ?? fallback;

    /// <inheritdoc cref="ClientStringTable.GetStringWithArgument(string, string, object?)"/>
    public static string With(string key, string marker, object? value) =>
        Tables.ClientStringTable.GetStringWithArgument(key, marker, value);

    public static string With(string key, string marker1, string marker2, object? value1, object? value2) =>
        Tables.ClientStringTable.GetStringWithArgument(key, marker1, marker2, value1, value2);
}
