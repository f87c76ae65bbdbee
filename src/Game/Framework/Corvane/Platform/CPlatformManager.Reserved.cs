namespace Quillmarsh.Corvane;

// Members that the game's fixed vocabulary names and no code here calls.

public abstract partial class CPlatformManager
{
    public virtual void SetDeviceId(string deviceId) => DeviceIdentity.Current.Store(deviceId);

    public Observable<string> ObserveUpdateRegistrationId() => m_OnUpdateRegistrationId;

    public virtual string GetFanPageEventCode() => "";

    public virtual string GetAppNotiEventCode() => "";

    public virtual void ResetAppNotiEventCode() { }

    public virtual void ResetFanPageEventCode() { }

    public virtual int GetNetworkStatus() => 1;

    public virtual bool IsFacebookInstalled() => false;

    public virtual void ClearLocalPush(int type) { }

    public virtual void SetLocalPush(int type, int second) { }

    public virtual string GetPackageName() => "";

    public virtual string GetDeviceName() => "";

    public virtual string GetOsVersion() => "";

    public virtual int GetOsSDKVersion() => 0;

    public virtual long GetAvailableSpace() => 100 << 20;

    public virtual void SendMessageOfNative(string message) { }

    public virtual void SettingPushNotification() { }

    public virtual void CleanBackupData() { }

    public virtual bool IsPushEnable() => true;

    private readonly Subject<string> m_OnUpdateRegistrationId = new();
}
