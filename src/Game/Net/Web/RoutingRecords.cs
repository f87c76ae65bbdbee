namespace Kav.Net;

/// <summary>Asks which zone serves a version of the game.</summary>
public sealed record ServerRoutingParameter(string version, ROUTING_OS_TYPE os_type);

/// <summary>The routing server's whole reply; it has no envelope.</summary>
public sealed class ServerRoutingResponse
{
    public ROUTING_ERROR_CODE err;
    public string? msg;
    public ZoneData? zone;
}

/// <summary>A group of servers, and whether it is open.</summary>
public sealed class ZoneData
{
    public string zone = "";
    public ROUTING_ZONE_STATUS status;
    public ROUTING_ZONE_REALM realm;
    public bool send_log;

    /// <summary>The text of a maintenance notice.</summary>
    public string message = "";

    public string api_server_prefix = "";
    public string log_server_prefix = "";
    public string static_server_prefix = "";

    /// <summary>The version of the bundle catalogue.</summary>
    public string category_version = "";

    /// <summary>The folder of the zone's tables on the static-content server.</summary>
    public string env_key = "";

    public int env_rev;
}

/// <summary>Why the routing server names no zone.</summary>
public enum ROUTING_ERROR_CODE
{
    NONE = 0,
    NOT_FOUND_VERSION = 801,
    NOT_FOUND_ZONE = 802,
}

/// <summary>Whether a zone lets players in.</summary>
public enum ROUTING_ZONE_STATUS
{
    SOFT_UPDATE = -4,
    SOFT_MAINTENANCE = -3,
    FORCE_UPDATE = -2,
    MAINTENANCE = -1,
    IN_OPERATION = 1,
}

/// <summary>Who a zone is run for.</summary>
public enum ROUTING_ZONE_REALM
{
    NONE = 0,
    DEV = 1,
    QA = 2,
    LIVE = 3,
    MOCK = 99,
}

/// <summary>The request of the routing servers that know no zones.</summary>
public sealed record RoutingParameter(string version, string device_id);

/// <summary>The reply of the routing servers that know no zones.</summary>
public sealed record RoutingResponse(bool healthy, bool is_maintenance, string? api_server_uri, string? log_server_uri);

/// <summary>Whether a server is closed, and until when.</summary>
public sealed record MaintenanceResponse(bool is_maintenance, string? endtime);
