using Kav.Features.Bridge;

namespace Game.Tests.Bridge;

public sealed class DeployBoardTests
{
    private const string Names = "abcdefgh";

    private readonly GridModel_BridgeCell[] _heroes = [.. Names.Select(_ => new GridModel_BridgeCell())];
    private readonly DeployBoard _board = new();

    public DeployBoardTests() => _board.Reset(_heroes);

    // A letter taps that hero, a digit taps that empty place, a minus releases the place of the pick.
    [Theory]
    [InlineData("c1", ".c...", "abdefgh", "")]
    [InlineData("cd", ".....", "abcdefgh", "d")]
    [InlineData("cc1", ".....", "abcdefgh", "")]
    [InlineData("a0b1ab", "ba...", "cdefgh", "")]
    [InlineData("a0a4", "....a", "bcdefgh", "")]
    [InlineData("a0aa", "a....", "bcdefgh", "")]
    [InlineData("a0ad", "a....", "bcdefgh", "")]
    [InlineData("a0ea", "e....", "bcdafgh", "")]
    [InlineData("a0a-", ".....", "bcdefgha", "")]
    [InlineData("1c", ".c...", "abdefgh", "")]
    [InlineData("12c", "..c..", "abdefgh", "")]
    [InlineData("11c", ".....", "abcdefgh", "c")]
    [InlineData("0a4a", "....a", "bcdefgh", "")]
    public void Taps_pick_place_swap_exchange_and_release(string taps, string places, string list, string pick)
    {
        foreach (var tap in taps)
            Play(tap);

        Assert.Equal(places, string.Concat(Enumerable.Range(0, DeployBoard.Places).Select(place => NameOf(_board[place]) ?? ".")));
        Assert.Equal(list, string.Concat(_board.Spares.Select(NameOf)));
        Assert.Equal(pick, NameOf(_board.Picked) ?? "");
    }

    [Fact]
    public void No_order_of_taps_loses_or_doubles_a_hero()
    {
        const string Taps = Names + "01234-";
        var random = new Random(7);

        for (var count = 0; count < 5000; count++)
        {
            Play(Taps[random.Next(Taps.Length)]);

            Assert.Equal(Names, string.Concat(_board.Spares.Concat(_board.Deployed).Select(NameOf).Order()));
            Assert.All(_heroes, hero => Assert.Equal(hero == _board.Picked, hero.isDeployReady));
            Assert.All(_heroes, hero => Assert.True(hero.slotIdx < 0 ? _board.Spares.Contains(hero) : _board[hero.slotIdx] == hero));
        }
    }

    private string? NameOf(GridModel_BridgeCell? hero) => hero is null ? null : $"{Names[Array.IndexOf(_heroes, hero)]}";

    private void Play(char tap)
    {
        if (char.IsDigit(tap) && _board.Picked is null && _board[tap - '0'] is null)
            _board.Await(tap - '0');
        else if (char.IsDigit(tap))
            _board.PutPicked(tap - '0');
        else if (tap != '-')
            _board.Tap(_heroes[Names.IndexOf(tap)]);
        else if (_board.Picked is { isSlotModel: true } pick)
            _board.Release(pick.slotIdx);
    }
}
