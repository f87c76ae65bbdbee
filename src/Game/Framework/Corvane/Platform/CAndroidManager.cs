namespace Quillmarsh.Corvane;

/// <summary>The one bridge there is. The servers know no desktop, so the game reports itself as this kind of device.</summary>
public sealed class CAndroidManager : CPlatformManager
{
    public override OS_TYPE OSType => OS_TYPE.AOS;

    public static CAndroidManager GetInstance() =>
        SingletonSlot<CAndroidManager>.Current.Find()
            ?? SingletonSlot<CAndroidManager>.Current.Create(nameof(CAndroidManager), lasting: true);

    public override int GetDeviceCategory() => 2;

    public override string GetMarketingDeviceId() => "desktop";

    public override string GetDeviceUUID() => "EM_A";

    /// <summary>Any monitor is taller than the 3.1 inches at which a screen counts as a tablet's.</summary>
    public override bool IsTablet() => true;

    protected override void OnAwakeAction()
    {
        if ((SingletonSlot<CAndroidManager>.Current.Component ??= this) == this)
            Object.KeepAcrossScenes();
        else
            Object.Destroy();
    }
}
