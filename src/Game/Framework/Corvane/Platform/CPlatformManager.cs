namespace Quillmarsh.Corvane;

/// <summary>The bridge to the device: who it is to the servers, and neutral answers to what only a phone could tell.</summary>
public abstract partial class CPlatformManager : CActionBehaviour
{
    public const string DEVICE_ID = "KAV_DEVICE_ID";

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

    public abstract int GetDeviceCategory();

    public virtual string GetAppVersion() => "0.0.0";

    public virtual string GetMarketingDeviceId() => "";

    public virtual string GetDeviceUUID() => "";

    public virtual bool IsTablet() => false;

    protected override void OnDestroyAction()
    {
        base.OnDestroyAction();
        CLogger.LogWarning("OnDestroyAction ()");
    }
}
