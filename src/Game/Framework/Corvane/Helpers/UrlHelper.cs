using System.Text.RegularExpressions;

namespace Quillmarsh.Corvane;

/// <summary>Builds and escapes web addresses.</summary>
public static partial class UrlHelper
{
    /// <summary>The most characters that older platforms escape in one step. <see cref="Encode"/> takes any length.</summary>
    public const int MAX_URL_LENGTH = 65519;

    /// <summary>Joins path, query and fragment pieces, each with exactly one of its own separator.</summary>
    public static string Combine(params string?[] parts)
    {
        ArgumentNullException.ThrowIfNull(parts);
        var result = "";

        foreach (var part in parts.OfType<string>().Where(part => part.Length > 0))
        {
            if (result.EndsWith('?') || part[0] == '?')
                result = CombineEnsureSingleSeparator(result, part, '?');
            else if (result.EndsWith('#') || part[0] == '#')
                result = CombineEnsureSingleSeparator(result, part, '#');
            else if (result.Contains('#'))
                result += part;
            else
                result = CombineEnsureSingleSeparator(result, part, result.Contains('?') ? '&' : '/');
        }

        return EncodeIllegalCharacters(result);
    }

    public static string CombineEnsureSingleSeparator(string? a, string? b, char separator) =>
        string.IsNullOrEmpty(a) || string.IsNullOrEmpty(b) ? a + b : a.TrimEnd(separator) + separator + b.TrimStart(separator);

    /// <summary>Escapes what may not stand in an address at all, and keeps the escapes that are there.</summary>
    public static string EncodeIllegalCharacters(string s, bool encodeSpaceAsPlus = false) =>
        string.IsNullOrEmpty(s) ? s : Illegal().Replace(s, run => Encode(run.Value, encodeSpaceAsPlus));

    /// <summary>Escapes a text so that it can be one component of an address.</summary>
    public static string Encode(string s, bool encodeSpaceAsPlus = false) =>
        string.IsNullOrEmpty(s) ? s : Uri.EscapeDataString(s).Replace("%20", encodeSpaceAsPlus ? "+" : "%20");

    public static string Decode(string s, bool interpretPlusAsSpace) =>
        string.IsNullOrEmpty(s) ? s : Uri.UnescapeDataString(interpretPlusAsSpace ? s.Replace('+', ' ') : s);

    public static bool IsValid(string? url) => Uri.IsWellFormedUriString(url, UriKind.Absolute);

    [GeneratedRegex(@"[^A-Za-z0-9\-._~:/?#\[\]@!$&'()*+,;=%]+|%(?![0-9A-Fa-f]{2})")]
    private static partial Regex Illegal();
}
