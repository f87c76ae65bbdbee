namespace Quillmarsh.Corvane;

/// <summary>Which servers the game talks to in this run.</summary>
[PropertiesHolder]
public static partial class CPreferences
{
    public const string DefaultStaticServerPrefix = "https://static.dev.secondmatch.example/tables";
    public const string DefaultEnvKey = "default";

    private const string NoServer = "NONE";

    public enum NETWORK_TYPE
    {
        NONE,
        MOCK_LOCAL,
        API_LOCAL,
        API_REMOTE,
        API_REMOTE_CUSTOM,
    }

    public static NETWORK_TYPE NetworkType => Now.Type;

    public static NETWORK_TYPE SetNetworkType { set => Now.Type = value; }

    /// <summary>Whether the routing server has named the servers, which then hold whatever the network type.</summary>
    public static bool NetworkRouting => Now.IsRouted;

    public static bool SetNetworkRouting { set => Now.IsRouted = value; }

    public static bool EnableSendLog => Now.SendsLog;

    public static bool SetEnableSendLog { set => Now.SendsLog = value; }

    public static string EnvKey => Now.EnvKey;

    public static int EnvRevision => Now.EnvRevision;

    public static string? NetworkApiServerPrefix => InForce is { } servers ? servers.Api : NoServer;

    public static string? NetworkLogServerPrefix => InForce is { } servers ? servers.Log : NoServer;

    public static string NetworkStaticServerPrefix => InForce?.Static is { Length: > 0 } prefix ? prefix : DefaultStaticServerPrefix;

    /// <summary>Whether somebody has named a static-content server. If not, the game's own tables serve.</summary>
    public static bool HasStaticServer => InForce?.Static is { Length: > 0 };

    /// <summary>Where a Live build asks which servers are its own.</summary>
    public static string LiveRoutingHost => Now.LiveRoutingHost;

    /// <summary>Where every other build asks which servers are its own.</summary>
    public static string DevRoutingHost => Now.DevRoutingHost;

    /// <summary>Where error reports go. Empty in a build that sends none.</summary>
    public static string ReportHost => Now.ReportHost;

    private static State Now => GameLoop.Current.Service<State>();

    private static Servers? InForce => Now.IsRouted ? Now.Routed : Now.Type switch
    {
        NETWORK_TYPE.API_LOCAL => Now.Local,
        NETWORK_TYPE.API_REMOTE => Now.RemoteDev,
        NETWORK_TYPE.API_REMOTE_CUSTOM => Now.Custom,
        _ => null,
    };

    public static void SetEnv(string envKey, int revision) => (Now.EnvKey, Now.EnvRevision) = (envKey, revision);

    public static void SetNetworkRoutingUri(string? apiServerPrefix, string? logServerPrefix, string? staticServerPrefix)
    {
        (Now.Routed.Api, Now.Routed.Log, Now.Routed.Static) = (apiServerPrefix, logServerPrefix, staticServerPrefix);
        Now.IsRouted = true;
    }

    /// <summary>Loads tables again from where they came before routing. The other addresses hold for the rest of the run.</summary>
    public static void TakeBackRoutedTables() => Now.Routed.Static = Now.RemoteDev.Static;

    /// <summary>Plays on the remote API, with one address for all that is asked before routing has named the servers.</summary>
    public static void UseServer(string address)
    {
        Now.Type = NETWORK_TYPE.API_REMOTE;
        Now.LiveRoutingHost = Now.DevRoutingHost = Now.ReportHost = address;
        (Now.RemoteDev.Api, Now.RemoteDev.Log, Now.RemoteDev.Static) = (address, address, null);
    }

    private sealed class Servers
    {
        public string? Api;
        public string? Log;
        public string? Static;
    }

    private sealed class State
    {
        public readonly Servers Local = new(), RemoteDev = new(), Custom = new(), Routed = new();
        public NETWORK_TYPE Type;
        public bool IsRouted;
        public bool SendsLog = true;
        public string EnvKey = DefaultEnvKey;
        public int EnvRevision;
        public string LiveRoutingHost = "", DevRoutingHost = "", ReportHost = "";
    }
}
