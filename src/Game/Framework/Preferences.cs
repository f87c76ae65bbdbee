namespace Kav.Framework;

/// <summary>The game's door to the local settings. Device values belong to one device identity and vanish when that is renewed.</summary>
public static class Preferences
{
    /// <summary>Signs a guest in, so it goes to the game's server alone.</summary>
    public static string DeviceID => CPlatformManager.Instance.GetDeviceId();

    /// <inheritdoc cref="CPlatformManager.DeviceName"/>
    public static string DeviceName => CPlatformManager.DeviceName;

    public static bool UserAgreement
    {
        get => GetDeviceValue(nameof(UserAgreement), false);
        set => SetDeviceValue(nameof(UserAgreement), value);
    }

    public static bool RequireGdprAgreement
    {
        get => HasDeviceKey(nameof(RequireGdprAgreement));
        set
        {
            if (value)
                SetDeviceValue(nameof(RequireGdprAgreement), true);
            else
                DeleteDeviceKey(nameof(RequireGdprAgreement));
        }
    }

    public static bool AdditionalDownloadsReceived
    {
        get => GetValue(nameof(AdditionalDownloadsReceived), false);
        set => SetValue(nameof(AdditionalDownloadsReceived), value);
    }

    public static string GetValue(string key, string defaultValue) => Settings.Current.GetString(key, defaultValue);

    public static int GetValue(string key, int defaultValue) => Settings.Current.GetInt(key, defaultValue);

    public static bool GetValue(string key, bool defaultValue) => GetValue(key, defaultValue ? 1 : 0) != 0;

    public static void SetValue(string key, string value) => Settings.Current.Set(key, value);

    public static void SetValue(string key, int value) => Settings.Current.Set(key, value);

    public static void SetValue(string key, bool value) => SetValue(key, value ? 1 : 0);

    public static bool HasKey(string key) => Settings.Current.Has(key);

    public static void DeleteKey(string key) => Settings.Current.Delete(key);

    public static string GetDeviceValue(string key, string defaultValue) => GetValue(OfDevice(key), defaultValue);

    public static int GetDeviceValue(string key, int defaultValue) => GetValue(OfDevice(key), defaultValue);

    public static bool GetDeviceValue(string key, bool defaultValue) => GetValue(OfDevice(key), defaultValue);

    public static void SetDeviceValue(string key, string value) => SetValue(OfDevice(key), value);

    public static void SetDeviceValue(string key, int value) => SetValue(OfDevice(key), value);

    public static void SetDeviceValue(string key, bool value) => SetValue(OfDevice(key), value);

    public static bool HasDeviceKey(string key) => HasKey(OfDevice(key));

    public static void DeleteDeviceKey(string key) => DeleteKey(OfDevice(key));

    private static string OfDevice(string key) => $"{DeviceName}_{key}";
}
