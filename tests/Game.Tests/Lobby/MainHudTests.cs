using Engine.Hosting;
using Kav.DevTools;
using Kav.Ui.Hud;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Game.Tests.Lobby;

public sealed class MainHudTests
{
    [Fact]
    public void Back_runs_each_screens_action_and_brings_the_request_below()
    {
        using var visit = new LobbyVisit();
        var steps = new List<string>();
        var first = new Data_PanelMainHud { isBack = true, title = "First", actBack = () => steps.Add("first") };
        visit.Ui.SetHUD(first);
        visit.Ui.SetHUD(new() { isBack = true, title = "Second", contentType = ContentType.Warp, actBack = () => steps.Add("second") });
        visit.Hud.SetTitle("Detail", () => steps.Add("detail"));

        for (var tap = 0; tap < 4; tap++)
        {
            visit.Pilot.Tap("btn_Back");
            steps.Add(Text("txt_Title"));
            visit.Pilot.Run(visit.Ui.fadeDuration);
        }

        Assert.Equal(["detail", "Second", "second", "First", "first", "First", "first", "First"], steps);
        Assert.Equal(ContentType.Warp, first.beforeContentType);
    }

    [Fact]
    public void Without_a_request_nothing_breaks()
    {
        using var visit = new LobbyVisit();
        visit.Ui.SetHUD(new() { isBack = true, title = "Kept", actBack = () => visit.Hud.ClearOptionStack() });

        visit.Hud.OnActionBackHUD();
        visit.Hud.OnActionBackHUD();
        visit.Hud.SetTitle("Lost", () => { });
        visit.Hud.SetSubType(ContentSubType.LAB_SOULS);

        Assert.Equal("Kept", Text("txt_Title"));
        Assert.Empty(visit.Hud.GetOptionStack);
    }

    [Theory]
    [InlineData(2000, 1500, 2000)]
    [InlineData(1500, 1001, 1499)]
    [InlineData(1200, 1200, 1200)]
    [InlineData(0, 0, 0)]
    public void A_counter_that_is_rolling_from_1000_to_1500_is_told_another_amount(long amount, long soonAtLeast, long soonAtMost)
    {
        using var visit = new LobbyVisit();
        visit.Game.User.SetMinerals(1000);
        visit.Ui.SetHUD(new() { resources = [Minerals] });
        visit.Pilot.Run(1);
        visit.Game.User.SetMinerals(1500);
        visit.Pilot.Frames(3);

        visit.Game.User.SetMinerals(amount);
        visit.Pilot.Frames(2);
        Assert.InRange(CMiscFunc.ChangeStringToLong(Text("txt_Value")), soonAtLeast, soonAtMost);

        visit.Pilot.Run(1);
        Assert.Equal($"{amount:#,##0}", Text("txt_Value"));
    }

    [Theory]
    [InlineData("panel_mainhud")]
    [InlineData("panel_scanhud")]
    public void A_counter_has_room_for_nine_digits(string bar)
    {
        using var visit = new LobbyVisit();
        var counters = visit.Ui.LoadPanel(bar).Object.AllInChildren<Label>(includeInactive: true).FindAll(label => label.Name == "txt_Value");

        counters.ForEach(counter => counter.SetAmount(999_999_999));

        Assert.NotEmpty(counters);
        Assert.Empty(counters.Where(counter => counter.Overflows).Select(counter => counter.Object.Parent!.Name));
    }

    [Fact]
    public void The_fuel_timer_counts_down_fetches_the_charge_and_stops_at_the_cap()
    {
        using var visit = new LobbyVisit();
        var cap = visit.Game.User.CurrentFuelMaxChargingAmount.Value;
        var burnt = visit.Game.Server.CountUserResource(USER_RESOURCE_TYPE_12.Fuels) - (cap - 3);
        OfflineSession.Cheat(server => server.Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, burnt)));
        visit.Ui.SetHUD(Data_PanelMainHud.ForLobby());
        Assert.Equal("05:00", Text("txt_Timer"));

        visit.Game.Calendar.Advance(TimeSpan.FromSeconds(175));
        visit.Pilot.WaitFor("\"02:04\"", seconds: 3);
        Assert.Null(Sight.Find("txt_Full"));

        visit.Game.Calendar.Advance(TimeSpan.FromSeconds(125));
        visit.Pilot.WaitFor("txt_Full", seconds: 3);
        Assert.Null(Sight.Find("txt_Timer"));
        Assert.True(visit.Game.User.Fuels.CurrentValue >= cap);
    }

    [Fact]
    public void A_tap_explains_the_resources_of_the_bar_and_leaves_the_request_alone()
    {
        using var visit = new LobbyVisit();
        var request = Data_PanelMainHud.ForLobby();
        visit.Ui.SetHUD(request);

        visit.Pilot.Tap("btn_Bg");
        visit.Pilot.Run(1.5f);

        Assert.Equal(["Minerals", "Fuel"], Sight.All("sv_Piece_ResourceList/txt_Name").SelectMany(Sight.TextsOf));
        Assert.Equal([Minerals, FuelsWithTimer], request.resources);
    }

    [Fact]
    public void Only_the_chosen_personas_echoes_are_counted()
    {
        using var visit = new LobbyVisit();
        var echoes = Tables.ItemData2Table.Keys.Where(id => id is > 19890000 and < 19899999).Take(2).ToList();
        visit.Ui.SetHUD(new() { resources = [PersonaPieces] });
        visit.Hud.ChangeSoulPieceHUD(echoes[0]);

        visit.Game.User.AddUserResource(USER_RESOURCE_TYPE_12.MaterialItem, 12, echoes[0]);
        visit.Game.User.AddUserResource(USER_RESOURCE_TYPE_12.MaterialItem, 30, echoes[1]);
        Assert.Equal("12", Text("txt_Value"));

        visit.Hud.ChangeSoulPieceHUD(echoes[1]);
        Assert.Equal("30", Text("txt_Value"));
    }

    [Fact]
    public void A_cell_reports_each_tap_once_and_keeps_nothing_of_another_actor()
    {
        using var visit = new LobbyVisit();
        var cell = Template.Instantiate<GridItem_HeroCell>("ui/griditem/griditem_herocell", visit.Ui.dicCanvas[CanvasType.Panel]);
        var model = new GridModel_HeroCell { heroVO = visit.Game.User.UserHeroes[0], squadLevel = 33 };
        var taps = 0;
        cell.ObserveClickCell().Subscribe(_ => taps++);
        visit.Pilot.Tap(cell);

        cell.SetData(model);
        (model.isSelected, model.squadLevel) = (true, 44);
        cell.SetData(model);
        visit.Pilot.Tap(cell);
        Assert.Equal((1, true, "33"), (taps, cell.IsOnlySelected, Text("txt_Level")));

        cell.SetData(new GridModel_HeroCell());
        Assert.Empty(Sight.TextsOf(cell.Object));
        Assert.False(cell.IsOnlySelected);
    }

    private static string Text(string name) => Sight.Find(name)!.Get<Label>()!.Text;
}
