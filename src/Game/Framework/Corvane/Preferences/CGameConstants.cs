namespace Quillmarsh.Corvane;

/// <summary>The framework's fixed values, and the keys of its notifications.</summary>
public static class CGameConstants
{
    public const string FILE_LOG_PATH = "/log";
    public const bool USE_FILE_LOG = false;
    public const int UNKNOWN_ID = -1;
    public const long UNKNOWN_IDX = -1;
    public const long UNKNOWN_TYPE = -1;
    public const int CHECK_PAUSE_TIME = 3_000_000;
    public const int CHECK_DISCONNECT_TIME = 30_000;

    public const string UI_EVENT_APPLICATION_PAUSE = nameof(UI_EVENT_APPLICATION_PAUSE);
    public const string UI_EVENT_APPLICATION_RESUME = nameof(UI_EVENT_APPLICATION_RESUME);
    public const string CHAT_CONNECT_PORT = nameof(CHAT_CONNECT_PORT);
    public const string CHAT_SOCKET_CONNECT = nameof(CHAT_SOCKET_CONNECT);
    public const string CHAT_SOCKET_RECONNECT = nameof(CHAT_SOCKET_RECONNECT);
    public const string CHAT_SOCKET_CLOSE = nameof(CHAT_SOCKET_CLOSE);
    public const string CHAT_SOCKET_IO_ERROR = nameof(CHAT_SOCKET_IO_ERROR);
    public const string CHAT_SOCKET_DATA_READY = nameof(CHAT_SOCKET_DATA_READY);
    public const string CHAT_SOCKET_DATA_PROCESSED = nameof(CHAT_SOCKET_DATA_PROCESSED);
    public const string UI_EVENT_CHAT_SOCKET_DATA_READY = nameof(UI_EVENT_CHAT_SOCKET_DATA_READY);
    public const string UI_EVENT_CHAT_SOCKET_DATA_PROCCESSED = nameof(UI_EVENT_CHAT_SOCKET_DATA_PROCCESSED);
    public const string UI_EVENT_CHAT_SOCKET_CONNECT = nameof(UI_EVENT_CHAT_SOCKET_CONNECT);
    public const string UI_EVENT_CHAT_SOCKET_IO_ERROR = nameof(UI_EVENT_CHAT_SOCKET_IO_ERROR);
    public const string UI_EVENT_CHAT_SOCKET_RECONNECT_FAILED = nameof(UI_EVENT_CHAT_SOCKET_RECONNECT_FAILED);
    public const string UI_EVENT_CHAT_SOCKET_DISCONNECT = nameof(UI_EVENT_CHAT_SOCKET_DISCONNECT);
    public const string SOCKET_PORT = nameof(SOCKET_PORT);
    public const string SOCKET_CONNECT = nameof(SOCKET_CONNECT);
    public const string SOCKET_RECONNECT = nameof(SOCKET_RECONNECT);
    public const string SOCKET_CLOSE = nameof(SOCKET_CLOSE);
    public const string SOCKET_IO_ERROR = nameof(SOCKET_IO_ERROR);
    public const string SOCKET_DATA_READY = nameof(SOCKET_DATA_READY);
    public const string SOCKET_DATA_PROCESSED = nameof(SOCKET_DATA_PROCESSED);
    public const string UI_EVENT_SOCKET_DATA_READY = nameof(UI_EVENT_SOCKET_DATA_READY);
    public const string UI_EVENT_SOCKET_DATA_PROCCESSED = nameof(UI_EVENT_SOCKET_DATA_PROCCESSED);
    public const string UI_EVENT_SOCKET_CONNECT = nameof(UI_EVENT_SOCKET_CONNECT);
    public const string UI_EVENT_SOCKET_RECONNECT = nameof(UI_EVENT_SOCKET_RECONNECT);
    public const string UI_EVENT_SOCKET_IO_ERROR = nameof(UI_EVENT_SOCKET_IO_ERROR);
    public const string UI_EVENT_SOCKET_RECONNECT_FAILED = nameof(UI_EVENT_SOCKET_RECONNECT_FAILED);
    public const string UI_EVENT_SOCKET_DISCONNECT = nameof(UI_EVENT_SOCKET_DISCONNECT);
    public const string UI_EVENT_RETRY_COMMAND = nameof(UI_EVENT_RETRY_COMMAND);
    public const string UI_EVENT_RETRY_COMMAND_COMPLETE = nameof(UI_EVENT_RETRY_COMMAND_COMPLETE);
    public const string UI_EVENT_MAINTENANCE_NOTICE = nameof(UI_EVENT_MAINTENANCE_NOTICE);
    public const string UI_EVENT_LOGIN_COMPLETE = nameof(UI_EVENT_LOGIN_COMPLETE);
    public const string UI_EVENT_BLOCK_USER = nameof(UI_EVENT_BLOCK_USER);
    public const string UI_EVENT_CHECK_MAIL_BOX_NOTICE = nameof(UI_EVENT_CHECK_MAIL_BOX_NOTICE);
    public const string UI_EVENT_MAIL_DETAIL_BUTTON_SHOW = nameof(UI_EVENT_MAIL_DETAIL_BUTTON_SHOW);
    public const string UI_EVENT_MAIL_DETAIL_BUTTON_HIDE = nameof(UI_EVENT_MAIL_DETAIL_BUTTON_HIDE);
    public const string UI_EVENT_DUPLICATED_LOGIN = nameof(UI_EVENT_DUPLICATED_LOGIN);
    public const string UI_EVENT_RELOGIN = nameof(UI_EVENT_RELOGIN);
    public const string UI_EVENT_RELOGIN_COMPLETED = nameof(UI_EVENT_RELOGIN_COMPLETED);
}
