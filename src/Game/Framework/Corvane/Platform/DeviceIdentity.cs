namespace Quillmarsh.Corvane;

/// <summary>
/// Who this installation is to the servers. The id signs a guest in as well as a pass code does, so it lies with the credentials; settings,
/// dialogs and logs know the device by its name, the id's first letters.
/// </summary>
internal sealed class DeviceIdentity
{
    private const string NameSetting = "KAV_DEVICE_NAME";

    /// <summary>Enough to tell devices apart, and far too few to sign in with.</summary>
    private const int NameLetters = 15;

    private string? _id;

    public static DeviceIdentity Current => GameLoop.Current.Service<DeviceIdentity>();

    /// <exception cref="IOException">The credential store cannot be read, so there may well be one.</exception>
    public string Id => string.IsNullOrEmpty(_id) ? _id = Load() : _id;

    /// <summary>Empty if it is lost and the id cannot be read.</summary>
    public string Name
    {
        get
        {
            if (Settings.Current.GetString(NameSetting) is { Length: > 0 } name && !Settings.Current.Has(CPlatformManager.DEVICE_ID))
                return name;

            try
            {
                return NameOf(Id);
            }
            catch (IOException fault)
            {
                Log.Warning(fault.Message);
                return "";
            }
        }
    }

    /// <summary>A new identity on the same device, whose own part stays. That is random too, so that no server learns of the machine.</summary>
    public void Renew()
    {
        string? before = null;

        try
        {
            before = Id;
        }
        catch (IOException fault)
        {
            Log.Warning(fault.Message);
        }

        Store(NewId(before?.Split(':') is [_, { Length: > 0 } device] ? device : null));
    }

    // An account may be registered under it within this very frame.
    public void Store(string id)
    {
        _id = id;

        if (Keep(id))
            Settings.Current.Delete(CPlatformManager.DEVICE_ID);

        Settings.Current.Set(NameSetting, NameOf(id));
        Settings.Current.Save();
    }

    private static string NameOf(string id) => id[..Math.Min(id.Length, NameLetters)];

    private static string NewId(string? device) => $"{Guid.NewGuid()}:{device ?? $"{Guid.NewGuid():N}"}";

    private static bool Keep(string id) => SafeFile.Attempt(
        FileCredentialStore.FileName, () => ICredentialStore.Current.Write(CPlatformManager.DEVICE_ID, id));

    private string Load()
    {
        var open = Settings.Current.GetString(CPlatformManager.DEVICE_ID);

        if (ICredentialStore.ReadOrTakeOver(CPlatformManager.DEVICE_ID) is not { } id)
        {
            Store(NewId(device: null));
            return _id!;
        }

        if (open.Length > 0)
            RenameKeys(open);

        Settings.Current.Set(NameSetting, NameOf(id));
        return id;
    }

    /// <summary>Takes the ids out of the keys that an earlier version wrote. This device's former ones end like the present one.</summary>
    private static void RenameKeys(string id)
    {
        var (settings, ending) = (Settings.Current, $"{id[Math.Max(id.IndexOf(':'), 0)..]}_");

        foreach (var key in settings.Keys.Where(key => key.Contains(ending, StringComparison.Ordinal)).ToList())
        {
            var end = key.IndexOf(ending, StringComparison.Ordinal) + ending.Length - 1;

            settings.Set($"{NameOf(key[..end])}{key[end..]}", settings.GetString(key));
            settings.Delete(key);
        }
    }
}
