namespace Kav.Features.Lab.Rules;

/// <summary>What came of asking for a higher target level.</summary>
public enum EASYUP_STATUS
{
    NONE = 0,

    /// <summary>The target stands at its ceiling.</summary>
    LEVEL_LIMIT = 1,

    /// <summary>Not even one level can be paid.</summary>
    RESOURCE_LACK = 2,
}

/// <summary>The level that several actors are to reach. It stays between the lowest of theirs and the highest that can be paid.</summary>
public sealed class LevelTarget
{
    public LevelTarget(int floor, int cap, Func<int, bool> isPayable)
    {
        Level = Ceiling = Floor = floor;

        while (Ceiling < cap && isPayable(Ceiling + 1))
            Ceiling++;
    }

    public int Floor { get; }

    public int Ceiling { get; }

    public int Level { get; private set; }

    /// <summary>The entry after or before the present one in a list of step sizes, round the ends.</summary>
    public static int NextUnit(int[] units, int present, int direction) =>
        units.Length == 0 ? present : units[(Array.IndexOf(units, present) + direction + 2 * units.Length) % units.Length];

    /// <summary>Goes up by a step, or to the ceiling if that is nearer.</summary>
    public EASYUP_STATUS Raise(int step)
    {
        if (Level == Ceiling)
            return Level > Floor ? EASYUP_STATUS.LEVEL_LIMIT : EASYUP_STATUS.RESOURCE_LACK;

        Level += Math.Min(step, Ceiling - Level);
        return EASYUP_STATUS.NONE;
    }

    /// <summary>Goes down by a step, or to the floor if that is nearer. Answers false if it stood there already.</summary>
    public bool Lower(int step)
    {
        if (Level == Floor)
            return false;

        Level = Math.Max(Level - step, Floor);
        return true;
    }
}
