namespace Kav.Data;

/// <summary>Everything that can be owned, paid or won.</summary>
public enum USER_RESOURCE_TYPE_12
{
    None = -1,
    Credit = 0,
    Minerals = 1,
    Fuels = 2,
    SkillBooks = 3,
    EquipBoxes = 4,
    SpecialPieces = 6,
    DNAs = 9,
    GE = 10,
    Jackpot = 22,
    Stars = 31,
    Trophies = 32,
    SliceFileDisk = 33,
    HeroGear = 101,
    PersonaGear = 102,
    MaterialItem = 199,
    PersonaPieces = 201,
    InfinityGadgets = 301,
    Hero = 401,
    LootBox = 501,
}

/// <summary>The resources that the campaign pays, under the same numbers.</summary>
public enum CAMPAIGN_REWARD_TYPE_13
{
    Minerals = USER_RESOURCE_TYPE_12.Minerals,
    Fuels = USER_RESOURCE_TYPE_12.Fuels,
    SkillBooks = USER_RESOURCE_TYPE_12.SkillBooks,
    EquipBoxes = USER_RESOURCE_TYPE_12.EquipBoxes,
    SpecialPieces = USER_RESOURCE_TYPE_12.SpecialPieces,
    DNAs = USER_RESOURCE_TYPE_12.DNAs,
    GE = USER_RESOURCE_TYPE_12.GE,
}

/// <summary>Fire beats Wind beats Water beats Fire; Light and Darkness hurt each other.</summary>
public enum ELEMENT_TYPE_12
{
    ALL = -1,
    NONE = 0,
    FIRE = 1,
    WATER = 2,
    WIND = 3,
    LIGHT = 4,
    DARKNESS = 5,
    FREE = 6,
}

/// <summary>How fine an item is.</summary>
public enum ITEM_GRADE_TYPE
{
    NONE = 0,
    COMMON = 1,
    UNCOMMON = 2,
    RARE = 3,
    EPIC = 4,
    LEGENDARY = 5,
    ICONIC = 6,
}
