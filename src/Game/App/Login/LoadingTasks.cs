using Engine.Assets;
using Kav.Assets;
using Kav.Assets.Data;
using Kav.Sound;

namespace Kav.App;

/// <summary>Lets go of what an earlier session had loaded.</summary>
internal sealed class LoginTask_ClearAssets : LoginTask
{
    public override LoginTaskType type => LoginTaskType.ClearAssets;

    protected override Task<LoginTaskStatus> OnRunAsync()
    {
        CAssetDataContainer.Instance.ClearRepositorys();
        return Task.FromResult(LoginTaskStatus.Succeeded);
    }
}

/// <summary>A task that loads tables, perhaps from a server that fails it.</summary>
internal abstract class TableLoadingTask : LoginTask
{
    protected sealed override async Task<LoginTaskStatus> OnRunAsync()
    {
        try
        {
            return await Load();
        }
        catch (Exception fault)
            when (CPreferences.HasStaticServer && (fault is HttpRequestException or InvalidDataException || SafeFile.IsDiskFault(fault)))
        {
            Log.Warning(fault.Message);

            // Or the next try would fail at the same server, before routing could name another or announce maintenance.
            if (CPreferences.NetworkType == CPreferences.NETWORK_TYPE.API_REMOTE)
                CPreferences.TakeBackRoutedTables();

            return LoginTaskStatus.Error;
        }
    }

    protected abstract Task<LoginTaskStatus> Load();
}

/// <summary>Loads the few tables that the title itself needs.</summary>
internal sealed class LoginTask_LoginTableLoad : TableLoadingTask
{
    public override LoginTaskType type => LoginTaskType.LoginTableLoad;

    protected override async Task<LoginTaskStatus> Load()
    {
        await Tables.LoadTablesByCdn(TableLoadType.Login, forceReload: false, CPreferences.EnvKey, nonPlayMode: false);
        await CApplicationManager.Instance.SaveTroubles.TellOfSettings();
        return LoginTaskStatus.Succeeded;
    }
}

/// <summary>Loads all tables of the environment in force.</summary>
internal sealed class LoginTask_LoadTables : TableLoadingTask
{
    public override LoginTaskType type => LoginTaskType.LoadTables;

    protected override async Task<LoginTaskStatus> Load()
    {
        Tables.UpdateEnvRevision(CPreferences.EnvKey, CPreferences.EnvRevision);
        await Tables.LoadTablesByCdn(forceReload: false, CUserInfo.Instance.ActiveEnvKey, nonPlayMode: false);
        return LoginTaskStatus.Succeeded;
    }
}

/// <summary>Takes the newer catalogue, if the server has named one.</summary>
internal sealed class LoginTask_LoadCatalog : LoginTask
{
    public override LoginTaskType type => LoginTaskType.LoadCatalog;

    protected override async Task<LoginTaskStatus> OnRunAsync()
    {
        if (!AddressableUtil.IsRemoteBundle)
            return LoginTaskStatus.Succeeded;

        try
        {
            await AddressableManager.Instance.LoadCatalogs();
            return LoginTaskStatus.Succeeded;
        }
        catch (AssetException fault)
        {
            Log.Warning(fault.Message);
            return LoginTaskStatus.Error;
        }
    }
}

/// <summary>Fetches the bundles that did not ship, with the player's leave.</summary>
internal sealed class LoginTask_DownloadAssetBundle : LoginTask
{
    public override LoginTaskType type => LoginTaskType.DownloadAssetBundle;

    protected override async Task<LoginTaskStatus> OnRunAsync()
    {
        if (!AddressableUtil.IsRemoteBundle)
            return LoginTaskStatus.Succeeded;

        var labels = Preferences.AdditionalDownloadsReceived ? AddressableLabel.FullDownload : [AddressableLabel.Download];
        var (status, bytes) = await AddressableManager.Instance.PrepareDownload(isAdditionalDownloads: false, labels);

        if (status == AddressableStatus.Succeeded)
            status = await AddressableManager.Instance.ProcessBundleDownload(bytes, labels);

        return status switch
        {
            AddressableStatus.Succeeded => LoginTaskStatus.Succeeded,
            AddressableStatus.Failed => SetFailWithNext(LoginTaskType.ClearAssets),
            AddressableStatus.NoSpaceAvailable => Error("TITLE_NOTENOUGHCAPACITY_POPUP_TITLE", "TITLE_NOTENOUGHCAPACITY_POPUP_DESC_1"),
            _ => Error("DOWNLOAD_FAILED_POPUP_TITLE", "DOWNLOAD_FAILED_POPUP_DESC"),
        };
    }
}

/// <summary>Loads the sounds that all scenes share.</summary>
internal sealed class LoginTask_SoundLoadAssets : LoginTask
{
    public override LoginTaskType type => LoginTaskType.SoundLoadAssets;

    protected override async Task<LoginTaskStatus> OnRunAsync()
    {
        await SoundManager.Instance.LoadAssetsAsync();
        return LoginTaskStatus.Succeeded;
    }
}

/// <summary>Makes sure that the screens which later scenes fetch can be opened by their tags.</summary>
internal sealed class LoginTask_LoaderInitialize : LoginTask
{
    public override LoginTaskType type => LoginTaskType.LoaderInitialize;

    protected override Task<LoginTaskStatus> OnRunAsync()
    {
        CApplicationManager.Instance.LoaderInitialize();
        return Task.FromResult(LoginTaskStatus.Succeeded);
    }
}
