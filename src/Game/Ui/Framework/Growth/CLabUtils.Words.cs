namespace Kav.Ui.Framework;

// Names of resources, sorts, signs, weapons and roles, and the colours of grades.
public static partial class CLabUtils
{
    /// <summary>The colour of a cost that the player cannot pay.</summary>
    public const string ShortColor = "bad";

    private const string NotFound = "Not found key: {key}";
    private const string UnknownName = "Unknown Resrouce Name";

    public static string GetClientString(string bundleKey)
    {
        if (Words.Find(bundleKey) is { } text)
            return text;

        CLogger.LogError($"Not found key: {bundleKey}");
        return NotFound;
    }

    public static string GetSortClientString(SortType type) => NameOf(type switch
    {
        SortType.LEVEL => "COMMON_LEVEL_TEXT",
        SortType.COMBAT_POWER => "COMMON_COMBATPOWER_2LINE_TEXT",
        SortType.NAME => "COMMON_NAME_TEXT",
        SortType.MostRecent => "COMMON_MOSTRECENT_2LINE_TEXT",
        SortType.GRADE => "COMMON_GRADE_TEXT",
        _ => null,
    });

    public static string GetZodiacClientString(ZODIAC_TYPE zodiac) =>
        NameOf(zodiac is >= ZODIAC_TYPE.ARIES and <= ZODIAC_TYPE.PISCES ? $"COMMON_ZODIAC_NAME_{zodiac}" : null);

    /// <summary>What kind of thing an item is: the slot in which it is worn, a box, or supplies.</summary>
    public static string GetItemKindString(ITEM_MOUNT_CATEGORY_TYPE category) => Words.Or($"LAB_SLOT_{category}", $"{category}");

    /// <summary>The English word for a weapon, which is also the name of its icon.</summary>
    public static string? GetWeaponString(HERO_WEAPON_TYPE_12 weapon) => weapon switch
    {
        HERO_WEAPON_TYPE_12.SWORD => "Sword",
        HERO_WEAPON_TYPE_12.BLUNT => "Blunt",
        HERO_WEAPON_TYPE_12.AXE => "Axe",
        HERO_WEAPON_TYPE_12.HANDS => "Hands",
        HERO_WEAPON_TYPE_12.ORB => "Orb",
        HERO_WEAPON_TYPE_12.STAFF => "Staff",
        HERO_WEAPON_TYPE_12.SPEAR => "Spear",
        HERO_WEAPON_TYPE_12.PISTOL => "Pistol",
        HERO_WEAPON_TYPE_12.BOW => "Bow",
        _ => null,
    };

    /// <summary>The English word for a role, which is also the name of its icon.</summary>
    public static string? GetRoleString(PERSONA_ROLE_TYPE_12 role) => role switch
    {
        PERSONA_ROLE_TYPE_12.NONE or PERSONA_ROLE_TYPE_12.TANK => "Tank",
        PERSONA_ROLE_TYPE_12.DEALER => "Dealer",
        PERSONA_ROLE_TYPE_12.RANGER => "Ranger",
        PERSONA_ROLE_TYPE_12.HEALER => "Healer",
        PERSONA_ROLE_TYPE_12.BUFF => "Support",
        _ => null,
    };

    public static string? GetGradeColor(ITEM_GRADE_TYPE grade) => grade switch
    {
        ITEM_GRADE_TYPE.COMMON => "#9C9BBB",
        ITEM_GRADE_TYPE.UNCOMMON => "#00E013",
        ITEM_GRADE_TYPE.RARE => "#0096FF",
        ITEM_GRADE_TYPE.EPIC => "#B049FF",
        ITEM_GRADE_TYPE.LEGENDARY => "#FE932A",
        ITEM_GRADE_TYPE.ICONIC => "#FF4355",
        _ => null,
    };

    public static string GetGradeColorText(ITEM_GRADE_TYPE grade) => $"<color={GetGradeColor(grade)}>{grade}</color>";

    private static string NameOf(string? key) => key is null ? UnknownName : Words.Or(key, NotFound);
}

/// <summary>The name and description of a resource, as the player reads them.</summary>
public sealed record UserResourceData(USER_RESOURCE_TYPE_12 type, string name, string description);

/// <summary>What a list of heroes, personas or gear is sorted by.</summary>
public enum SortType
{
    LEVEL = 0,
    COMBAT_POWER = 1,
    NAME = 2,
    MostRecent = 3,
    GRADE = 4,
}

/// <summary>The direction of a sorted list.</summary>
public enum OrderType
{
    DESC = 0,
    ASC = 1,
}
