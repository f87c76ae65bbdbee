namespace Kav.Data;

// These tables have no slot in the registry: whoever wants one loads it with TableService.Load, by a file name of their own.

/// <summary>The stats of catalogue gear at each level.</summary>
public sealed class HeroGearStatTable12() : MultipleKeyTable<HeroGearStatTable12Data>("rarity", "category", "level");

/// <summary>The stats of one kind of gear at one level.</summary>
public sealed class HeroGearStatTable12Data
{
    public HERO_GEAR_RARITY_TYPE_12 rarity;
    public HERO_GEAR_CATEGORY_TYPE_12 category;
    public int level;
    public int hp;
    public int atk;
    public int def;
    public int acc;
    public int eva;
    public int m_resist;
    public int crit_dmg_boost;
    public int crit_dmg_resist;
    public int crit_dmg;
    public int crit_dmg_norm;
    public int crit_dmg_skill;
    public int crit_dmg_ulti;
    public int crit_rate;
    public int crit_rate_norm;
    public int crit_rate_skill;
    public int crit_rate_ulti;
    public int crit_resist;
    public int crit_resist_norm;
    public int crit_resist_skill;
    public int crit_resist_ulti;
    public int base_healing;
    public int received_healing;
    public int heal_boost;

    private Dictionary<string, int>? m_ValidStats;

    /// <summary>The basic stats that are above 0, by their labels.</summary>
    public Dictionary<string, int> ValidStats => m_ValidStats ??=
        new (string Label, int Value)[] { ("HP", hp), ("ATK", atk), ("DEF", def), ("ACC", acc), ("EVA", eva) }
            .Where(stat => stat.Value > 0).ToDictionary();

    public int Power => (int)(hp * 0.187f + atk * 3.676f + def * 5.8f + crit_rate * 71.063f + acc * 10.7f + eva * 20.34f);
}

/// <summary>The experience that the levels of catalogue gear take. Each kind lists its levels from the lowest up.</summary>
public sealed class HeroGearLevelupTable12() : MultipleKeyTable<HeroGearLevelupTable12Data>("rarity", "category", "level")
{
    /// <summary>All the experience up to a level; the largest number there is for a level that does not exist.</summary>
    public long GetExpByLevel(HERO_GEAR_RARITY_TYPE_12 rarity, HERO_GEAR_CATEGORY_TYPE_12 category, int level) =>
        TryGetValue(out var row, rarity, category, level) ? row.acc_exp : long.MaxValue;

    /// <summary>The highest level that the experience pays for; 0 if it pays for none.</summary>
    public int GetLevelByExp(HERO_GEAR_RARITY_TYPE_12 rarity, HERO_GEAR_CATEGORY_TYPE_12 category, long exp) =>
        Values.LastOrDefault(row => row.rarity == rarity && row.category == category && row.acc_exp <= exp)?.level ?? 0;

    protected override void OnAfterLoad()
    {
        foreach (var kind in Values.GroupBy(row => (row.rarity, row.category)))
            kind.Accumulate(row => row.exp, (row, sum) => row.acc_exp = sum);
    }
}

/// <summary>One level of one kind of gear.</summary>
public sealed class HeroGearLevelupTable12Data
{
    public HERO_GEAR_RARITY_TYPE_12 rarity;
    public HERO_GEAR_CATEGORY_TYPE_12 category;
    public int level;
    public int exp;

    /// <summary>The sum up to and including this level, worked out on loading.</summary>
    public long acc_exp;
}

/// <summary>What catalogue gear is worth.</summary>
public sealed class HeroGearWorthTable12() : MultipleKeyTable<HeroGearWorthTable12Data>("rarity", "category")
{
    /// <exception cref="KeyNotFoundException">There is no such kind of gear.</exception>
    public (int Minerals, int Exp) GetWorth(HERO_GEAR_RARITY_TYPE_12 rarity, HERO_GEAR_CATEGORY_TYPE_12 category, int level)
    {
        var row = Require(GetKeyValue(new() { rarity = rarity, category = category }));
        return (row.base_minerals + level * row.level_per_minerals, row.base_exp + level * row.level_per_exp);
    }
}

/// <summary>The worth of one kind of gear, and what each level adds to it.</summary>
public sealed class HeroGearWorthTable12Data
{
    public HERO_GEAR_RARITY_TYPE_12 rarity;
    public HERO_GEAR_CATEGORY_TYPE_12 category;
    public int base_minerals;
    public int level_per_minerals;
    public int base_exp;
    public int level_per_exp;
}
