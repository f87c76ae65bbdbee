namespace Kav.Data;

/// <summary>Hero gear, persona gear or material.</summary>
public enum ITEM_PROPERTY_TYPE
{
    NONE = 0,
    GEARS = 1,
    PERSONA = 2,
    ETC = 3,
}

/// <summary>The slot in which an item is worn.</summary>
public enum ITEM_MOUNT_CATEGORY_TYPE
{
    NONE = 0,
    WEAPON = 1,
    ARMOR = 2,
    ACCESSORY = 3,
    RELIC = 4,
    ARTEFACT = 5,
    ITEMLOOTBOX = 6,
}

/// <summary>Whether an option is its gear's first.</summary>
public enum ITEM_OPTION
{
    NONE = 0,
    MAIN = 1,
    ADDITIONAL = 2,
}

/// <summary>What opens an option.</summary>
public enum ITEM_OPEN_CONDITION
{
    NONE = 0,
    ITEM_GRADE = 1,
}

/// <summary>Whether a value is an amount or a rate.</summary>
public enum FUNCTION_FACTOR_PARAMETER_TYPE
{
    NONE = 0,
    INT = 1,
    MUL = 2,
}

/// <summary>Whether a gear joins or leaves the heap to be broken down.</summary>
public enum DECOMPOSITION_TYPE
{
    NONE = 0,
    ADD = 1,
    REMOVE = 2,
}
