namespace Kav.Framework;

/// <summary>The tags and numbers that screens share.</summary>
public static partial class CConstants
{
    public const string EVENT_PROTOCOL_RESPONSE = "EVENT_PROTOCOL_RESPONSE_";
    public const string PREF_DUMMY_NICKNAME = "PREF_DUMMY_NICKNAME";

    /// <summary>Seconds in which a resource counter counts up.</summary>
    public const float USER_RESOURCE_TWEEN_DURATION = 1;

    public const int SCAN_SYMBOLS_ROW_COUNT = 3;
    public const int SCAN_SYMBOLS_COLUMN_COUNT = 5;
    public const int SCAN_MININUM_HIT_COUNT = 3;
    public const int SCAN_SYMBOL_BLANK = 0;
    public const int SCAN_ONLY_SYMBOL_PAYOUT = -1;

    public enum CanvasSortOrder
    {
        NONE = 0,
        HUD = 100,
        UI = 200,
        GUIDE = 300,
        TRANSITION = 400,
    }

    public enum UserResourceType
    {
        None = -1,
        Credit = 0,
        Minerals = 1,
        Fuels = 2,
        SkillBooks = 3,
        EquipBoxes = 4,
        SpecialPieces = 6,
        Dna = 9,
    }

    public enum HUDTooltipType
    {
        ForceNone = -2,
        None = -1,
        Fatigue = 0,
        Population = 1,
        Food = 2,
        Shield = 3,
        TotalCoin = 4,
    }

    /// <summary>Whether a popup hides under the next one, or stays to be seen, dimmed.</summary>
    public enum PopupOptions
    {
        Single = 0,
        Additive = 1,
    }

    public enum BelowHudPanelTag
    {
        None = 0,
        LobbyMain = 1,
        LabMain = 2,
        Bridge = 3,
        Shop = 10,
        CapsuleMain = 20,
        Cargo = 25,
        Decomposition = 27,
        Scanner = 30,
        Collection = 35,
        LabHeroDetail = 1001,
        LabPersonaDetail = 1002,
        LabSoulDive = 1003,
        BridgeMain = 2001,
        WarpMain = 2002,
        HeroUpgrade = 10001,
        HeroCompare = 10002,
        HeroGacha = 10003,
        HeroGachaOpen = 10004,
    }

    public enum PopupTag
    {
        Sample = -2,
        SampleTab = -1,
        None = 0,
        Profile = 1,
        Shop = 2,
        Shop_Success = 3,
        Slot = 70,
        YesNo = 100,
        System = 300,
        LabDetailsHeroChangeName = 501,
        LabDetailsCommonInfo = 502,
        LabHeroGearInfo = 511,
        LabHeroGearUpgrade = 512,
        LabDetailsHeroGearList = 521,
        LabPersonaSkillPreview = 531,
        LabPersonaSkillLevelup = 532,
        LabSquadSkillInfo = 541,
        LabSoulDiveHeroes = 551,
        LabSoulDivePersonas = 552,
        SYSTEMMESSAGE = 555,
        ConfirmMessageBox = 556,
        ResultMessageBox = 557,
        SoulDiveMessageBox = 558,
        BridgeUltimateSkillList = 701,
        CapsuleResult = 1001,
        Cargo = 1011,
        CargoConfirm = 1012,
        CargoResult = 1013,
        ItemLootBox = 1021,
        ItemLootBoxConfirm = 1022,
        ItemLootBoxResult = 1023,
        BattleVictory = 2001,
        BattleDefeat = 2002,
        BattleSummary = 2003,
        BattlePause = 2004,
        BattleMinimap = 2005,
        CampaignReward = 3001,
        HeroGachaOk = 101001,
        HeroGachaJackpotOk = 101002,
        HeroReplaceWarning = 101004,
        HeroCompareFinish = 101005,
        CargoItemSell = 101021,
        CargoBoxOpen = 101022,
        BattleResultWin = 102002,
        BattleResultDefeat = 102003,
        BattleStory = 102004,
        CollectionRewardInfo = 103001,
        CollectionRewardSuccess = 103002,
    }
}
