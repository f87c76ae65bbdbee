using Kav.DevTools;

namespace Game.Tests.Journey;

/// <summary>The beginning of the journey; the long proof plays it to the end.</summary>
public sealed class JourneyTests
{
    [Fact]
    public void A_newcomer_frees_the_first_planet_on_the_first_day_by_taps_and_keys_alone()
    {
        using var traveller = new Traveller(seed: 1);

        Assert.True(traveller.Travel(() => CUserInfo.Instance.HasUserClearedStage(OfflineSession.StageNumbered("2-1")), lastDay: 1));
        Assert.All(["letter's gift", "scan", "draw", "hero level", "equip", "adventure", "warp", "restart"], deed =>
            Assert.Contains(deed, traveller.Deeds.Keys));
    }

    [Fact]
    public void Kills_at_random_moments_lose_nothing_that_was_won()
    {
        using var traveller = new Traveller(seed: 1) { FramesPerKill = 6000 };

        Assert.True(traveller.Travel(() => traveller.Kills.Values.Sum() >= 12, lastDay: 1));
    }
}
