using Kav.DevTools;

namespace Game.Tests.Screens;

public sealed class MonkeyTests
{
    [Theory]
    [InlineData(null, 9)]
    [InlineData(SampleSave.Late, 15)]
    public void Random_taps_and_back_keys_log_no_error_and_never_leave_a_dead_screen(SampleSave? save, int seed)
    {
        using var monkey = new Monkey(seed, save is { } sample ? () => StockedSave.Write(sample) : null);

        monkey.Play(moves: 600);

        Assert.Contains("panel_mainhud", monkey.Visited);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(7)]
    public void Pressing_on_and_on_costs_nothing_that_there_was_no_time_to_see(int seed)
    {
        using var monkey = Monkey.InHaste(seed);

        monkey.Play(moves: 40);
    }

    [Theory]
    [InlineData("lab", false)]
    [InlineData("shop", true)]
    public void Whoever_means_every_press_is_not_kept_waiting(string errand, bool usesEnter)
    {
        using var player = new BriskPlayer(pace: 5, usesEnter);

        player.Do(errand);

        Assert.InRange(player.LongestWait.Seconds, 0, 1);
    }
}
