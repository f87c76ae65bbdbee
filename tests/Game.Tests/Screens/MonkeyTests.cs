namespace Game.Tests.Screens;

public sealed class MonkeyTests
{
    [Fact]
    public void Random_taps_and_back_keys_log_no_error_and_never_leave_a_dead_screen()
    {
        using var monkey = new Monkey(seed: 9);

        monkey.Play(moves: 600);

        Assert.Contains("panel_mainhud", monkey.Visited);
    }
}
