namespace Kav.Data;

/// <summary>When a comic plays.</summary>
public enum CUT_EVENT_APPEAR_TYPE_13
{
    NONE = 0,
    ENTER_STAGE = 1,
    VICTORY_STAGE = 2,
    WAVE_VICTORY = 3,
    CAMPAIGN_MAP_FIRST_ENTER = 4,
}

/// <summary>What lies behind a comic.</summary>
public enum CUT_EVENT_TYPE_BG
{
    NONE = 0,
    BLACK = 1,
}

/// <summary>Where a panel stands.</summary>
public enum CUT_POSITION_TYPE_13
{
    NONE = 0,
    TOP_LEFT = 1,
    LEFT = 2,
    TOP = 3,
    TOP_RIGHT = 4,
    RIGHT = 5,
    BG = 6,
}

/// <summary>The corner by which a panel's picture hangs.</summary>
public enum TOON_PIVOT_TYPE_13
{
    NONE = 0,
    TOP_LEFT = 1,
    TOP = 2,
    TOP_RIGHT = 3,
    BG = 4,
}

/// <summary>The look of a speech bubble.</summary>
public enum SPEECH_BUBBLE_TYPE_13
{
    NONE = 0,
    NORMAL = 1,
    SHOCK_1 = 2,
    SHOCK_2 = 3,
    SHOCK_3 = 4,
    SHOCK_4 = 5,
    SHOCK_5 = 6,
    SHOCK_6 = 7,
    HOLY_1 = 8,
    HOLY_2 = 9,
    HOLY_3 = 10,
    CHRONOS_1 = 11,
    CHRONOS_2 = 12,
    CHRONOS_3 = 13,
    CYBER_1 = 14,
    CYBER_2 = 15,
    CYBER_3 = 16,
}

/// <summary>Where a bubble sits on its panel.</summary>
public enum SPEECH_BUBBLE_POSITION_13
{
    AUTO = 0,
    L1 = 1,
    L2 = 2,
    L3 = 3,
    L4 = 4,
    L5 = 5,
    R1 = 6,
    R2 = 7,
    R3 = 8,
    R4 = 9,
    R5 = 10,
    M1 = 11,
    M2 = 12,
    LEFT_BOTTOM = 13,
    CENTER_BOTTOM = 14,
    RIGHT_BOTTOM = 15,
}

/// <summary>How a panel enters.</summary>
public enum CUT_EFF_IN_TYPE_13
{
    NONE = 0,
    WIGGLE = 1,
    SOFT = 2,
    ZOOM = 3,
}

/// <summary>How a panel leaves.</summary>
public enum CUT_EFF_OUT_TYPE_13
{
    NONE = 0,
    SOFT = 102,
    ZOOM = 103,
}
