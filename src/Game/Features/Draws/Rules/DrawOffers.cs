using Kav.Features.Lobby;

namespace Kav.Features.Draws.Rules;

/// <summary>Whether a draw can be had. The numbers are the server's.</summary>
public enum OfferState
{
    /// <summary>Nothing is to be had: for gear the hold is full, and of heroes none is left.</summary>
    Unavailable = -1,
    TooDear = 0,
    Affordable = 1,
}

/// <summary>The prices and states of the draws as the server last told them, and the drawing itself. It knows no screen.</summary>
public sealed class DrawOffers
{
    private readonly int[] priceList = [10, 100, 10, 100, 150];
    private readonly int[] buttonEnable = new int[5];
    private int isHeroCollectable;

    public bool IsHeroSoldOut => isHeroCollectable < 0;

    /// <summary>The server's word on the hero draw, which it gives beside the state in the list of offers.</summary>
    public bool IsHeroCollectable => isHeroCollectable >= 1;

    /// <summary>Offers for a machine without a server: every draw is affordable.</summary>
    public static DrawOffers ForPreview()
    {
        var offers = new DrawOffers();

        Array.Fill(offers.buttonEnable, (int)OfferState.Affordable);
        return offers;
    }

    public int PriceOf(SelectedIndex draw) => priceList[draw.Slot];

    public OfferState StateOf(SelectedIndex draw) =>
        draw == SelectedIndex.Hero && IsHeroSoldOut ? OfferState.Unavailable
        : buttonEnable[draw.Slot] switch { 1 => OfferState.Affordable, < 0 => OfferState.Unavailable, _ => OfferState.TooDear };

    public bool CanDraw(SelectedIndex draw) => draw != SelectedIndex.None && StateOf(draw) == OfferState.Affordable;

    /// <summary>The key of the words that say why a draw cannot be had; null if it can.</summary>
    public string? ObstacleTo(SelectedIndex draw) => draw == SelectedIndex.None ? "SYSMSG_FABRICATOR_DO_CHOICE_GACHA" : StateOf(draw) switch
    {
        OfferState.Affordable => null,
        OfferState.Unavailable when draw == SelectedIndex.Hero => "SYSMSG_FABRICATOR_NOT_REMAINING_NEW_HEROES",
        OfferState.Unavailable when draw.IsGear => "SYSMSG_FABRICATOR_MAX_CARGO_RENEGADE_GEAR_CAPACITY",
        _ => "SYSMSG_FABRICATOR_NOT_ENOUGH_ITEM",
    };

    /// <summary>
    /// Fetches prices and states. False if the request was refused or lost, for the machine to tell: the player may have left it by then, and
    /// be in the middle of a fight.
    /// </summary>
    public async Task<bool> Ask()
    {
        var reply = await CGameNetwork.Instance.SendForCode(new CGetFabricatorInfoProtocolParameter(), SenderTells.Outages);

        if (reply.has_error)
            return false;

        foreach (var (slot, offer) in reply.resources.Take(priceList.Length).Index())
            (priceList[slot], buttonEnable[slot]) = (offer.qty, offer.is_collectable);

        isHeroCollectable = reply.is_hero_collectable;
        return true;
    }

    /// <summary>Pays and draws, and brings the player's state up to date before it answers.</summary>
    /// <returns>Null if the draw was refused or lost; then the player has been told. Of an empty list nobody has told them.</returns>
    public async Task<List<FabricatorData>?> Draw(SelectedIndex draw)
    {
        var network = CGameNetwork.Instance;

        if (await network.Send(new CGetFabricatorRewardProtocolParameter { fabricator_idx = draw.Slot }) is not { } reply)
            return null;

        TakeStates(draw, reply.is_collectable);

        if (reply.rewards.Length == 0 && draw == SelectedIndex.Hero)
            return [];

        if (reply.hero_price >= 1)
            priceList[SelectedIndex.Hero.Slot] = reply.hero_price;

        await network.ReadInventory();
        return [.. reply.rewards.Select(FabricatorData.From)];
    }

    // The reply lists the single draw of its kind first, then the ten.
    private void TakeStates(SelectedIndex draw, int[] states)
    {
        var single = draw.IsTen ? draw.Slot - 1 : draw.Slot;

        foreach (var (step, state) in states.Take(draw == SelectedIndex.Hero ? 1 : 2).Index())
            buttonEnable[single + step] = state;

        if (draw == SelectedIndex.Hero && states.Length > 0)
            isHeroCollectable = states[0];
    }
}
