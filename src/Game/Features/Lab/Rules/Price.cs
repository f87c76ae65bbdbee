namespace Kav.Features.Lab.Rules;

/// <summary>One line of a price, beside what the player has of it.</summary>
/// <param name="ItemId">Of a material; 0 for a currency.</param>
public readonly record struct Cost(USER_RESOURCE_TYPE_12 Type, int ItemId, long Required, long Owned)
{
    public long Missing => Required < 1 ? 0 : Math.Max(Required - Owned, 0);

    /// <summary>The required amount, in red if the player has less.</summary>
    public string Text => CMiscFunc.GenerateRequireResourcesFull(Owned, Required, CLabUtils.ShortColor);

    /// <summary>The required amount over the player's, both in short form, and in red if the player has less.</summary>
    public string TextWithStock => CMiscFunc.GenerateRequireResources(Owned, Required, CLabUtils.ShortColor);

    public string MissingText => TextOf(Missing);

    /// <summary>An amount of it in words, such as "34 Etch Disks".</summary>
    public string TextOf(long amount)
    {
        var name = Tables.ItemData2Table[ItemId] is not { } item ? ResourceBundle.GetRewardName(Type, amount)
            : amount == 1 ? item.name
            : Words.Or($"ITEM_MANY_{ItemId}", item.name);

        return $"{CMiscFunc.ChangeNumberToString(amount)} {name}";
    }

    public static Cost Of(USER_RESOURCE_TYPE_12 type, long required, int itemId = 0) =>
        new(type, itemId, required, Math.Max(CUserInfo.Instance.GetUserResource(type, itemId), 0));

    public static Cost Minerals(long required) => Of(USER_RESOURCE_TYPE_12.Minerals, required);

    public static Cost Material(int itemId, long required) => Of(USER_RESOURCE_TYPE_12.MaterialItem, required, itemId);
}

/// <summary>All that one step of growth costs, as it stood against the player's stores when it was asked for.</summary>
public sealed class Price(params Cost[] costs)
{
    /// <summary>Lines of nothing keep their places, and never block.</summary>
    public IReadOnlyList<Cost> Costs => costs;

    public bool IsAffordable => Array.TrueForAll(costs, cost => cost.Missing == 0);

    /// <summary>What is lacking and how much of it, in words. Of a long list it names the first two.</summary>
    public string Shortfall
    {
        get
        {
            string[] missing = [.. costs.Where(cost => cost.Missing > 0).Select(cost => cost.MissingText)];

            return missing is [var first, var second, _, _, ..]
                ? Words.Of("LAB_SHORT_OF_MORE", first, second, missing.Length - 2)
                : Words.Of("LAB_SHORT_OF", string.Join(", ", missing));
        }
    }

    /// <summary>A line of nothing where the price has no such line.</summary>
    public Cost this[int line] => costs.ElementAtOrDefault(line);

    /// <summary>Fires on subscribing, and whenever something changes that growth is paid with.</summary>
    public static Observable<Unit> ObserveStores()
    {
        var user = CUserInfo.Instance;

        return Observable.Merge(user.Minerals, user.DNAs.Skip(1), user.SkillBooks.Skip(1)).AsUnitObservable()
            .Merge(user.ObserveUpdateUserMaterialItem.AsUnitObservable());
    }
}
