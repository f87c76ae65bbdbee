/*
 * Holds the moves that raise heroes, personas and gear, join them together, and spend on boxes,
 * draws and goods. Most choose random targets from the client's model and then run one request out
 * of a list. Costs and conditions are mostly not checked beforehand, so the server may refuse, and
 * Send then makes sure that the save stayed untouched. Where a request has no callback, handling
 * the reply must bring the client up to date by itself.
 */
using Kav;

namespace Game.Tests.Server;

public sealed partial class SeededPlayer
{
    private void Grow()
    {
        var (hero, persona, amount) = (Any(User.UserHeroes), Any(User.UserPersonas), _dice.Range(1, 4));
        // The bulk requests take these lists, but their target level comes from the single hero or
        // persona above. A hero at level 4 with amount 2 gives target 6, which others in the list
        // may have passed already.
        long[] heroes = Some(User.UserHeroes.Select(one => one.HeroIdx), 5);
        long[] personas = Some(User.UserPersonas.Select(one => one.PersonaIdx), 5);

        // Only the picked action runs, through the call at the very end, so the others send
        // nothing and their arguments are not evaluated.
        Any<Action>(
        [
            () => Send(new CApplyLevelupHeroProtocolParameter { hero_idx = hero.HeroIdx, amount = amount }),
            () => Send(new CApplyBulkLevelupHeroProtocolParameter { hero_idx = heroes, target_level = hero.Level + amount }),
            () => Send(new CApplyLevelupPersonaProtocolParameter { persona_idx = persona.PersonaIdx, amount = amount }),
            () => Send(new CApplyBulkLevelupPersonaProtocolParameter { persona_idx = personas, target_level = persona.Level + amount }),
            () => Send(new CApplyLevelupPersonaSkillProtocolParameter { pskill_idx = Any(persona.PersonaSkills).PskillIdx, amount = 1 }),
            () => Send(new CApplyRankupPersonaGearProtocolParameter { pgear_idx = persona.PersonaGear!.PgearIdx, amount = 1 }),
            () => Send(new CApplyChangeHeroNameProtocolParameter { hero_idx = hero.HeroIdx, heroname = $"Number {CommandCount}" }),
        ])();
    }

    private void Link()
    {
        var (hero, persona) = (Any(User.UserHeroes).HeroIdx, Any(User.UserPersonas).PersonaIdx);
        // Zip stops at the shorter side, so four heroes and two personas give two pairs. Some
        // draws without repeats, so nobody is listed twice.
        var pairs = Some(User.UserHeroes, 5)
            .Zip(Some(User.UserPersonas, 5), (one, other) => new[] { (int)one.HeroIdx, (int)other.PersonaIdx });

        // The bulk request always ends with a [0, 0] pair, which names neither hero nor persona,
        // so an empty slot is tried too.
        Any<Action>(
        [
            () => Send(new CApplyMountPersonaProtocolParameter { hero_idx = hero, persona_idx = persona, is_mount = _dice.Chance(0.8) }),
            () => Send(new CApplyBulkMountPersonaProtocolParameter { changed_hero_list = [.. pairs, [0, 0]] }),
            () => Send(new CChangePersonaZodiacProtocolParameter { persona_idx = persona }),
            () => Send(new CRollbackPersonaZodiacProtocolParameter { persona_idx = persona }),
        ])();
    }

    private void TendGear()
    {
        // The pattern needs at least one piece of gear. Without any, the move ends and sends
        // nothing.
        if (Some(User.UserHeroGears.Select(gear => gear.HgearIdx), 3) is not [var first, ..] gears)
            return;

        // Decomposition reports its yield in two lists, and the callback has to add both before
        // Send compares.
        Any<Action>(
        [
            () => Send(new CApplyLevelupHeroGearProtocolParameter { hgear_idx = first }),
            () => Send(new CApplyLockHeroGearProtocolParameter { hgear_idx = first, is_lock = _dice.Chance(0.4) }),
            () =>
                Send(new CApplyMountHeroGearProtocolParameter { hero_idx = Any(User.UserHeroes).HeroIdx,
                    hgears_idx = gears, is_mount = _dice.Chance(0.8) }),
            () => Send(new CApplyDecompositionHeroGearProtocolParameter { hgears_idx = gears }, reply =>
                User.AddUserResources([.. reply.changed_resources, .. reply.changed_itemResources])),
        ])();
    }

    private void OpenBox()
    {
        var box = Any(Tables.LootboxDataTable.Keys);
        // The choice comes from this box's own list, so the reward id fits the box. The box itself
        // may be one the player does not hold.
        var choice = Any(Send(new CGetLootboxInfoProtocolParameter { item_id = box })!.rewards).reward_id;
        Send(new CGetLootboxRewardProtocolParameter { item_id = box, item_qty = _dice.Range(1, 3), reward_id = choice });
    }

    private void Draw()
    {
        var draw = _dice.Range(0, 5);
        // The offer is read before drawing, because the draw may change it. The same index picks
        // the offer here and the draw in the request.
        var offer = Send(new CGetFabricatorInfoProtocolParameter())!.resources[draw];
        // Negative because Refresh adds up what is announced: a price of 30 enters as -30 beside
        // the rewards.
        var price = new MockChangedResource(offer.type, -offer.qty);

        var drawn = Send(new CGetFabricatorRewardProtocolParameter { fabricator_idx = draw }, reply =>
            Refresh([price, .. reply.rewards.Select(reward => new MockChangedResource(reward.type, reward.qty))]));

        // Holds both ways: a collectable offer must go through, and any other must be refused.
        Require(drawn is not null == (offer.is_collectable == 1), "the offer did not hold");
    }

    /// <summary>
    /// The payment is booked as a negative amount and the purchase as a positive one, both from the
    /// reply and not from the product table.
    /// </summary>
    private void Shop() => Send(new CPurchaseProductProtocolParameter { pid = Any(Tables.ProductTable12.Keys) }, reply =>
    {
        User.AddUserResource(reply.payment_type, -reply.payment_qty);
        User.AddUserResource(reply.purchase_type, reply.purchase_qty);
        User.FuelsChargingRemainTime(reply.fuels_charge_remaintime);
    });
}
