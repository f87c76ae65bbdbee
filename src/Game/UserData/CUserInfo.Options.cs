namespace Kav.UserData;

// The options kept on this device: the player's first, then the developers'.
public sealed partial class CUserInfo
{
    public const string BATTLE_SPEED = "KAV_BATTLE_SPEED";
    public const string BATTLE_SPEED_INDEX = "KAV_BATTLE_SPD";
    public const string BATTLE_ENABLE_AUTO_PERSONA_SKILL = "BATTLE_ENABLE_AUTO_PERSONA_SKILL";
    public const string BATTLE_SKIP_PERSONA_CUTSCENE = "KAV_BATTLE_SKIP_PERSONA_CUTSCENE";
    public const string BATTLE_USE_DPAD = "BATTLE_USE_DPAD";
    public const string SCAN_BET_LEVEL = "KAV_SCAN_BET_LEVEL";

    public const string ENV_TABLE_KEY_NAME = "ENV_TABLE_KEY_NAME";
    public const string ENV_NICKNAME = "KAV_ENV_NICKNAME";
    public const string ENV_USERINFO_INDEX = "KAV_ENV_USERINFO_INDEX";
    public const string DEBUG_SHOW_CHARID = "KAV_DEBUG_SHOW_CHARID";
    public const string DEBUG_REEL_SET = "KAV_DEBUG_REEL_SET";
    public const string DEBUG_EVENT_REEL_SET = "KAV_EVENT_DEBUG_REEL_SET";
    public const string DEBUG_CAMPAIGN_STAGE_SELECT_CLEAR = "KAV_DEBUG_CAMPAIGN_STAGE_SELECT_CLEAR";
    public const string DEBUG_CAMPAIGN_STAGE_CLEAR_LV = "KAV_DEBUG_CAMPAIGN_STAGE_CLEAR_LV";
    public const string DEBUG_CONTENT_OPEN_TEST = "KAV_DEBUG_CONTENT_OPEN_TEST";
    public const string ENABLE_SCAN_SIMULATION_SERVER = "KAV_ENABLE_SCAN_SIMULATION_SERVER";
    public const string SCAN_SIMULATION_HOST = "KAV_SCAN_SIMULATION_HOST";

    private readonly Value<string> _envTableKey = new("");
    private readonly Value<string> _envNickname = new("");

    public Value<bool> ObservePrefBattleEnableAutoPersonaSkill { get; } = new(GetFlag(BATTLE_ENABLE_AUTO_PERSONA_SKILL));

    public bool PrefBattleEnableAutoPersonaSkill => GetFlag(BATTLE_ENABLE_AUTO_PERSONA_SKILL);

    public float PrefBattleSpeed => Settings.Current.GetFloat(BATTLE_SPEED, 1);

    public int PrefNewBattleSpdIdx
    {
        get => Settings.Current.GetInt(BATTLE_SPEED_INDEX);
        set => Settings.Current.Set(BATTLE_SPEED_INDEX, value);
    }

    public bool PrefBattleSkipPersonaCutScene
    {
        get => GetFlag(BATTLE_SKIP_PERSONA_CUTSCENE);
        set => SetFlag(BATTLE_SKIP_PERSONA_CUTSCENE, value);
    }

    public bool PrefBattleUseDPad
    {
        get => GetFlag(BATTLE_USE_DPAD);
        set => SetFlag(BATTLE_USE_DPAD, value);
    }

    public Observable<string> ObserveEnvTableKey => _envTableKey;
    public Observable<string> ObserveEnvNickname => _envNickname;
    public string PrefEnvTableKey => Settings.Current.GetString(ENV_TABLE_KEY_NAME);

    /// <summary>The environment whose tables are in force: the one that a developer has chosen, or else the one that routing has named.</summary>
    public string ActiveEnvKey => PrefEnvTableKey is { Length: > 0 } chosen ? chosen : CPreferences.EnvKey;

    public string PrefEnvNickname => Settings.Current.GetString(ENV_NICKNAME, "kav");
    public int PrefUserInfoIndex => Settings.Current.GetInt(ENV_USERINFO_INDEX, 1);
    public bool PrefDebugShowCharId => GetFlag(DEBUG_SHOW_CHARID);
    public string PrefDebugReelSet => Settings.Current.GetString(DEBUG_REEL_SET);
    public string PrefDebugEventReelSet => Settings.Current.GetString(DEBUG_EVENT_REEL_SET);
    public bool PrefDebugCampaignStageSelectClear => GetFlag(DEBUG_CAMPAIGN_STAGE_SELECT_CLEAR);
    public int PrefDebugCampaignStageClearLV => Settings.Current.GetInt(DEBUG_CAMPAIGN_STAGE_CLEAR_LV, 1);
    public bool PrefDebugContentAllOpen => GetFlag(DEBUG_CONTENT_OPEN_TEST);
    public bool PrefEnableScanSimulationServer => GetFlag(ENABLE_SCAN_SIMULATION_SERVER);
    public string PrefScanSimulationHost => Settings.Current.GetString(SCAN_SIMULATION_HOST);

    public void SetPrefBattleEnableAutoPersonaSkill(bool isOn)
    {
        ObservePrefBattleEnableAutoPersonaSkill.Value = isOn;
        SetFlag(BATTLE_ENABLE_AUTO_PERSONA_SKILL, isOn);
    }

    /// <summary>Auto, Fast and Skip are kept by the device, so a new game would find them on and could not switch them off.</summary>
    public void SwitchOffLockedBattleOptions()
    {
        if (ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.BATTLE_MODE))
            return;

        SetPrefBattleEnableAutoPersonaSkill(false);
        (PrefNewBattleSpdIdx, PrefBattleSkipPersonaCutScene) = (0, false);
    }

    public void SetPrefEnvTableKey(string key)
    {
        Settings.Current.Set(ENV_TABLE_KEY_NAME, key);
        _envTableKey.Value = key;
        CLogger.Log($"환경 키: {key}");
    }

    public void SetPrefEnvNickname(string nickname)
    {
        Settings.Current.Set(ENV_NICKNAME, nickname);
        _envNickname.Value = nickname;
        CLogger.Log($"환경 닉네임: {nickname}");
    }
    public void SetPrefDebugEventReelSet(string marks) => Settings.Current.Set(DEBUG_EVENT_REEL_SET, marks);
    public void SetPrefEnableScanSimulationServer(bool isOn) => SetFlag(ENABLE_SCAN_SIMULATION_SERVER, isOn);
    public void SetPrefScanSimulationHost(string host) => Settings.Current.Set(SCAN_SIMULATION_HOST, host);

    private static bool GetFlag(string key) => Settings.Current.GetInt(key) == 1;

    private static void SetFlag(string key, bool isOn) => Settings.Current.Set(key, isOn ? 1 : 0);
}
