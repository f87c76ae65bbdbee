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

    /// <summary>As many as go on after what they were meant for, in somewhat less than a second.</summary>
    private const int Handful = 5;

    private const int MostPresses = 400;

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

        PressOn(visit.Pilot, byKey ? null : Vector2.Zero, panel);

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

        for (var press = 0; press < 10; press++)
            Press(visit.Pilot, byKey ? null : place);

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

        PressOn(pilot, byKey ? null : new Vector2(-142, -200), "piece_requireagreecheck");

        Assert.False(Preferences.UserAgreement);

        pilot.Run(1);
        pilot.Strike(Key.Enter);
        pilot.Run(1);
        Assert.True(Preferences.UserAgreement);
    }

    [Fact]
    public void Frames_after_a_press_make_no_garbage()
    {
        using var bench = new UiBench();
        UiBench.Make("<btn_Ok style='gold' size='200'/>");

        Assert.Equal(0, Garbage.Of(() =>
        {
            bench.Pilot.Strike(Key.Shift);
            bench.Pilot.Run((float)Hand.Glance);
        }));
    }

    private static (long Minerals, long Pieces, long Stars, long Fuel) Purse(CUserInfo user) =>
        (user.Minerals.CurrentValue, user.SpecialPieces.CurrentValue, user.Stars.CurrentValue, user.Fuels.CurrentValue);

    /// <summary>Presses until that has led to a screen which takes presses, and then a handful more.</summary>
    private static void PressOn(Pilot pilot, Vector2? place, string screen)
    {
        for (var (presses, more) = (0, Handful); more > 0; presses++)
        {
            Assert.InRange(presses, 0, MostPresses);
            Press(pilot, place);
            more -= Sight.Find(screen) != null && !InputLock.Current.IsLocked ? 1 : 0;
        }
    }

    /// <param name="place">Where to click; null for the Enter key.</param>
    private static void Press(Pilot pilot, Vector2? place)
    {
        pilot.Frames(FramesBetweenPresses);

        if (place is { } point)
            pilot.TapAt(point);
        else
            pilot.Strike(Key.Enter);
    }
}
