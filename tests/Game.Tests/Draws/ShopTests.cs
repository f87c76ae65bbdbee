using Game.Tests.Server;
using Kav.App;
using Kav.DevTools;
using Kav.Features.Shop;
using Kav.Ui.Hud;
using static Game.Tests.Draws.SpendingVisit;

namespace Game.Tests.Draws;

public sealed class ShopTests
{
    [Fact]
    public void Every_product_books_its_price_at_once_and_its_goods_when_they_are_taken()
    {
        using var log = new LogRecorder();
        using var visit = new SpendingVisit(ContentType.Shop, game => game.Give(USER_RESOURCE_TYPE_12.Minerals, 10_000_000));
        var prices = new List<long>();

        foreach (var cell in SceneManager.Current.FindAll<CShopProductPresenter>())
        {
            var (purse, goods) = (visit.User.Minerals.CurrentValue, visit.User.GetUserResource(cell.ProductData.purchase_type));

            prices.Add(long.Parse(cell.Object.FindByName<Label>("txt_Price")!.PlainText.Replace(",", "")));
            visit.Pilot.Tap(cell.Object.InChildren<Button>()!);
            visit.Pilot.WaitFor("POP_ShopSuccess");

            Assert.Equal(purse - prices[^1], visit.User.Minerals.CurrentValue);
            Assert.Equal(goods, visit.User.GetUserResource(cell.ProductData.purchase_type));

            // A second press while the window closes takes nothing more.
            var ok = visit.Pilot.Reach("btn_Ok");
            visit.Pilot.TapAt(ok);
            visit.Pilot.TapAt(ok);
            visit.Pilot.WaitUntilGone("POP_ShopSuccess");
            Assert.Equal(goods + cell.ProductData.purchase_qty, visit.User.GetUserResource(cell.ProductData.purchase_type));
            visit.AssertEqualsFreshLogin();
        }

        Assert.Equal(Tables.ProductTable12.Values.Select(row => (long)row.payment_qty).OrderDescending(), prices);
        Assert.Empty(log.Errors);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 400)]
    public void Fuel_that_is_bought_below_a_full_tank_counts_once_however_long_its_window_stays_open(bool isSmall, float seconds)
    {
        using var visit = new SpendingVisit(ContentType.Shop, game =>
        {
            game.Give(USER_RESOURCE_TYPE_12.Minerals, 10_000_000);
            OfflineSession.Cheat(server => server.User.fuels = 10);
        });
        var cards = SceneManager.Current.FindAll<CShopProductPresenter>()
            .Where(cell => cell.ProductData.purchase_type == USER_RESOURCE_TYPE_12.Fuels).ToList();

        CApplicationManager.Place().FuelRemainTimerStart();
        visit.Pilot.Tap(cards[isSmall ? ^1 : 0].Object.InChildren<Button>()!);
        visit.Pilot.WaitFor("POP_ShopSuccess");
        visit.Game.Calendar.Advance(TimeSpan.FromSeconds(seconds));
        visit.Pilot.Run(3);
        visit.Pilot.Tap("btn_Ok");
        visit.Pilot.WaitUntilGone("POP_ShopSuccess");
        visit.Pilot.Run(3);

        Assert.Equal(visit.Game.Server.User.fuels, visit.User.Fuels.CurrentValue);
    }

    [Fact]
    public void A_price_that_takes_most_of_the_purse_is_asked_for_once()
    {
        using var visit = new SpendingVisit(ContentType.Shop, _ => OfflineSession.Cheat(server => server.User.minerals = 10_000));
        var dear = SceneManager.Current.FindAll<CShopProductPresenter>().First(cell => cell.ProductData.payment_qty is > 5_000 and < 10_000);

        foreach (var answer in (string[])["btn_Comp#2", "btn_Comp#1"])
        {
            Assert.Equal(10_000, visit.User.Minerals.CurrentValue);
            visit.Pilot.Tap(dear.Object.InChildren<Button>()!);
            visit.Pilot.WaitFor("popup_system");
            visit.Pilot.Run(1);
            visit.Pilot.Tap($"popup_system/{answer}");
            visit.Pilot.WaitUntilGone("popup_system");
        }

        visit.Pilot.WaitFor("POP_ShopSuccess");
        Assert.Equal(10_000 - dear.ProductData.payment_qty, visit.User.Minerals.CurrentValue);
    }

    [Fact]
    public void A_refused_purchase_shows_no_success_and_can_be_tried_again()
    {
        using var visit = new SpendingVisit(ContentType.Shop, _ => OfflineSession.Cheat(server => server.User.minerals = 0));
        var before = ModelText.Of(visit.User);

        visit.Pilot.Tap("btn_Buy");
        visit.Pilot.WaitFor("popup_toastmessage");
        Assert.False(Shows("POP_ShopSuccess"));
        Assert.Equal(before, ModelText.Of(visit.User));

        visit.Game.Give(USER_RESOURCE_TYPE_12.Minerals, 10_000_000);
        visit.Pilot.Tap("btn_Buy");
        visit.Pilot.Tap("btn_Ok");
        visit.Pilot.WaitUntilGone("POP_ShopSuccess");
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.WaitUntilGone("panel_shop");
        Assert.True(Shows("btn_Profile"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_tagged_shop_leaves_the_scenes_own_bar_as_it_found_it(bool wasShown)
    {
        using var game = new HeadlessGame();
        UiBoot.RunStandalone();
        var bar = new SceneObject("bar", active: wasShown);
        UIHUDManager.Instance.AddSubHudView(bar);

        CBelowHudPanelModel.Current.Open<CShopPanelPresenter>(CConstants.BelowHudPanelTag.Shop);
        Assert.False(bar.ActiveSelf);

        game.Pilot.Tap("btn_Back");
        Assert.Equal((wasShown, false), (bar.ActiveSelf, CBelowHudPanelModel.Current.HasActivePanel));
    }
}
