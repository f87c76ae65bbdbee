namespace Kav.Data;

/// <summary>What a new sign costs.</summary>
public sealed class ZodiacSettingTable : KeyValueTable<ZodiacSettingTableData>;

/// <summary>The price of a new sign.</summary>
public sealed class ZodiacSettingTableData
{
    public int zodiac_cost_type;
    public int zodiac_cost_qty;
}

/// <summary>How well a hero's sign goes with a persona's.</summary>
public sealed class ZodiacRelationTable() : Table<int, ZodiacRelationTableData>("hero");

/// <summary>The synergy levels of one hero's sign.</summary>
public sealed class ZodiacRelationTableData
{
    public int hero;
    public int type_1;
    public int type_2;
    public int type_3;
    public int type_4;
    public int type_5;
    public int type_6;
    public int type_7;
    public int type_8;
    public int type_9;
    public int type_10;
    public int type_11;
    public int type_12;

    /// <summary>The synergy level by the persona's sign.</summary>
    public int[] match_data => field ??=
        [0, type_1, type_2, type_3, type_4, type_5, type_6, type_7, type_8, type_9, type_10, type_11, type_12];
}

/// <summary>How well a hero's role goes with a persona's.</summary>
public sealed class ClassRelationTable() : Table<int, ClassRelationTableData>("role");

/// <summary>The synergy levels of one hero's role.</summary>
public sealed class ClassRelationTableData
{
    public int role;
    public int persona_role_1;
    public int persona_role_2;
    public int persona_role_3;
    public int persona_role_4;
    public int persona_role_5;
    public int persona_role_6;
    public int persona_role_7;

    /// <summary>The synergy level by the persona's role.</summary>
    public int[] match_data => field ??=
        [0, persona_role_1, persona_role_2, persona_role_3, persona_role_4, persona_role_5, persona_role_6, persona_role_7];
}

/// <summary>The bonuses of matching signs.</summary>
public sealed class ZodiacLevelTable() : Table<int, SynergyLevelTableData>("level");

/// <summary>The bonuses of matching roles.</summary>
public sealed class ClassLevelTable() : Table<int, SynergyLevelTableData>("level");

/// <summary>The six stat rates of one synergy level; 10000 changes nothing.</summary>
public sealed class SynergyLevelTableData
{
    public int level;
    public int atk;
    public int def;
    public int hp;
    public int rec;
    public int acc;
    public int eva;

    public int[] buff_data => field ??= [atk, def, hp, rec, acc, eva];
}

/// <summary>The twelve signs.</summary>
public enum ZODIAC_TYPE
{
    INVALID = 0,
    ARIES = 1,
    TAURUS = 2,
    GEMINI = 3,
    CANCER = 4,
    LEO = 5,
    VIRGO = 6,
    LIBRA = 7,
    SCORPIO = 8,
    SAGITTARIUS = 9,
    CAPRICORN = 10,
    AQUARIUS = 11,
    PISCES = 12,
}
