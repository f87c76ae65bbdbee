namespace Kav.Data;

// These tables have no slot in the registry. A column named acc_ is the sum up to and including its row, worked out on loading.

/// <summary>What a persona's levels cost in minerals and souls.</summary>
public sealed class PersonaLevelupTable12() : Table<int, PersonaLevelupTable12Data>("level")
{
    /// <exception cref="KeyNotFoundException">One of the two levels does not exist.</exception>
    public (long Minerals, long PersonaSouls) GetRequiredResources(int current, int target)
    {
        var (from, to) = (Require(current), Require(target));
        return (to.acc_minerals - from.acc_minerals, to.acc_personasouls - from.acc_personasouls);
    }

    protected override void OnAfterLoad()
    {
        Values.Accumulate(row => row.minerals, (row, sum) => row.acc_minerals = sum);
        Values.Accumulate(row => row.personasouls, (row, sum) => row.acc_personasouls = sum);
    }
}

/// <summary>The cost of one level of a persona.</summary>
public sealed class PersonaLevelupTable12Data
{
    public int level;
    public int rank;
    public int minerals;
    public int personasouls;
    public long acc_minerals;
    public long acc_personasouls;
}

/// <summary>What the levels of a persona's skill cost.</summary>
public sealed class PersonaSkillLevelupTable12() : Table<int, PersonaSkillLevelupTable12Data>("level")
{
    protected override void OnAfterLoad()
    {
        Values.Accumulate(row => row.minerals, (row, sum) => row.acc_minerals = sum);
        Values.Accumulate(row => row.skillbooks, (row, sum) => row.acc_skillbooks = sum);
    }
}

/// <summary>The cost of one level of a skill.</summary>
public sealed class PersonaSkillLevelupTable12Data
{
    public int level;
    public int minerals;
    public int skillbooks;
    public long acc_minerals;
    public long acc_skillbooks;
}

/// <summary>The catalogue of persona gear.</summary>
public sealed class PersonaGearTable12() : Table<int, PersonaGearTable12Data>("pgear_id");

/// <summary>The words for one persona gear.</summary>
public sealed class PersonaGearTable12Data
{
    public int pgear_id;
    public string name = "";
    public string desc = "";
}

/// <summary>The stats of persona gear.</summary>
public sealed class PersonaGearStatTable12() : Table<int, PersonaGearStatTable12Data>("pgear_id");

/// <summary>The stats of one persona gear.</summary>
public sealed class PersonaGearStatTable12Data
{
    public int pgear_id;
    public int hp;
    public int str;
    public int def;
    public int acc;
    public int eva;
}

/// <summary>What the levels of persona gear cost.</summary>
public sealed class PersonaGearLevelupTable12() : Table<int, PersonaGearLevelupTable12Data>("level")
{
    protected override void OnAfterLoad() => Values.Accumulate(row => row.minerals, (row, sum) => row.acc_minerals = sum);
}

/// <summary>The cost of one level of persona gear.</summary>
public sealed class PersonaGearLevelupTable12Data
{
    public int level;
    public int minerals;
    public long acc_minerals;
}
