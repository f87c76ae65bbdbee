using Kav.Assets;
using Kav.Battle.Adventure;

namespace Kav.App;

/// <summary>The root of a run: it starts the services that every scene relies on, and outlasts all scenes.</summary>
public sealed partial class CApplicationManager : Singleton<CApplicationManager>
{
    public SaveTroubles SaveTroubles { get; } = new();

    /// <summary>Marks for screens that show what the server may have changed meanwhile.</summary>
    public bool IsNeedRefresh { get; set; }

    /// <inheritdoc cref="IsNeedRefresh"/>
    public bool IsNeedRefreshSingle { get; set; } = true;

    /// <summary>What a host has last said about the connection; true until it says otherwise.</summary>
    public bool IsNetworkAvailable { get; private set; } = true;

    /// <summary>The models of tagged popups and panels hear of every fetched template from the moment they exist.</summary>
    public void LoaderInitialize() => _ = CModelManager.Instance;

    protected override void OnCreated()
    {
        base.OnCreated();

        // A developer's start may have logged in already.
        if (CPreferences.NetworkType == CPreferences.NETWORK_TYPE.NONE)
            CPreferences.SetNetworkType = Const.NetworkType;

        SaveTroubles.Watch().AddTo(this);
        CReportManager.Instance.WatchLog().AddTo(this);
        ApplicationProperties.Initialize();
        AddressableConst.Initialize();
        UiBoot.Run();
        GameOptionManager.Instance.ApplyToDevices();
        KeepAwake(true);

        SafeFile.Attempt(CConfirmationManager.USER_CONFIRMATION_FILENAME, CConfirmationManager.Instance.Load);
        CAdventureSaveManager.Instance.LoadLocalSaveData();

        AttributionManager.Place();
        SocialSdkManager.Place();
        AnalyticsManager.Place();

        if (CPreferences.NetworkType == CPreferences.NETWORK_TYPE.API_REMOTE)
            CGameNetwork.Instance.HeartBeatLoop();
    }

    protected override void OnApplicationQuit() => MessageExtentions.PublishOnApplicationQuit();
}
