using Engine.Hosting;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Features.Shop;

namespace Game.Tests.Journey;

// Letters, the fabricator, the shop and the cargo.
internal sealed partial class Traveller
{
    private const int SpareGearsWorthAVisit = 12;

    // The prices as the machine last showed them, by the name of each draw's switch.
    private readonly Dictionary<string, long> _prices = [];

    private static int SpareGears => User.UserHeroGears.Count(gear => gear.HeroIdx == CUserInfo.NoHero);

    private void ReadMail()
    {
        GoHome();
        var card = OnScreen<Panel_LobbyNew_ScrollView>()[0].CellAt(Panel_LobbyNew.Instance!.GetCellIdxByContentType(ContentType.Mission));

        if (!card.Face(GridItem_LobbyCell.LowerHalf).btn_Menu.Object.FindByName("trs_New")!.ActiveSelf)
            return;

        Enter(ContentType.Mission, "piece_mailbox");
        Await(() => CanTap("piece_mailbox/btn_main") || Sees("trs_NoLetters"), "the letters", move: () => { });

        for (var letter = 1; CanTap($"piece_mailbox/btn_main#{letter}"); letter++)
        {
            Press($"piece_mailbox/btn_main#{letter}");

            if (Sight.Find("btn_Accept")?.Get<Button>() is { Interactable: true })
            {
                Press("btn_Accept");
                Await(() => CanTap("piece_mailbox/btn_main"), "the letters");
                Did("letter's gift");
            }
        }

        Settle();
    }

    private void Draw()
    {
        (string Switch, USER_RESOURCE_TYPE_12 Currency)[] draws =
        [
            ("BTN_HeroOnlyStar", USER_RESOURCE_TYPE_12.Stars),
            ("BTN_Persona10", USER_RESOURCE_TYPE_12.SpecialPieces),
            ("BTN_Persona1", USER_RESOURCE_TYPE_12.SpecialPieces),
            ("BTN_Equipment10", USER_RESOURCE_TYPE_12.EquipBoxes),
            ("BTN_Equipment1", USER_RESOURCE_TYPE_12.EquipBoxes),
        ];

        foreach (var (draw, currency) in IsOpen(CONTENT_OPEN_TYPE.FABRICATOR) ? draws : [])
        {
            while (HasTime && User.GetUserResource(currency) >= _prices.GetValueOrDefault(draw))
            {
                Enter(ContentType.Capsule, "panel_fabricator");
                Await(() => CanTap("touch_Lever"), "the lever", move: PassShow);
                _prices[draw] = PriceOn(draw);

                if (User.GetUserResource(currency) >= _prices[draw])
                    Pull(draw);
            }
        }

        // A draw that is sold out shows no price.
        static long PriceOn(string draw) => Sight.All(draw).SelectMany(Sight.TextsOf)
            .Select(text => long.TryParse(text.Replace(",", ""), out var price) ? price : (long?)null).Max() ?? long.MaxValue;
    }

    // What a closed window has cut short is shown at the next visit, before the lever comes.
    private void PassShow()
    {
        if (Array.Find(["btn_Collect", "btn_SkipShow"], CanTap) is { } way)
            Press(way);
        else
            _pupil.Follow();
    }

    private void Pull(string draw)
    {
        if (Sight.Find(draw)!.Get<Toggle>() is not { IsOn: true })
            Tap(draw);

        Pilot.Drag("touch_Lever", new Vector2(0, -400));

        Await(() => CanTap("btn_Collect"), "the draw's result", move: PassShow);
        Tap("btn_Collect");
        Settle();
        Did("draw", draw);
    }

    private void BreakDownGear()
    {
        // The first look into the cargo also starts the scanner's events.
        if (IsOpen(CONTENT_OPEN_TYPE.CARGO) && !ContentManager.Instance.IsExposedContent(CONTENT_BASE_TYPE.CARGO))
            Enter(ContentType.Cargo, "panel_cargo");

        // Whatever is worth wearing is put on first.
        if (SpareGears < SpareGearsWorthAVisit || Wishes().Any(wish => wish.Deed == "equip"))
            return;

        var spare = SpareGears;

        Enter(ContentType.Cargo, "panel_cargo");
        Tap("tgl_Decomposition", "btn_AutoSelect");

        if (Sees("btn_Decomposition"))
        {
            Tap("btn_Decomposition");
            Agree();
            Settle();
            Did("breakdown", $"of {spare - SpareGears}");
        }

        GoHome();
    }

    /// <summary>Buys DNA, if it is all that the weakest hero's next level lacks and the minerals reach for both.</summary>
    private void Shop()
    {
        var offer = ShopOffers.Products.First(product => product.purchase_type == USER_RESOURCE_TYPE_12.DNAs);

        while (HasTime && IsOpen(CONTENT_OPEN_TYPE.SHOP) && Squad.MinBy(hero => hero.Level) is { } weakest
            && GrowthPrices.NextLevel(weakest) is { } price && price[1].Missing is > 0 and var missing
            && User.Minerals.CurrentValue >= price[0].Required + offer.payment_qty * (1 + missing / offer.purchase_qty))
        {
            Enter(ContentType.Shop, "panel_shop");
            Press($"btn_Buy#{1 + OnScreen<CShopProductPresenter>().FindIndex(card => card.ProductData == offer)}");
            Agree();
            Press("btn_Ok");
            Did("purchase");
        }
    }

    private void OpenBoxes()
    {
        while (HasTime && IsOpen(CONTENT_OPEN_TYPE.CARGO) && User.UserMaterialItems.FirstOrDefault(IsBox) is { } box)
        {
            Enter(ContentType.Cargo, "panel_cargo");
            Tap("tgl_Mic");
            Repeat(() => Pilot.TurnWheel("svg_ItemList", -1), () => Cell() is { } cell && Sight.OpenPoint(cell.Object) != null, "the box");
            Pilot.Tap(Cell()!);
            Press("btn_Open");

            // Some let the player choose, and then ask whether that is meant.
            if (!CanTap("btn_OpenBox"))
                Press("btn_Item#1");

            Press("btn_OpenBox");
            Await(() => CanTap("btn_Get") || CanTap("btn_Done"), "the box's content", move: () => { });

            if (CanTap("btn_Get"))
                Press("btn_Get");

            Press("btn_Done");
            Did("loot box", box.ItemData!.name);

            GridItem_CargoStorageCell? Cell() =>
                OnScreen<GridItem_CargoStorageCell>().Find(cell => cell.Entry.itemVO?.ItemId == box.ItemId);
        }

        // A crate whose key costs more than there is waits.
        static bool IsBox(CUserMaterialItemVO item) => item.Quantity > 0 && Tables.LootboxDataTable[item.ItemId] is { } row
            && (row.consume_qty == 0 || User.GetUserResource((USER_RESOURCE_TYPE_12)row.consume_type) >= row.consume_qty);
    }
}
