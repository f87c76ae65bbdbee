using System.Text.Json;

namespace Kav.Framework;

/// <summary>
/// The one-time events that the player has caused and not yet seen, such as "CAMPAIGN_STAGE_CLEAR_1010", kept on this device.
/// Every change is on the disk before its call returns. The "type" questions take a whole type name, perhaps with its first ids.
/// </summary>
public sealed class CConfirmationManager : CMonoSingleton<CConfirmationManager>
{
    public const string USER_CONFIRMATION_FILENAME = "user_confirmation.kav";

    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true, NewLine = "\n" };

    private List<string> m_ConfirmationSet = [];
    private bool _isLoaded;

    private static string FilePath => DataFolder.Current.PathOf(USER_CONFIRMATION_FILENAME);

    // While another program holds the file, the game goes on with what it has noted since, and nothing is written over the stored list.
    private List<string> Entries
    {
        get
        {
            try
            {
                if (!_isLoaded)
                    Load();
            }
            catch (Exception fault) when (SafeFile.IsDiskFault(fault))
            {
                Log.Info($"{USER_CONFIRMATION_FILENAME} cannot be read yet: {fault.Message}");
            }

            return m_ConfirmationSet;
        }
    }

    public void Load()
    {
        CLogger.Log($"LoadUserConfirmationFromFile: {FilePath}");
        var (stored, damagedAs) = SafeFile.Read(FilePath, Parse);

        if (damagedAs is not null)
            CLogger.Log("json 파싱 실패 {0}", damagedAs);

        m_ConfirmationSet = [.. stored ?? [], .. _isLoaded ? [] : m_ConfirmationSet];
        _isLoaded = true;
        SaveIf(m_ConfirmationSet.Count != stored?.Count);
    }

    public void Reset()
    {
        (m_ConfirmationSet, _isLoaded) = ([], true);
        SaveIf(true);
    }

    /// <summary>Keeps a mark. Its name must have an id, or the next start takes it for damage and drops it.</summary>
    public void AddConfirmation(string uid)
    {
        Entries.Add(uid);
        SaveIf(true);
    }

    public void RemoveConfirmation(string uid) => SaveIf(Entries.Remove(uid));

    public void RemoveConfirmationOnlyType(string uid) => SaveIf(GetConfirmationByType(uid) is { } entry && Entries.Remove(entry));

    public void RemoveAllConfirmation(string uid) => SaveIf(Entries.RemoveAll(entry => Matches(entry, uid)) > 0);

    public bool HasConfirmation(string uid) => Entries.Contains(uid);

    public bool HasConfirmationOnlyType(string uid) => GetConfirmationByType(uid) is not null;

    public string? GetConfirmationByType(string uid) => Entries.Find(entry => Matches(entry, uid));

    /// <summary>All digits of the first matching entry as one number, or -1 if none matches.</summary>
    public int GetConfirmationValueByType(string uid) => GetConfirmationByType(uid) is { } entry ? NumberIn(entry) ?? -1 : -1;

    public List<int> GetConfirmationValueListByType(string uid) =>
        [.. Entries.Where(entry => Matches(entry, uid)).Select(NumberIn).OfType<int>()];

    // "WARP_OPEN_SPACE" must not find "WARP_OPEN_SPACE_NOTICE_3", nor "CLEAR_10" find "CLEAR_1010".
    private static bool Matches(string entry, string uid) =>
        entry.StartsWith(uid, StringComparison.Ordinal) && entry.AsSpan(uid.Length) is [] or ['_', >= '0' and <= '9', ..];

    private static int? NumberIn(string entry) =>
        int.TryParse(string.Concat(entry.Where(char.IsAsciiDigit)), out var number) ? number : null;

    // The game writes no entry without an id that a table can have. One in a damaged file could never be shown, and so never be removed.
    private static bool NamesIds(string entry) =>
        entry.Split('_').Where(word => word.All(char.IsAsciiDigit)).ToList() is [_, ..] ids
        && ids.TrueForAll(id => int.TryParse(id, out _));

    private static List<string>? Parse(byte[] bytes) =>
        JsonSerializer.Deserialize<List<string>>(new MemoryStream(bytes)) is { } list && !list.Contains(null!)
            ? list.FindAll(NamesIds)
            : null;

    private void SaveIf(bool changed)
    {
        // A mark that cannot be written stays in memory: the win that caused it must still be applied.
        if (changed && _isLoaded)
            SafeFile.Attempt(USER_CONFIRMATION_FILENAME, Save);
    }

    private void Save() => SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(m_ConfirmationSet, Indented));
}
