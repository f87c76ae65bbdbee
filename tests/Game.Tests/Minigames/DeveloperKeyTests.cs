using Engine.Hosting;
using Engine.Tests;
using Kav.Assets;
using Kav.DevTools.Minigames;
using Kav.Minigames;

namespace Game.Tests.Minigames;

/// <summary>The digit keys that end a round with a medal.</summary>
public sealed class DeveloperKeyTests : EngineTest
{
    public static IEnumerable<object[]> Cases() =>
        from game in MiniGameEntry.All()
        from trial in new (BuildType Build, int Medal)[] { (BuildType.Dev, 0), (BuildType.Qa, 2), (BuildType.Beta, 3) }
        select new object[] { game.Name, trial.Build, trial.Medal };

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_digit_forces_its_medal_only_in_an_internal_build(string game, BuildType build, int medal)
    {
        var pilot = new Pilot(Game);

        Game.Provide(new BuildConfig(build, CPreferences.NetworkType));
        MiniGameEntry.Named(game).StartAlone(mode: 0, zone: 0);
        pilot.Run(4.5f);
        pilot.Strike(Key.D0 + medal);
        Assert.Equal(build != BuildType.Beta, MiniGameRound.WasForced);

        if (build == BuildType.Beta)
            return;

        pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult, seconds: 8);
        Assert.Equal(medal, CUserInfo.Instance.MiniGameResult);
    }
}
