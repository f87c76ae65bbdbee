namespace Kav.Data;

/// <summary>What a persona's levels cost.</summary>
public sealed class PersonaLevelUpTable() : Table<int, PersonaLevelUpTableData>("level");

/// <summary>The cost of the step from this level to the next.</summary>
public sealed class PersonaLevelUpTableData
{
    public int level;
    public int mineral;

    /// <summary>The rank that this step reaches, or 0 for a plain step.</summary>
    public int rank_up_link;
}
