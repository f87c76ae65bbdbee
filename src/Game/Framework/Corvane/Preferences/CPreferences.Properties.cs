namespace Quillmarsh.Corvane;

public static partial class CPreferences
{
    [Value("quillmarsh.log.action-log")]
    internal static bool m_EnableSendLog { set => Now.SendsLog = value; }

    [Value("quillmarsh.network.routing.live-host")]
    internal static string m_LiveRoutingHost { set => Now.LiveRoutingHost = value; }

    [Value("quillmarsh.network.routing.dev-host")]
    internal static string m_DevRoutingHost { set => Now.DevRoutingHost = value; }

    [Value("quillmarsh.network.report-host")]
    internal static string m_ReportHost { set => Now.ReportHost = value; }

    [Value("quillmarsh.network.api-local.api-server-prefix")]
    internal static string m_NetworkApiLocalApiServerPrefix { set => Now.Local.Api = value; }

    [Value("quillmarsh.network.api-local.log-server-prefix")]
    internal static string m_NetworkApiLocalLogServerPrefix { set => Now.Local.Log = value; }

    [Value("quillmarsh.network.api-local.static-server-prefix")]
    internal static string m_NetworkApiLocalStaticServerPrefix { set => Now.Local.Static = value; }

    [Value("quillmarsh.network.api-remote-dev.api-server-prefix")]
    internal static string m_NetworkApiRemoteDevApiServerPrefix { set => Now.RemoteDev.Api = value; }

    [Value("quillmarsh.network.api-remote-dev.log-server-prefix")]
    internal static string m_NetworkApiRemoteDevLogServerPrefix { set => Now.RemoteDev.Log = value; }

    [Value("quillmarsh.network.api-remote-dev.static-server-prefix")]
    internal static string m_NetworkApiRemoteDevStaticServerPrefix { set => Now.RemoteDev.Static = value; }

    [Value("quillmarsh.network.api-remote-custom.static-server-prefix")]
    internal static string m_NetworkApiRemoteCustomStaticServerPrefix { set => Now.Custom.Static = value; }
}
