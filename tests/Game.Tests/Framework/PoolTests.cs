using Game.Tests.Screens;
using Kav.Battle.Scene;

namespace Game.Tests.Framework;

public sealed class PoolTests : IDisposable
{
    private const string Spray = "ui/spray";

    private readonly UiBench _bench = new();

    public PoolTests() => TemplateLibrary.Current.Define(Spray, "<trs size='100'><fx at='fill' Loops='yes' Life='.5'/></trs>");

    private static PoolingManager Pools => PoolingManager.Instance;

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void Objects_come_back_in_turn_and_one_that_was_destroyed_meanwhile_does_not()
    {
        var (first, second) = (Take(), Take());
        Pools.ReturnObject(first);
        Pools.ReturnObject(second);
        first.Object.Destroy();
        _bench.Pilot.Frames();

        Assert.Same(second, Take());
        second.Object.Destroy();
        Pools.ReturnObject(second);
        Assert.False(Pools.HasPoolObject(Spray));
    }

    [Fact]
    public void A_soft_return_lets_the_last_sparks_burn_out_and_the_next_user_gets_new_ones()
    {
        var spray = Take();
        var sparks = spray.Object.InChildren<Burst>()!;
        (spray.isSoftDestroy, spray.isAutoDestroy, spray.Time) = (true, true, 1);

        _bench.Pilot.Run(1.3f);
        Assert.Equal((true, true, false), (spray.isLateDestroy, sparks.IsPlaying, Pools.HasPoolObject(Spray)));
        _bench.Pilot.Run(0.5f);
        Assert.True(Pools.HasPoolObject(Spray));

        Assert.Same(spray, Take());
        _bench.Pilot.Run(0.8f);
        Assert.Equal((false, true), (spray.isLateDestroy, sparks.IsPlaying));
    }

    [Fact]
    public void A_holder_on_the_field_counts_only_battle_time()
    {
        var time = new SceneObject("Time").Add<CustomTimeManager>();
        var held = DisposablePO.Create(Spray, PoolingType.Effects, destroyAfterTime: 2);
        var endless = DisposablePO.Create(Spray, PoolingType.Effects, destroyAfterTime: 0);

        _bench.Pilot.Run(1);
        time.PushGlobalPause();
        _bench.Pilot.Run(5);
        time.PopGlobalPause();
        _bench.Pilot.Run(0.9f);
        Assert.False(Pools.HasPoolObject(Spray));

        _bench.Pilot.Run(0.2f);
        Assert.Equal((true, false, true), (Pools.HasPoolObject(Spray), held.IsAlive, endless.IsAlive));
        endless.Dispose();
        Assert.NotSame(Take(), Take());
    }

    private static PoolingObject Take() => Pools.LoadAssetObject(Spray, UiManager.Instance.dicCanvas[CanvasType.Panel], PoolingType.UI)!;
}
