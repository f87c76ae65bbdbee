namespace Quillmarsh.Corvane;

/// <summary>The framework's own command numbers. The game's commands carry theirs on their classes.</summary>
public static class CNetworkConstants
{
    public const int CMD_LOGIN = 1;
    public const int CMD_RELOGIN = 2;
    public const int CMD_HEART_BEAT = 3;
    public const int CMD_LOGOUT = 4;
    public const int CMD_CHECK_LOGIN = 5;
    public const int CMD_BLOCK_LOGIN = 6;
    public const int CMD_UNBLOCK_LOGIN = 7;
    public const int CMD_CHAT_LOGIN = 501;
    public const int CMD_CHAT_GET_INDEX = 502;
    public const int CMD_CHAT_GET_INFO = 504;
    public const int CMD_USER_RESET = 100142;
    public const int CMD_BEFORE = 100143;
}
