namespace Kav.Net;

/// <summary>The numbers of the game's commands.</summary>
public static class CProtocolConstants
{
    public const int CMD_SAMPLE = -1;
    public const int CMD_SKIP_TOTORIAL = 5;
    public const int X_CMD_UPDATE_DEVICE_INFO = 11;
    public const int CMD_GET_USERINFO = 21;
    public const int CMD_GET_FUELSCOUNT = 22;
    public const int CMD_GET_LEVELUPINFO = 23;
    public const int CMD_GET_LEVELUPREWARD = 24;
    public const int CMD_SET_NICKNAME = 25;
    public const int CMD_SET_PROFILE_IMG = 26;
    public const int CMD_GET_USER_RESOURCE_INFO = 27;
    public const int CMD_GET_LOBBY_INFO = 28;
    public const int CMD_CONTENTS_OPEN = 29;
    public const int CMD_SET_CONTENTS_STAT = 30;
    public const int CMD_PURCHASE_PRODUCT = 31;
    public const int CMD_GET_PRODUCT_LIST = 32;
    public const int CMD_GET_FABRICATOR_REWARD = 37;
    public const int CMD_GET_FABRICATOR_INFO = 38;
    public const int CMD_APPLY_CHANGE_HERONAME = 51;
    public const int CMD_APPLY_LEVELUP_HERO = 52;
    public const int CMD_APPLY_LEVELUP_PERSONA = 53;
    public const int CMD_APPLY_LEVELUP_GEAR = 54;
    public const int CMD_APPLY_RANKUP_PERSONA_GEAR = 55;
    public const int CMD_APPLY_LEVELUP_PERSONA_SKILL = 56;
    public const int CMD_APPLY_BULK_LEVELUP_HERO = 57;
    public const int CMD_APPLY_BULK_LEVELUP_PERSONA = 58;
    public const int CMD_APPLY_BULK_MOUNT_PERSONA = 60;
    public const int CMD_APPLY_MOUNT_PERSONA = 61;
    public const int CMD_APPLY_MOUNT_HERO_GEAR = 62;
    public const int CMD_APPLY_DECOMPOSITION_HERO_GEAR = 64;
    public const int CMD_APPLY_LOCK_HERO_GEAR = 65;
    public const int CMD_GET_LOOTBOX_INFO = 66;
    public const int CMD_GET_LOOTBOX_REWARD = 67;
    public const int CMD_CHANGE_PERSONA_ZODIAC = 68;
    public const int CMD_ROLLBACK_PERSONA_ZODIAC = 69;
    public const int CMD_GET_MAIL_LIST = 80;
    public const int CMD_GET_MAIL_ITEM = 81;
    public const int CMD_SET_MAIL_READ = 82;
    public const int CMD_GET_SCANNER_LIST = 101;
    public const int CMD_GET_SCANNER_INFO = 102;
    public const int CMD_REPORT_MINIGAME_RESULT = 103;
    public const int CMD_GET_COLLECTION_REWARD = 104;
    public const int CMD_LOGIN_MINIGAME = 105;
    public const int CMD_LOGIN_EVENTGAME = 106;
    public const int CMD_MARK_EVENTGAME = 107;
    public const int CMD_GET_EVENTGAME_REWARD = 108;
    public const int CMD_LOGIN_SCAN = 301;
    public const int CMD_GET_NEXTSCAN = 302;
    public const int CMD_APPLY_FORMATION = 401;
    public const int CMD_REPORT_START_BATTLE = 501;
    public const int CMD_REPORT_END_BATTLE = 502;
    public const int CMD_SAVE_BATTLE_PLAY = 503;
    public const int CMD_LOAD_BATTLE_PLAY = 504;
    public const int CMD_RESET_BATTLE_PLAY = 505;
    public const int CMD_GET_BATTLE_SQUAD_LIST = 506;
    public const int CMD_APPLY_STAGE_DIFFICULTY = 507;
    public const int CMD_GET_CLEARED_STAGES = 601;
    public const int CMD_GET_STAGE_MISSIONS = 602;
    public const int CMD_COLLECT_CAMPAIGN_ACHIEVE = 611;
    public const int CMD_COLLECT_GOAL_REWARD = 612;
    public const int CMD_PLATFORM_ACCOUNT_SIGNIN = 701;
    public const int CMD_FIND_USER_INFO_WITH_PLATFORM = 702;
    public const int CMD_CHANGE_LINKED_PLATFORM_ACCOUNT = 703;
    public const int CMD_OTHER_PLATFORM_ACCOUNT_SIGNIN = 704;
    public const int CMD_DELETE_ACCOUNT = 705;
    public const int CMD_ATTENDANCE = 801;
    public const int CMD_COMMUNICATION_SERVER = 20150803;
    public const int CMD_COMMUNICATION_SERVER_EX = 20171024;
    public const int CMD_COMMUNICATION_SERVER_PX = 20230615;
}

/// <summary>The numbers of the commands that concern the connection.</summary>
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
