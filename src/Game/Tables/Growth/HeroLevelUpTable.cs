namespace Kav.Data;

/// <summary>What a hero's levels cost.</summary>
public sealed class HeroLevelUpTable() : Table<int, HeroLevelUpTableData>("level");

/// <summary>The cost of the step from this level to the next.</summary>
public sealed class HeroLevelUpTableData
{
    public int level;
    public int mineral;
    public int asset_dna;
}
