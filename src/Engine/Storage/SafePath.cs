namespace Engine.Storage;

/// <summary>Keeps names that come from tables, servers or players from leading anywhere else on the disk.</summary>
public static class SafePath
{
    /// <summary>Whether it names one file or folder on every system: letters, digits, <c>_ - .</c>, and no dot at either end.</summary>
    public static bool IsPlainName([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] string? name) =>
        name is { Length: > 0 and <= 200 } && name[0] != '.' && name[^1] != '.'
        && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.');

    /// <summary>The full path of <paramref name="relative"/> below <paramref name="folder"/>.</summary>
    /// <exception cref="ArgumentException">It is the folder itself, or lies outside.</exception>
    public static string Inside(string folder, string relative)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var full = Path.GetFullPath(Path.Combine(root, relative));

        return full.Length > root.Length && full.StartsWith(root, StringComparison.Ordinal)
            ? full
            : throw new ArgumentException($"\"{relative}\" does not lie inside its folder.", nameof(relative));
    }
}
