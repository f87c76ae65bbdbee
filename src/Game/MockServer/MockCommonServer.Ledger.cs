/*
 * Books what the player gains and spends. Pay and Grant take lists of resources and return one
 * packet per change for the client. GrantOne sorts rewards by kind: gear, heroes and personas
 * become records, loot boxes and duplicates are turned into other rewards and granted again, and
 * the rest goes to ChangeUserResource. That method also serves Pay, with negative amounts, and
 * writes through the reference that Balance returns.
 */
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.MockServer;

// Every price is paid through Pay and every reward given through Grant.
public sealed partial class MockCommonServer
{
    /// <summary>Takes a price, summed by resource. A shortage refuses the request, which also undoes the lines before it.</summary>
    public CChangedResourcePacket[] Pay(params IEnumerable<MockChangedResource> price) =>
    [
        .. MockChangedResource.Sum(price)
            .Where(line => line.qty > 0 || line.type == Minerals)
            .Select(line => ChangeUserResource(line.type, -line.qty, line.uid)),
    ];

    /// <summary>Gives rewards of any kind, and tells what changed.</summary>
    public CChangedResourcePacket[] Grant(params IEnumerable<MockChangedResource> rewards) =>
        [.. rewards.Where(reward => reward.qty > 0).SelectMany(GrantOne)];

    public bool CheckEnoughUserResource(MockChangedResource price) => CountUserResource(price.type, price.uid) >= price.qty;

    /// <summary>
    /// Materials are read without Balance, so asking for one that the player never had gives 0 and
    /// creates no record.
    /// </summary>
    public long CountUserResource(USER_RESOURCE_TYPE_12 type, int uid = -1) => type switch
    {
        HeroGear => HeroGears.Count(gear => gear.hgear_id == uid),
        MaterialItem or PersonaPieces => Records.userMaterialItemRepository.GetValueOrDefault(uid)?.quantity ?? 0,
        _ => Balance(type, uid),
    };

    private CChangedResourcePacket[] GrantOne(MockChangedResource reward)
    {
        switch (reward.type)
        {
            // Gear is not stacked: a quantity of 3 adds three separate records.
            case HeroGear:
                for (var count = 0; count < reward.qty; count++)
                    AddUserHeroGear(reward.uid);

                break;

            case Hero:
                if (SelectUserHeroByHeroId(reward.uid) is null)
                    InsertUserHero(reward.uid);

                break;

            // This type names either a persona or the item that its pieces are.
            case PersonaPieces when Tables.PersonaBasicTable.ContainsKey(reward.uid):
                // A persona already owned is exchanged for its duplicate item. If that is worth 20
                // and the reward's quantity is 2, 40 of the item are granted.
                if (SelectUserPersonaByPersonaId(reward.uid) is not null)
                    return Grant(DuplicateOf(reward.uid).Times(reward.qty));

                AddUserPersona(reward.uid);
                break;

            // Reached when the uid names no persona. It is then an item, and is granted as a plain
            // material.
            case PersonaPieces:
                return Grant(reward with { type = MaterialItem });

            case LootBox:
                // The contents go through Grant again, so a box may hold any kind of reward, even
                // another box.
                return Grant(DrawLootboxes(Tables.LootboxDataTable.Require(reward.uid), reward.qty));

            default:
                return [ChangeUserResource(reward.type, reward.qty, reward.uid)];
        }

        // Records have no running balance, so the quantity given stands in both places.
        return [Change(reward.type, reward.uid, reward.qty, reward.qty)];
    }

    private CChangedResourcePacket ChangeUserResource(USER_RESOURCE_TYPE_12 type, long quantity, int uid)
    {
        // A reference, not a copy, so that the addition below reaches the stored balance.
        ref var balance = ref Balance(type, uid);

        // Checked before writing, so a refused change leaves this balance as it was. Spending 50
        // of 30 is refused, while spending all 30 is allowed. A uid of -1, meaning none, is
        // reported as 0.
        if (balance + quantity < 0)
            throw new NotEnoughResourceException(type, Math.Max(uid, 0), balance, quantity);

        balance += quantity;
        return Change(type, uid, quantity, balance);
    }

    private ref long Balance(USER_RESOURCE_TYPE_12 type, int uid)
    {
        if (type is not (MaterialItem or PersonaPieces))
            return ref User.BalanceOf(type);

        // Makes sure a record exists to refer to, and leaves an existing one untouched. Require
        // runs on each call, so a uid missing from the item table fails here.
        Records.userMaterialItemRepository.TryAdd(uid, new() { item_id = Tables.ItemData2Table.Require(uid).id, useridx = User.useridx });
        return ref Records.userMaterialItemRepository[uid].quantity;
    }

    private static MockChangedResource DuplicateOf(int personaId)
    {
        var row = Tables.PersonaDuplicationTable.Require(personaId);
        return MockChangedResource.Material(row.change_item_id, row.change_item_qty);
    }

    private static CChangedResourcePacket Change(USER_RESOURCE_TYPE_12 type, int uid, long change, long current) =>
        new() { resource_type = (int)type, resource_uid = uid, resource_quantity = change, current_quantity = current };
}
