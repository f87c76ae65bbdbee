namespace Kav.Data;

/// <summary>The experience that each captain level takes.</summary>
public sealed class PlayerLevelTable12() : Table<int, PlayerLevelTable12Data>("level")
{
    public int GetMaxLevel() => Keys.Max();
}

/// <summary>One captain level.</summary>
public sealed class PlayerLevelTable12Data
{
    public int level;
    public int rank;

    /// <summary>Experience from the level before to this one.</summary>
    public int exp;

    /// <summary>Experience in all at which this level is reached.</summary>
    public int acc_exp;
}

/// <summary>What reaching a captain level pays.</summary>
public sealed class PlayerLvUpTable() : Table<int, PlayerLvUpTableData>("level");

/// <summary>The rank and the fuel that come with one captain level.</summary>
public sealed class PlayerLvUpTableData
{
    public int level;
    public int rank;
    public int rewards;
}

/// <summary>The fuel cap by rank.</summary>
public sealed class PlayerRankFuelTable() : Table<int, PlayerRankFuelTableData>("rank");

/// <summary>The fuel cap of one rank.</summary>
public sealed class PlayerRankFuelTableData
{
    public int rank;
    public int fuel_capacity;
}
