using System.Text.Json;
using System.Text.Json.Serialization;
using Kav.Framework.Json;

namespace Kav.Kept;

// The file. Each server has a data folder of its own.
public sealed partial class KeptRequests
{
    public const string FileName = "unreported.kav";

    private readonly List<Entry> _entries = [];

    /// <summary>Entries that this version cannot read. They stay in the file for one that can.</summary>
    private readonly List<JsonElement> _unreadable = [];

    private bool _isLoaded;

    private static string FilePath => DataFolder.Current.PathOf(FileName);

    private List<Entry> Entries
    {
        get
        {
            Load();
            return _entries;
        }
    }

    // While another program holds the file, what it says is not known yet, and so nothing is written over it.
    private void Load()
    {
        if (_isLoaded)
            return;

        try
        {
            var stored = SafeFile.Read(FilePath, bytes => JsonSerializer.Deserialize<List<JsonElement>>(bytes)).Value ?? [];

            _isLoaded = true;
            _entries.InsertRange(0, stored.Select(Read).OfType<Entry>().Where(entry => !_entries.Exists(entry.IsReplacedBy)).ToList());
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            Log.Info($"{FileName} cannot be read yet: {fault.Message}");
        }
    }

    private Entry? Read(JsonElement stored)
    {
        try
        {
            if (stored.Deserialize<Entry>() is { Account: not null, Subject: not null, Json: not null } entry
                && _kinds.GetValueOrDefault(Network.GetNetworkProtocol(entry.Cmd).ParameterType) is { } kind
                && GameJson.Deserialize(entry.Json, kind.RequestType) is IProtocolParameter request)
                return entry with { Kind = kind, Request = request };
        }
        catch (Exception fault) when (fault is JsonException or KeyNotFoundException or NotSupportedException)
        {
            // Told below, as for an entry that lacks something.
        }

        Log.Warning($"{FileName} has an entry that cannot be read.");
        _unreadable.Add(stored);
        return null;
    }

    // No frame waits for the disk: the program may die now, only the power may not.
    private void Write()
    {
        if (_isLoaded)
            SafeFile.Attempt(FileName, () => SafeFile.Write(
                FilePath, JsonSerializer.SerializeToUtf8Bytes<object[]>([.. _unreadable, .. _entries]), WriteOptions.DoNotWaitForDisk));
    }

    private sealed record Entry(string Account, string Subject, int Cmd, string Json)
    {
        /// <summary>What its kind has noted; null in files of older versions.</summary>
        [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
        public string? Note { get; init; }

        /// <summary>The days on which it was sent late in vain.</summary>
        [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
        public HashSet<DateOnly>? BadDays { get; set; }

        [JsonIgnore]
        public IKeptKind Kind { get; init; } = null!;

        [JsonIgnore]
        public IProtocolParameter Request { get; init; } = null!;

        /// <summary>The login under which it was last sent; 0 for one of an earlier run.</summary>
        [JsonIgnore]
        public int Login { get; set; }

        /// <summary>Whether the server turned out to know it, or to have gone on without.</summary>
        [JsonIgnore]
        public bool WasBooked { get; set; }

        /// <summary>Whether it was won on an adventure. The last such win is paid for the kills of all, so their order counts.</summary>
        [JsonIgnore]
        public bool IsLeg => Request is CReportEndBattleProtocolParameter win && Tables.CampaignAdvStageTable13[win.stage_id] is not null;

        public bool IsReplacedBy(Entry newer) => (newer.Account, newer.Subject) == (Account, Subject);
    }
}
