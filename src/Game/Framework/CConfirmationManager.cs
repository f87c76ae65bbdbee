using System.Text.Json;

namespace Kav.Framework;

/// <summary>
/// The one-time events that the player has caused and not yet seen, such as "CAMPAIGN_STAGE_CLEAR_1010", kept on this device.
/// Every change is on the disk before its call returns. The "type" questions match any part of an entry.
/// </summary>
public sealed class CConfirmationManager : CMonoSingleton<CConfirmationManager>
{
    public const string USER_CONFIRMATION_FILENAME = "user_confirmation.kav";

    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true, NewLine = "\n" };

    private List<string>? m_ConfirmationSet;

    private static string FilePath => DataFolder.Current.PathOf(USER_CONFIRMATION_FILENAME);

    // Whoever comes before the load must not write an empty list over the stored one.
    private List<string> Entries
    {
        get
        {
            if (m_ConfirmationSet is null)
                Load();

            return m_ConfirmationSet!;
        }
    }

    public void Load()
    {
        var stored = SafeFile.Read(FilePath, Parse).Value;
        m_ConfirmationSet = stored ?? [];
        SaveIf(stored is null);
    }

    public void Reset()
    {
        m_ConfirmationSet = [];
        SaveIf(true);
    }

    public void AddConfirmation(string uid)
    {
        Entries.Add(uid);
        SaveIf(true);
    }

    public void RemoveConfirmation(string uid) => SaveIf(Entries.Remove(uid));

    public void RemoveConfirmationOnlyType(string uid) => SaveIf(GetConfirmationByType(uid) is { } entry && Entries.Remove(entry));

    public void RemoveAllConfirmation(string uid) => SaveIf(Entries.RemoveAll(entry => entry.Contains(uid)) > 0);

    public bool HasConfirmation(string uid) => Entries.Contains(uid);

    public bool HasConfirmationOnlyType(string uid) => GetConfirmationByType(uid) is not null;

    public string? GetConfirmationByType(string uid) => Entries.Find(entry => entry.Contains(uid));

    /// <summary>All digits of the first matching entry as one number, or -1 if none matches.</summary>
    public int GetConfirmationValueByType(string uid) => GetConfirmationByType(uid) is { } entry ? NumberIn(entry) : -1;

    public List<int> GetConfirmationValueListByType(string uid) =>
        [.. Entries.Where(entry => entry.Contains(uid) && entry.Any(char.IsAsciiDigit)).Select(NumberIn)];

    private static int NumberIn(string entry) => int.Parse(string.Concat(entry.Where(char.IsAsciiDigit)));

    private static List<string>? Parse(byte[] bytes) =>
        JsonSerializer.Deserialize<List<string>>(new MemoryStream(bytes)) is { } list && !list.Contains(null!) ? list : null;

    private void SaveIf(bool changed)
    {
        if (changed)
            SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(m_ConfirmationSet, Indented));
    }
}
