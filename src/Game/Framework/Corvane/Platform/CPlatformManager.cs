namespace Quillmarsh.Corvane;

/// <summary>The bridge to the device: who it is to the servers, and neutral answers to what only a phone could tell.</summary>
public abstract class CPlatformManager : CActionBehaviour
{
    public const string DEVICE_ID = "KAV_DEVICE_ID";

    private readonly Subject<string> m_OnUpdateRegistrationId = new();

    /// <summary>The one bridge. Null for the rest of the run once it has been destroyed.</summary>
    public static CPlatformManager Instance => isDestory ? null! : CAndroidManager.GetInstance();

    public static bool isDestory => SingletonSlot<CAndroidManager>.Current.HasEnded;

    public abstract OS_TYPE OSType { get; }

    /// <summary>The letters of the device id that anybody may see.</summary>
    public static string DeviceName => DeviceIdentity.Current.Name;

    /// <summary>A new identity on the same device.</summary>
    public static void ResetDeviceId() => DeviceIdentity.Current.Renew();

    /// <exception cref="IOException">The credential store cannot be read.</exception>
    public virtual string GetDeviceId() => DeviceIdentity.Current.Id;

    public virtual void SetDeviceId(string deviceId) => DeviceIdentity.Current.Store(deviceId);

    public Observable<string> ObserveUpdateRegistrationId() => m_OnUpdateRegistrationId;

    public abstract int GetDeviceCategory();

    public virtual string GetFanPageEventCode() => "";

    public virtual string GetAppNotiEventCode() => "";

    public virtual void ResetAppNotiEventCode() { }

    public virtual void ResetFanPageEventCode() { }

    public virtual int GetNetworkStatus() => 1;

    public virtual bool IsFacebookInstalled() => false;

    public virtual void ClearLocalPush(int type) { }

    public virtual void SetLocalPush(int type, int second) { }

    public virtual string GetAppVersion() => "0.0.0";

    public virtual string GetMarketingDeviceId() => "";

    public virtual string GetPackageName() => "";

    public virtual string GetDeviceUUID() => "";

    public virtual string GetDeviceName() => "";

    public virtual string GetOsVersion() => "";

    public virtual int GetOsSDKVersion() => 0;

    public virtual long GetAvailableSpace() => 100 << 20;

    public virtual void SendMessageOfNative(string message) { }

    public virtual bool IsTablet() => false;

    public virtual void SettingPushNotification() { }

    public virtual void CleanBackupData() { }

    public virtual bool IsPushEnable() => true;

    protected override void OnDestroyAction()
    {
        base.OnDestroyAction();
        CLogger.LogWarning("OnDestroyAction ()");
    }
}
