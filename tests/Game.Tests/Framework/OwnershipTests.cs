using Engine.Tests;

namespace Game.Tests.Framework;

public sealed class OwnershipTests : EngineTest
{
    [Fact]
    public void A_made_singleton_outlasts_scenes_but_not_its_loop()
    {
        var (first, plain) = (Made.Instance, Plain.Instance);
        SceneManager.Current.Load("next", LoadMode.Single, () => { });

        Assert.Same(first, Made.Instance);
        Assert.Same(first, first.SeenWhileWaking);
        Assert.Equal("Made(Singleton)", first.Name);

        first.Object.Destroy();
        Assert.Null(Made.Instance);

        Restart();
        Assert.NotNull(Made.Instance);
        Assert.NotSame(plain, Plain.Instance);
    }

    [Fact]
    public void A_placed_singleton_is_never_made_by_asking_and_ends_with_any_of_its_kind()
    {
        Assert.Null(Placed.Instance);
        Assert.Same(Placed.Place(), Placed.Place());

        new SceneObject("second").Add<Placed>().Object.DestroyNow();

        Assert.Null(Placed.Instance);
        Assert.True(Placed.IsDestroy);
    }

    [Fact]
    public void A_scene_singleton_survives_being_asked_for_before_it_wakes()
    {
        var carrier = new SceneObject("first", active: false);
        carrier.Add<Asker>();
        var first = carrier.Add<PerScene>();
        carrier.SetActive(true);

        Assert.True(first.IsAlive);
        Assert.False(new SceneObject("second").Add<PerScene>().IsAlive);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Destroying_an_owner_says_farewell_once_and_then_ends_its_subscriptions(bool everActive)
    {
        var order = new List<string>();
        var owner = new SceneObject("view", active: everActive).Add<View>();
        Disposable.Create(() => order.Add("cut")).AddTo(owner);

        owner.OnDisposeAsObservable().Subscribe(_ =>
        {
            order.Add("farewell");
            owner.Dispose();
        }, _ => order.Add("completed"));

        owner.Object.DestroyNow();
        Disposable.Create(() => order.Add("late")).AddTo(owner);

        Assert.Equal(["farewell", "completed", "cut", "late"], order);
    }

    [Fact]
    public void A_model_lives_on_after_cutting_its_dependants()
    {
        using var model = new Model();
        using var farewells = model.OnDisposeAsObservable().ToLiveList();
        var subscription = new BooleanDisposable().AddTo(model);

        model.DisposeDependency();
        model.DisposeDependency();

        Assert.Equal((2, true, false), (farewells.Count, subscription.IsDisposed, model.IsDisposed));
    }

    [Fact]
    public void Queued_actions_run_one_a_frame_and_delayed_ones_after_their_wait()
    {
        var (service, ran) = (new SceneObject("service").Add<CActionBehaviour>(), new List<string>());
        service.EnqueAction(() => ran.Add("late"), 0.5f);
        service.EnqueAction(() => ran.Add("a"));
        service.EnqueAction(() => ran.Add("b"));

        Tick();
        Assert.Equal(["a"], ran);
        Tick(25);
        Assert.Equal(["a", "b"], ran);
        Tick(10);
        Assert.Equal(["a", "b", "late"], ran);
    }

    [Fact]
    public void Notifications_reach_each_handler_once_until_its_owner_goes()
    {
        var (centre, owner, heard) = (CNotificationCenter.Instance, new SceneObject("owner").Add<View>(), new List<object?>());
        centre.AddHandlerWithAutoDisposal(owner, "key", heard.Add);
        centre.AddHandler(owner, "key", heard.Add);

        centre.PostNotification("key", 1, onMainThread: true);
        centre.PostNotification("key", 2);
        Tick();
        owner.Object.DestroyNow();
        centre.PostNotification("key", 3);

        Assert.Equal([2, 1], heard);
    }

    private sealed class Plain : CSingleton<Plain>;

    private sealed class Placed : Singleton<Placed>;

    private sealed class PerScene : Singletone<PerScene>;

    private sealed class Asker : Component
    {
        protected override void OnCreated() => _ = PerScene.Instance;
    }

    private sealed class Made : CMonoSingleton<Made>
    {
        public Made? SeenWhileWaking { get; private set; }

        protected override void OnCreated() => SeenWhileWaking = Instance;
    }
}
