/*
 * Fills the offline player's hold and opens the cargo, the upgrade wizards and the box popups on
 * it. SampleHold changes the server's records through Cheat, which saves them and refreshes the
 * client, so the stock is there before a screen opens and stays for later samples. StockedSample
 * does this ahead of its own show step; the cargo samples set up the hold themselves.
 */
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.LootBoxes;
using Kav.Features.Lab.Rules;
using Kav.Features.Lab.Wizard;
using Kav.Features.Lobby;

namespace Kav.DevTools.Samples;

/// <summary>Gives the offline player a hold worth looking at.</summary>
public static class SampleHold
{
    /// <summary>Gear of every kind at mixed levels, some of it worn and some locked, and a few of every material and box.</summary>
    public static void Stock(int gears) => OfflineSession.Cheat(server =>
    {
        var items = Tables.ItemData2Table.Values.ToLookup(item => (ITEM_PROPERTY_TYPE)item.item_type);
        // One array for each group_id, holding its items in table order, so a kind can be picked
        // first and a level within it second.
        var kinds = items[ITEM_PROPERTY_TYPE.GEARS].GroupBy(item => item.group_id, (_, levels) => levels.ToArray()).ToArray();

        // Counts from the gear already owned, so a second call only fills up to the number asked
        // for and never removes any.
        for (var count = server.HeroGears.Count(); count < gears; count++)
        {
            var levels = kinds[count % kinds.Length];
            // Four in five pieces take the first entry of their kind. Each fifth moves further
            // along: count 10 gives entry 2 and count 15 entry 3, wrapping round when the kind has
            // fewer.
            var item = levels[count % 5 == 0 ? count / 5 % levels.Length : 0];

            server.AddUserHeroGear(item.id, item.level);
        }

        foreach (var gear in server.HeroGears.Where(gear => gear.hgear_idx % 7 == 0))
            gear.locked = true;

        // Keeps one piece for each category, since a hero wears one of each; reversed, the list
        // yields the last piece of a category rather than the first.
        long[] worn = [.. server.HeroGears.Reverse().DistinctBy(gear => gear.category).Select(gear => gear.hgear_idx)];

        server.ApplyMountUserHeroGear(server.Heroes.First().hero_idx, worn, isMount: true);
        // Unlike the gear, these grants are made on each call, whatever the player has.
        server.Grant(items[ITEM_PROPERTY_TYPE.ETC].Select(item => MockChangedResource.Material(item.id, 30)));
        server.Grant(MockChangedResource.Minerals(80_000), new(USER_RESOURCE_TYPE_12.DNAs, 3_000));
    });

    /// <summary>Every hero and persona that there is.</summary>
    public static void Crew() => OfflineSession.Cheat(server =>
    {
        server.Grant(Tables.HeroBasicTable.Keys.Select(id => new MockChangedResource(USER_RESOURCE_TYPE_12.Hero, 1, id)));
        // Personas are granted as one piece for each id, not as finished records.
        server.Grant(Tables.PersonaBasicTable.Keys.Select(id => new MockChangedResource(USER_RESOURCE_TYPE_12.PersonaPieces, 1, id)));
    });

    /// <summary>
    /// The first box of that kind in the table; it throws if there is none.
    /// </summary>
    public static int BoxOf(LOOTBOX_TYPE kind) => Tables.LootboxDataTable.Values.First(box => box.lootbox_type == (int)kind).id;
}

/// <summary>The cargo over the lobby, as its card opens it.</summary>
internal sealed class CargoSample : IScreenSample
{
    public string Key => Panel_Cargo.Key;

    public async Task Open()
    {
        OfflineSession.SendAtOnce(new CAttendanceProtocolParameter());
        SampleHold.Stock(gears: 72);
        // The lobby has to be entered before its panel can be fetched and hidden to make room for
        // the cargo.
        await LobbySample.Enter();
        UiManager.Instance.GetPanel<Panel_LobbyNew>()!.OnHide();
        Panel_Cargo.Open();
    }
}

internal sealed class EmptyCargoSample() : ScreenSample("panel_cargo_empty", () =>
{
    /// <summary>
    /// Clears gear only; materials and boxes stay. The change is saved with the other records.
    /// </summary>
    OfflineSession.Cheat(server => server.Records.userHeroGearRepository.Clear());
    Panel_Cargo.Open();
});

/// <summary>A popup for a player with a stocked hold and a full crew.</summary>
internal abstract class StockedSample(string key, Func<Task> show) : PopupSample(key, () =>
{
    /// <summary>
    /// Runs on opening and before show, so whatever show reads from the client is already stocked.
    /// </summary>
    SampleHold.Stock(gears: 24);
    SampleHold.Crew();
    return show();
});

internal sealed class HeroWizardSample() : StockedSample(Piece_EasyUp_Hero.Key, Piece_EasyUp_Hero.Open);

internal sealed class PersonaWizardSample() : StockedSample(Piece_EasyUp_Persona.Key, Piece_EasyUp_Persona.Open);

internal sealed class PlainWizardSample() : StockedSample(Piece_EasyUp.Key, () => Piece_EasyUp.Open(new()));

internal sealed class RandomBoxSample()
    : StockedSample("pop_itemlootbox", () => CItemLootBoxPopupPresenter.Open(UiManager.Instance, SampleHold.BoxOf(LOOTBOX_TYPE.RANDOM)));

internal sealed class ChoiceBoxSample() : StockedSample(
    "pop_itemlootbox_choice", () => CItemLootBoxPopupPresenter.Open(UiManager.Instance, SampleHold.BoxOf(LOOTBOX_TYPE.SELECT)));

/// <summary>A box that gives everything, shown with a bonus that the server does not know of.</summary>
internal sealed class BonusBoxSample() : StockedSample("pop_itemlootbox_bonus", () =>
{
    var box = SampleHold.BoxOf(LOOTBOX_TYPE.ALL);
    var contents = OfflineSession.SendAtOnce(new CGetLootboxInfoProtocolParameter { item_id = box });

    /// <summary>
    /// Added to the reply on the client, so the popup is given this object instead of asking for
    /// the contents by id.
    /// </summary>
    contents.additional_rewards = [MockChangedResource.Minerals(1500).ToPacket(), MockChangedResource.Material(box, 1).ToPacket()];
    CItemLootBoxPopupPresenter.Open(new() { itemLootBoxInfo = contents, itemLootBoxId = box });
    return Task.CompletedTask;
});

internal sealed class BreakdownQuestionSample() : StockedSample("pop_cargoconfirm", () =>
{
    var heap = new BreakdownHeap(capacity: 5);

    /// <summary>
    /// The heap chooses the gear, up to its capacity of 5, and the popup takes both the list and
    /// the yield from it, so that the two agree.
    /// </summary>
    heap.AddSpares(CUserInfo.Instance.UserHeroGears);
    CCargoConfirmPopupPresenter.Open(new() { hgears_idx = [.. heap.Gears.Select(gear => gear.HgearIdx)], rewards = heap.Yield() });
    return Task.CompletedTask;
});
