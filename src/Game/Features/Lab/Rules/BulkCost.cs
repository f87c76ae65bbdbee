namespace Kav.Features.Lab.Rules;

/// <summary>The price of raising several heroes or personas to one level: one line for each currency and material.</summary>
public sealed class BulkCost(IReadOnlyList<MockChangedResource> lines)
{
    public static readonly BulkCost Nothing = new([]);

    public IEnumerable<MockChangedResource> Materials => lines.Where(line => line.type == USER_RESOURCE_TYPE_12.MaterialItem);

    public static BulkCost Of(IEnumerable<CUserHeroVO> heroes, int level) =>
        new([.. Currencies(Tables.HeroLevelUpTable.GetHeroBulkConsumeLevelUpRequiredResources(heroes, level))]);

    public static BulkCost Of(IReadOnlyList<CUserPersonaVO> personas, int level)
    {
        var currencies = Tables.PersonaLevelUpTable.GetPersonaBulkConsumeLevelUpRequiredResources(personas, level);
        var souls = Tables.PersonaLevelUpTable.GetPersonaBulkConsumeLevelUpRequiredSoulResources(personas, level) ?? [];

        return new([.. Currencies(currencies), .. souls.Select(soul => MockChangedResource.Material(soul.Key, soul.Value))]);
    }

    public long AmountOf(USER_RESOURCE_TYPE_12 currency) => lines.Where(line => line.type == currency).Sum(line => line.qty);

    /// <summary>The lines of which the player has too little, each with the amount that is missing.</summary>
    public IEnumerable<MockChangedResource> Shortfall(CUserInfo user) =>
        lines.Select(line => line with { qty = line.qty - user.GetUserResource(line.type, line.uid) }).Where(line => line.qty > 0);

    /// <summary>A price without lines raises nobody, and does not count as payable.</summary>
    public bool IsPayableBy(CUserInfo user) => lines.Count > 0 && !Shortfall(user).Any();

    private static IEnumerable<MockChangedResource> Currencies(Dictionary<USER_RESOURCE_TYPE_12, long> amounts) =>
        amounts.Select(amount => new MockChangedResource(amount.Key, amount.Value));
}
