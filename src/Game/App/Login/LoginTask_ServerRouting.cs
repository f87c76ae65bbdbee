using Engine.Web;
using Kav.Assets;
using static Kav.Net.ROUTING_ZONE_STATUS;

namespace Kav.App;

/// <summary>Asks the routing server which servers this version plays on, and stops the player while they are closed to it.</summary>
internal sealed class LoginTask_ServerRouting : LoginTask
{
    private const string UpdateDialog = "TITLE_APPUPDATE_POPUP";
    private const string UpdateText = "TITLE_APPUPDATE_POPUP_DESC_1_CASE_A";

    /// <summary>Letters of a maintenance notice that are shown; its dialog holds no more.</summary>
    private const int LongestNotice = 1000;

    public override LoginTaskType type => LoginTaskType.ServerRouting;

    private static string VersionRoutingKey => Const.BuildType switch
    {
        BuildType.Dev => "dev",
        BuildType.Qa => "qa",
        BuildType.Beta => $"beta_{CGameNetwork.GetAppVersionForRouting()}",
        _ => CGameNetwork.GetAppVersionForRouting(),
    };

    protected override async Task<LoginTaskStatus> OnRunAsync()
    {
        if (CPreferences.NetworkType != CPreferences.NETWORK_TYPE.API_REMOTE)
            return LoginTaskStatus.Succeeded;

        var request = new ServerRoutingParameter(VersionRoutingKey, CGameNetwork.GetRoutingOSType());

        return await CGameNetwork.Instance.ServerRouting(request, isLive: Const.BuildType == BuildType.Live) switch
        {
            { err: ROUTING_ERROR_CODE.NOT_FOUND_VERSION } reply => await OfferUpdate(reply.zone),
            { err: ROUTING_ERROR_CODE.NOT_FOUND_ZONE } => Error($"{UpdateDialog}_TITLE", UpdateText),
            { zone: { status: MAINTENANCE or SOFT_MAINTENANCE } zone } => await TellOfMaintenance(zone.message),
            { zone: { status: FORCE_UPDATE or SOFT_UPDATE } zone } => await OfferUpdate(zone),
            { err: ROUTING_ERROR_CODE.NONE, zone: { status: IN_OPERATION } zone } => Enter(zone),
            _ => LoginTaskStatus.Error,
        };
    }

    private static async Task<LoginTaskStatus> TellOfMaintenance(string notice)
    {
        await SystemDialogs.Tell(
            "TITLE_MAINTENANCE_POPUP", message: notice.Length == 0 ? null : notice[..Math.Min(notice.Length, LongestNotice)]);

        return LoginTaskStatus.Failed;
    }

    /// <summary>Only a player who has a zone to go to may put the update off.</summary>
    private static async Task<LoginTaskStatus> OfferUpdate(ZoneData? zone)
    {
        if (zone is null or { status: FORCE_UPDATE })
            await SystemDialogs.Tell(UpdateDialog, "UPDATE", Words.Of(UpdateText));
        else if (!await SystemDialogs.Ask(UpdateDialog, "UPDATE", message: Words.Of(UpdateText)))
            return Enter(zone);

        if (Const.AppStoreUrl.Length > 0)
            WebViewHelper.ShowUrl(Const.AppStoreUrl);

        return LoginTaskStatus.Failed;
    }

    private static LoginTaskStatus Enter(ZoneData zone)
    {
        var envKey = zone.env_key.Length > 0 ? zone.env_key : CPreferences.DefaultEnvKey;
        var (api, log, tables) =
            (zone.api_server_prefix.TrimEnd('/'), zone.log_server_prefix.TrimEnd('/'), zone.static_server_prefix.TrimEnd('/'));

        CLogger.Log($"zone: {zone.zone} key: {envKey} rev: {zone.env_rev} api: {api} log: {log} static: {tables} "
            + $"catalog: {zone.category_version}");

        // The key names a folder that is emptied for every new revision.
        if (!SafePath.IsPlainName(envKey) || !Http.IsWebAddress(api) || (tables.Length > 0 && !Http.IsWebAddress(tables)))
            return LoginTaskStatus.Error;

        CPreferences.SetEnableSendLog = zone.send_log;
        CPreferences.SetEnv(envKey, zone.env_rev);
        CPreferences.SetNetworkRoutingUri(api, log, tables);

        if (!AddressableManager.Instance.IsBundlesCollected()
            && Version.TryParse(zone.category_version, out _) && SafePath.IsPlainName(zone.category_version))
            AddressableConst.SetCatalogVersion(zone.category_version);

        return LoginTaskStatus.Succeeded;
    }
}
