/*
 * Times three kinds of request to the offline server after the player has logged in and been given
 * everything up to the last stage and 600 more pieces of gear. Measure prepares that player once,
 * and Median then sends each request 600 times on the calling thread. The three share one server,
 * so each works on what the one before has left.
 */
using System.Diagnostics;
using Kav;
using Kav.DevTools;
using Kav.MockServer;

namespace Benchmarks;

/// <summary>What the offline server's answers cost a player with a crammed cargo hold, saving included.</summary>
public sealed class ServerAnswers : IQuickBenchmark
{
    private const int GearCount = 600;
    private const int Rounds = 600;

    public IEnumerable<Reading> Measure()
    {
        using var loop = new GameLoop();
        var gear = OfflineSession.LogIn().UserHeroGears[0];
        OfflineSession.WinUpTo(int.MaxValue);
        OfflineSession.Cheat(server => server.Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.HeroGear, GearCount, gear.HgearId)));

        return
        [
            Median("server.answer_and_save",
                round => OfflineSession.SendAtOnce(new CApplyLockHeroGearProtocolParameter { hgear_idx = 1, is_lock = round % 2 == 0 })),
            Median("server.whole_inventory", _ => OfflineSession.SendAtOnce(new CGetUserResourceInfoProtocolParameter())),
            Median("server.refusal", _ => MockCommonServer.Instance.Answer<CApplyFormationProtocolResponse>(Refuse)),
        ];

        static CApplyFormationProtocolResponse Refuse() => throw new MockRefusalException(Refusals.BadRequest);
    }

    private static Reading Median(string name, Action<int> send)
    {
        var times = new double[Rounds];

        for (var round = 0; round < Rounds; round++)
        {
            var start = Stopwatch.GetTimestamp();
            send(round);
            times[round] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        // The median keeps a few slow rounds, such as the first with its compiling, from moving
        // the result. Of 600 sorted times it takes index 300, the upper of the two in the middle.
        return new(name, times.Order().ElementAt(Rounds / 2), "ms");
    }
}
