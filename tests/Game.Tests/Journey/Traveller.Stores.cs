using Engine.Hosting;
using Kav.Features.Lobby;

namespace Game.Tests.Journey;

// Letters, the fabricator and the cargo.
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
                Await(() => CanTap("touch_Lever"), "the lever");
                _prices[draw] = PriceOn(draw);

                if (User.GetUserResource(currency) >= _prices[draw])
                    Pull(draw);
            }
        }

        // A draw that is sold out shows no price.
        static long PriceOn(string draw) => Sight.All(draw).SelectMany(Sight.TextsOf)
            .Select(text => long.TryParse(text.Replace(",", ""), out var price) ? price : (long?)null).Max() ?? long.MaxValue;
    }

    private void Pull(string draw)
    {
        if (Sight.Find(draw)!.Get<Toggle>() is not { IsOn: true })
            Tap(draw);

        Pilot.Drag("touch_Lever", new Vector2(0, -400));

        Await(() => CanTap("btn_Collect"), "the draw's result", move: () =>
        {
            if (CanTap("btn_SkipShow"))
                Press("btn_SkipShow");
            else
                _pupil.Follow();
        });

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
}
