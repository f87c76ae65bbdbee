namespace Kav.Data;

/// <summary>The catalogue of hero gear by rarity.</summary>
public sealed class HeroGearTable12() : Table<int, HeroGearTable12Data>("hgear_id");

/// <summary>One gear of the catalogue.</summary>
public sealed class HeroGearTable12Data
{
    public int hgear_id;
    public HERO_GEAR_RARITY_TYPE_12 rarity;
    public HERO_GEAR_CATEGORY_TYPE_12 category;
    public ELEMENT_TYPE_12 element;
    public string name = "";
    public string desc = "";
}

/// <summary>How rare a gear of the catalogue is.</summary>
public enum HERO_GEAR_RARITY_TYPE_12
{
    NONE = 0,
    COMMON = 1,
    RARE = 2,
    UNIQUE = 3,
    EPIC = 4,
    LEGENDARY = 5,
}

/// <summary>The slot of a gear of the catalogue.</summary>
public enum HERO_GEAR_CATEGORY_TYPE_12
{
    NONE = 0,
    WEAPON = 1,
    ARMOR = 2,
    ACCESSORY = 3,
    RELIC = 4,
    ARTEFACT = 5,
}
