/*
 * Checks that lobby views leave nothing behind: cells given a second model must drop the marks of
 * the first, and a move through the ship must release the input lock. Each test runs its own
 * LobbyVisit; Make builds a cell on its panel canvas, and Shown reads which named parts are
 * visible.
 */
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Game.Tests.Lobby;

public sealed class CellAndSpaceTests
{
    [Fact]
    public void A_message_row_tells_once_that_its_gifts_have_expired_and_forgets_them_for_the_next_letter()
    {
        using var visit = new LobbyVisit();
        var row = Make<GridItem_MessageCell>(visit, "griditem_messagecell");
        // The format drops fractions of a second, so the gifts expire within two seconds, well
        // inside the five run below.
        var letter = new CMailListPacket { id = 7, items = [new()], item_expire_time = $"{Time.UtcNow.AddSeconds(2):s}" };
        var expired = new List<int>();

        row.OnCellActive(new GridModel_MessageCell { data = letter, isSelect = true, callChangeStatusFunc = expired.Add });
        visit.Pilot.Run(5);
        // A single 7 proves that the row reported the expiry once, not again on later frames.
        Assert.Equal([7], expired);
        Assert.Equal([true, true, true], Shown(row, "sp_Icon_Close", "sp_Reward", "trs_BG_Select"));

        row.OnCellActive(new GridModel_MessageCell { index = 1, data = new() { is_read = 1 } });
        Assert.Equal([false, false, false, true], Shown(row, "sp_Icon_Close", "sp_Reward", "trs_BG_Select", "sp_Icon_Open"));
    }

    [Fact]
    public void A_reused_profile_cell_keeps_no_mark_of_the_hero_before()
    {
        using var visit = new LobbyVisit();
        var (cell, heroes) = (Make<GridItem_ProfileCell>(visit, "griditem_profilecell"), visit.Game.User.UserHeroes);

        cell.SetData(new GridModel_ProfileCell { heroVO = heroes[0], isSelected = true });
        // The second model leaves isSelected unset, so the mark from the first must vanish.
        cell.SetData(new GridModel_ProfileCell { heroVO = heroes[1], isDimmed = true });
        Assert.Equal([true, false], Shown(cell, "trs_Dimmed", "trs_Select"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_move_through_the_ship_gives_the_input_back_even_if_it_is_broken_off(bool isBrokenOff)
    {
        using var visit = new LobbyVisit();
        var (space, arrivals) = (new SceneObject("Space").Add<CLobbySpaceHandler>(), 0);

        space.ObserveEnterLab().Subscribe(_ => arrivals++);
        space.EnterLab();
        Assert.True(EventSystemManager.IsLock);

        // Destroying the space stops the move before arrival, yet the lock must still be released.
        if (isBrokenOff)
            space.Object.Destroy();

        visit.Pilot.Run(0.1f);
        Assert.Equal((isBrokenOff ? 0 : 1, false), (arrivals, EventSystemManager.IsLock));
    }

    private static T Make<T>(LobbyVisit visit, string key) where T : class =>
        Template.Instantiate<T>($"ui/griditem/{key}", visit.Ui.dicCanvas[CanvasType.Panel]);

    /// <summary>
    /// A part under a hidden parent counts as hidden, and a name that is not found throws.
    /// </summary>
    private static IEnumerable<bool> Shown(Component view, params string[] names) =>
        names.Select(name => view.Object.FindByName(name)!.ActiveInHierarchy);
}
