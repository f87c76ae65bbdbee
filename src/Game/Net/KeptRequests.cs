using System.Text.Json;
using Kav.Framework.Json;

namespace Kav.Net;

/// <summary>A request that tells the server of something won, which must not be lost with the session or the window.</summary>
public interface IKeptRequest : IProtocolParameter
{
    /// <summary>What it is about: a later request about the same takes its place. Null if nothing would be lost with it.</summary>
    string? Subject { get; }
}

/// <summary>
/// The requests that no real server has accepted yet, kept on the disk with the account that made them. Each server has a data folder of
/// its own.
/// </summary>
public sealed class KeptRequests
{
    public const string FileName = "unreported.kav";

    private List<Entry>? _entries;

    public static KeptRequests Current => GameLoop.Current.Service<KeptRequests>();

    private static string FilePath => DataFolder.Current.PathOf(FileName);

    private static string Account => CGameNetwork.Instance.PrefAccountUserId;

    private List<Entry> Entries => _entries ??= Load();

    /// <summary>What the account that is logged in has yet to report, battles before the adventures that they belong to.</summary>
    public IReadOnlyList<IKeptRequest> Waiting =>
    [
        .. Entries.Where(entry => entry.Account == Account).OrderBy(entry => entry.Cmd).Select(entry => entry.ReadRequest()),
    ];

    public void Keep(IKeptRequest request)
    {
        if (request.Subject is { } subject && !CGameNetwork.IsOffline)
            Replace(subject, new(Account, subject, CGameNetwork.Instance.NumberOf(request), GameJson.Serialize(request)));
    }

    public void Drop(IKeptRequest request) => Replace(request.Subject, null);

    private static List<Entry> Load()
    {
        List<Entry>? stored = null;

        SafeFile.Attempt(FileName, () => stored = SafeFile.Read(FilePath, Parse).Value);
        return stored ?? [];

        // A request that another version has written may not be readable, and must not stand in the way of every login.
        static List<Entry>? Parse(byte[] bytes)
        {
            var entries = JsonSerializer.Deserialize<List<Entry>>(bytes);
            entries?.ForEach(entry => entry.ReadRequest());
            return entries;
        }
    }

    private void Replace(string? subject, Entry? entry)
    {
        if (Entries.RemoveAll(known => known.Account == Account && known.Subject == subject) == 0 && entry is null)
            return;

        if (entry is not null)
            Entries.Add(entry);

        // No frame waits for the disk: the program may die now, only the power may not.
        SafeFile.Attempt(
            FileName, () => SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(Entries), WriteOptions.DoNotWaitForDisk));
    }

    private sealed record Entry(string Account, string Subject, int Cmd, string Json)
    {
        public IKeptRequest ReadRequest() =>
            (IKeptRequest)GameJson.Deserialize(Json, CGameNetwork.Instance.GetNetworkProtocol(Cmd).ParameterType)!;
    }
}
