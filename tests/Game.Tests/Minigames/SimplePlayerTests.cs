using Kav.DevTools.Minigames;
using Kav.Minigames;

namespace Game.Tests.Minigames;

/// <summary>A small sample of the minigames' long proof, for every game there is.</summary>
public sealed class SimplePlayerTests
{
    public static IEnumerable<object[]> Modes() =>
        from game in MiniGameEntry.All() from mode in Enumerable.Range(0, MiniGameRound.Modes) select new object[] { game.Name, mode };

    [Theory]
    [MemberData(nameof(Modes))]
    public void A_round_ends_without_fault_and_the_same_seed_plays_it_the_same_way(string game, int mode)
    {
        var trial = Play();

        Assert.Null(trial.Fault);
        Assert.Equal(trial, Play());

        // The last zone, which some modes do not have and must make up for.
        MiniGameTrial Play() =>
            MiniGameTrial.Play(MiniGameEntry.Named(game), mode, zone: 6, PlayerSkill.Good, seed: 1, framesPerSecond: 30);
    }
}
