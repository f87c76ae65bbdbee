using System.Text.RegularExpressions;

namespace Kav.Net;

/// <summary>
/// Keeps all that signs a player in out of logs and reports: pass codes, tokens and the device id, by the names they travel under, and by
/// their values once seen.
/// </summary>
internal sealed partial class Secrets
{
    private const string Mask = "***";

    /// <summary>Letters below which a value would be found in too many innocent words.</summary>
    private const int Shortest = 6;

    private const int Longest = 8192;

    private readonly HashSet<string> _known = [];

    // Also finds the start of a value that was cut off.
    [GeneratedRegex("""(?<name>"\w{0,40}(password|token|device_id)"\s*:\s*)("(?<value>([^"\\]|\\.)*)"?|[^,}\s]*)""", RegexOptions.IgnoreCase)]
    private static partial Regex SecretMember { get; }

    public void Remember(string? secret)
    {
        if (secret is { Length: >= Shortest and <= Longest })
            _known.Add(secret);
    }

    public void RememberFrom(string json)
    {
        foreach (Match member in SecretMember.Matches(json))
            Remember(member.Groups["value"].Value);
    }

    /// <summary>The text as it may be logged, here or at the operators'.</summary>
    public string Cover(string text) => _known.OrderByDescending(secret => secret.Length)
        .Aggregate(SecretMember.Replace(text, "${name}" + Mask), (masked, secret) => masked.Replace(secret, Mask));
}
