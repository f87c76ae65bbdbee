using System.Text.RegularExpressions;

namespace Kav.Net;

/// <summary>Keeps pass codes and tokens out of logs and reports: by the names they travel under, and by their values once seen.</summary>
internal sealed partial class Secrets
{
    private const string Mask = "***";

    /// <summary>Letters below which a value would be found in too many innocent words.</summary>
    private const int Shortest = 6;

    private const int Longest = 8192;

    private readonly HashSet<string> _known = [];

    // Also finds the start of a value that was cut off.
    [GeneratedRegex("""(?<name>"\w{0,40}(password|token)"\s*:\s*)("(?<value>([^"\\]|\\.)*)"?|[^,}\s]*)""", RegexOptions.IgnoreCase)]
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

    /// <summary>The text as the game's operators may see it. It keeps the device id, by which they know a player.</summary>
    public string ForServer(string text)
    {
        var device = Preferences.DeviceID;

        return _known.Where(secret => secret != device).OrderByDescending(secret => secret.Length)
            .Aggregate(SecretMember.Replace(text, "${name}" + Mask), (masked, secret) => masked.Replace(secret, Mask));
    }

    /// <summary>The text as the local log may hold it. The device id is hidden too, since it signs a guest in.</summary>
    public string ForLog(string text) => ForServer(text).Replace(Preferences.DeviceID, Mask);
}
