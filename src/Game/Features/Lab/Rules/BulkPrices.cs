namespace Kav.Features.Lab.Rules;

/// <summary>What it costs to raise several heroes or personas to one level. The price has no lines if nobody is below that level.</summary>
public static class BulkPrices
{
    /// <summary>Minerals, then DNA.</summary>
    public static Price Of(IEnumerable<CUserHeroVO> heroes, int level) =>
        new([.. Currencies(Tables.HeroLevelUpTable.GetHeroBulkConsumeLevelUpRequiredResources(heroes, level))]);

    /// <summary>Minerals, then the Echoes of each persona that passes a rank.</summary>
    public static Price Of(IReadOnlyList<CUserPersonaVO> personas, int level)
    {
        var currencies = Tables.PersonaLevelUpTable.GetPersonaBulkConsumeLevelUpRequiredResources(personas, level);
        var echoes = Tables.PersonaLevelUpTable.GetPersonaBulkConsumeLevelUpRequiredSoulResources(personas, level) ?? [];

        return new([.. Currencies(currencies), .. echoes.Select(echo => Cost.Material(echo.Key, echo.Value))]);
    }

    /// <summary>The price raises somebody, and the player can pay it.</summary>
    public static bool CanBeBought(Price price) => price is { Costs.Count: > 0, IsAffordable: true };

    private static IEnumerable<Cost> Currencies(Dictionary<USER_RESOURCE_TYPE_12, long> amounts) =>
        amounts.Select(amount => Cost.Of(amount.Key, amount.Value));
}
