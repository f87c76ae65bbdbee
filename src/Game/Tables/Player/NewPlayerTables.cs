namespace Kav.Data;

/// <summary>The heroes of a new player.</summary>
public sealed class InitHeroTable12() : Table<int, InitHeroTable12Data>("uid");

/// <summary>One starting hero.</summary>
public sealed class InitHeroTable12Data
{
    public int uid;
    public int hero_id;
    public int level;
}

/// <summary>The personas of a new player.</summary>
public sealed class InitPersonaTable12() : Table<int, InitPersonaTable12Data>("uid");

/// <summary>One starting persona and the hero it rides with.</summary>
public sealed class InitPersonaTable12Data
{
    public int uid;
    public int persona_id;
    public int hero_id;
    public int level;
}

/// <summary>The gear of a new player.</summary>
public sealed class InitHeroGearTable12() : Table<int, InitHeroGearTable12Data>("uid");

/// <summary>One piece of starting gear.</summary>
public sealed class InitHeroGearTable12Data
{
    public int uid;
    public int hgear_id;
    public int level;
}

/// <summary>The scanners of a new player.</summary>
public sealed class InitScannerTable() : Table<int, InitScannerTableData>("scan_id");

/// <summary>The state in which one scanner starts.</summary>
public sealed class InitScannerTableData
{
    public int scan_id;
    public int is_enabled;
}
