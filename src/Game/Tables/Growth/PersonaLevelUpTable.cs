namespace Kav.Data;

/// <summary>What a persona's levels cost.</summary>
public sealed class PersonaLevelUpTable() : Table<int, PersonaLevelUpTableData>("level")
{
    /// <summary>The minerals for the step from a level to the next, and for a rank-up the persona's material too.</summary>
    /// <exception cref="KeyNotFoundException">There is no such step, which must never make it a free one.</exception>
    public List<MockChangedResource> GetPersonaLevelUpRequiredResources(int level, int persona_id)
    {
        var row = this[level] ?? throw MissingRow.Error("persona_level_up", $" level={level}");

        if (row.rank_up_link <= 0)
            return [MockChangedResource.Minerals(row.mineral)];

        if (!Tables.PersonaRankUpTable.TryGetValue(out var rank, persona_id, row.rank_up_link))
            throw MissingRow.Error("persona_rank_up", $"persona{persona_id} level={level}");

        return [MockChangedResource.Minerals(row.mineral), MockChangedResource.Material(rank.price_id, rank.price_value)];
    }

    /// <summary>What it costs in all to raise these personas to one level, without the materials.</summary>
    public Dictionary<USER_RESOURCE_TYPE_12, long> GetPersonaBulkConsumeLevelUpRequiredResources(
        IEnumerable<CUserPersonaVO> personas, int target_level) =>
        Costs(personas, target_level).Where(cost => !IsMaterial(cost)).SumBy(cost => cost.type);

    /// <summary>The materials for the same raise by item id, or null if it needs none.</summary>
    public Dictionary<int, long>? GetPersonaBulkConsumeLevelUpRequiredSoulResources(
        IEnumerable<CUserPersonaVO> personas, int target_level) =>
        Costs(personas, target_level).Where(IsMaterial).SumBy(cost => cost.uid) is { Count: > 0 } materials ? materials : null;

    private static bool IsMaterial(MockChangedResource cost) => cost.type == USER_RESOURCE_TYPE_12.MaterialItem;

    private IEnumerable<MockChangedResource> Costs(IEnumerable<CUserPersonaVO> personas, int targetLevel) =>
        personas.SelectMany(persona => LevelCosts.Steps(persona.Level, targetLevel)
            .SelectMany(level => GetPersonaLevelUpRequiredResources(level, persona.PersonaId)));
}

/// <summary>The cost of the step from this level to the next.</summary>
public sealed class PersonaLevelUpTableData
{
    public int level;
    public int mineral;

    /// <summary>The rank that this step reaches, or 0 for a plain step.</summary>
    public int rank_up_link;
}
