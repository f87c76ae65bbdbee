using System.Text;
using System.Text.Json;

namespace Kav.Battle.Adventure;

// The file on this device.
public sealed partial class CAdventureSaveManager
{
    public const string USER_ADV_PATH_FILENAME = "user_advpath.kav";

    private Dictionary<string, string>? m_LocalSaveDataSet;

    private static string FilePath => DataFolder.Current.PathOf(USER_ADV_PATH_FILENAME);

    // Whoever comes before the load must not write an empty set over the stored one.
    private Dictionary<string, string> LocalEntries
    {
        get
        {
            if (m_LocalSaveDataSet is null)
                LoadLocalSaveData();

            return m_LocalSaveDataSet!;
        }
    }

    /// <summary>
    /// Reads the notes on adventures. False if it begins empty: there was no file, or a damaged one, which has been set aside.
    /// </summary>
    public bool LoadLocalSaveData()
    {
        CLogger.Log("LoadSaveDataFile: {0}", USER_ADV_PATH_FILENAME);
        Dictionary<string, string>? stored = null;
        var isReachable = SafeFile.Attempt(
            USER_ADV_PATH_FILENAME, () => stored = SafeFile.Read(FilePath, bytes => Unpack(Encoding.UTF8.GetString(bytes))).Value);

        m_LocalSaveDataSet = stored ?? [];

        if (stored is null && isReachable)
            LocalSaveDataToFile();

        return stored is not null;
    }

    /// <summary>Like removing, it reaches the disk with <see cref="LocalSaveDataToFile"/>.</summary>
    public void AddLocalSaveData<T>(string key, T record)
    {
        var text = LocalEntries[key] = JsonSerializer.Serialize(record, Indented);
        CLogger.LogWarning("Saving={0}", text);
    }

    public bool GetLocalSaveData<T>(string key, out T? record) => TryRead(LocalEntries, key, out record);

    public void LocalSaveDataToFile() =>
        SafeFile.Attempt(USER_ADV_PATH_FILENAME, () => SafeFile.WriteText(FilePath, NetFunction.ToCompressedJson(LocalEntries)));

    /// <summary>Forgets the adventure when the account changes: nothing of the former one stays, on the disk or in memory.</summary>
    public void ResetLocalSave()
    {
        m_LocalSaveDataSet = [];
        LocalSaveDataToFile();
        Replace(null);
    }
}
