namespace Kav.Features.Lab.Rules;

/// <summary>The price of a hero gear's next level: minerals, and an amount of one material.</summary>
public readonly record struct GearStep(long Minerals, int MaterialId, long MaterialCount)
{
    /// <summary>Null for a gear at its top level.</summary>
    public static GearStep? Of(CUserHeroGearVO gear)
    {
        if (gear.Level >= gear.MaxLevel)
            return null;

        var (minerals, count) = Tables.ItemLevelUpTable.GetRequiredResourcesQuantity(gear);
        return new(minerals, (int)Tables.ItemLevelUpTable.GetRequiredResourcesType(gear), count);
    }

    public long MaterialHeldBy(CUserInfo user) => user.GetUserResource(USER_RESOURCE_TYPE_12.MaterialItem, MaterialId);

    public bool IsPayableBy(CUserInfo user) => user.Minerals.CurrentValue >= Minerals && MaterialHeldBy(user) >= MaterialCount;
}
