namespace Kav.Data;

/// <summary>What a hero's levels cost.</summary>
public sealed class HeroLevelUpTable() : Table<int, HeroLevelUpTableData>("level")
{
    /// <summary>The minerals and the DNA for the step from a level to the next; all heroes pay alike.</summary>
    /// <exception cref="KeyNotFoundException">There is no such step, which must never make it a free one.</exception>
    public List<MockChangedResource> GetHeroLevelUpRequiredResources(int level, int groupId = 0)
    {
        var row = this[level] ?? throw MissingRow.Error("hero_level_up", $" level={level}");
        return [MockChangedResource.Minerals(row.mineral), new(USER_RESOURCE_TYPE_12.DNAs, row.asset_dna)];
    }

    /// <summary>What it costs in all to raise these heroes to one level. Those already there add nothing.</summary>
    public Dictionary<USER_RESOURCE_TYPE_12, long> GetHeroBulkConsumeLevelUpRequiredResources(
        IEnumerable<CUserHeroVO> heroes, int target_level) => heroes
        .SelectMany(hero => LevelCosts.Steps(hero.Level, target_level))
        .SelectMany(level => GetHeroLevelUpRequiredResources(level))
        .SumBy(cost => cost.type);
}

/// <summary>The cost of the step from this level to the next.</summary>
public sealed class HeroLevelUpTableData
{
    public int level;
    public int mineral;
    public int asset_dna;
}
