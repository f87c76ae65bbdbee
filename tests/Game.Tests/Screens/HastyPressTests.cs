using Engine.Hosting;
using Game.Tests.Lab;
using Game.Tests.Lobby;
using Kav.App;
using Kav.DevTools;
using Kav.DevTools.Samples;

namespace Game.Tests.Screens;

public sealed class HastyPressTests
{
    private const int FramesBetweenPresses = 7;

    [Theory]
    [InlineData(ContentType.Lab, true, "panel_lab_main")]
    [InlineData(ContentType.Capsule, true, "panel_fabricator")]
    [InlineData(ContentType.Shop, false, "panel_shop")]
    public void Pressing_on_at_the_door_of_a_room_spends_nothing_behind_it(ContentType room, bool byKey, string panel)
    {
        using var visit = new LobbyVisit();
        LabPlayers.Stock();
        OfflineSession.Cheat(static server =>
        {
            foreach (var content in server.Records.userContentStatRepository.Values)
                content.is_opened = content.is_exposed = true;
        });
        visit.Enter();
        visit.Pilot.Tap("\"Noted\"");
        visit.Pilot.Run(1);
        visit.Lobby.ScrollMoveToSelectCell(room);
        visit.Pilot.Run(3);
        var purse = Purse(visit.Game.User);

        PressOn(visit.Pilot, times: 60, byKey ? null : Vector2.Zero);

        Assert.NotNull(Sight.Find(panel));
        Assert.Equal(purse, Purse(visit.Game.User));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Ten_levels_in_a_row_take_ten_presses_without_a_pause(bool byKey)
    {
        using var visit = new LabVisit(prepare: static () =>
        {
            LabPlayers.Stock();
            OfflineSession.Cheat(static server => server.User.dnas = 100_000);
        });
        var before = visit.Page.Actor!.Level;
        var place = visit.Pilot.Reach("btn_LevelUp");
        visit.Pilot.Run(1);

        for (var press = 0; press < 10; press++)
        {
            // Any quicker, and the second would be taken for half of a double click.
            visit.Pilot.Frames(9);
            PressOn(visit.Pilot, times: 1, byKey ? null : place);
        }

        visit.Pilot.Run(1);
        Assert.Equal(before + 10, visit.Page.Actor!.Level);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_terms_are_not_agreed_to_by_whoever_hurries_through_the_prologue(bool byKey)
    {
        using var loop = new GameLoop(new ManualTime());
        var pilot = new Pilot(loop);
        GameStart.Run();
        pilot.Frames(2);

        PressOn(pilot, times: 400, byKey ? null : new Vector2(-142, -200));

        Assert.NotNull(Sight.Find("piece_requireagreecheck"));
        Assert.False(Preferences.UserAgreement);

        pilot.Run(1);
        pilot.Strike(Key.Enter);
        pilot.Run(1);
        Assert.True(Preferences.UserAgreement);
    }

    private static (long Minerals, long Pieces, long Stars, long Fuel) Purse(CUserInfo user) =>
        (user.Minerals.CurrentValue, user.SpecialPieces.CurrentValue, user.Stars.CurrentValue, user.Fuels.CurrentValue);

    /// <param name="place">Where to click; null for the Enter key.</param>
    private static void PressOn(Pilot pilot, int times, Vector2? place)
    {
        for (; times > 0; times--)
        {
            pilot.Frames(FramesBetweenPresses);

            if (place is { } point)
                pilot.TapAt(point);
            else
                pilot.Strike(Key.Enter);
        }
    }
}
