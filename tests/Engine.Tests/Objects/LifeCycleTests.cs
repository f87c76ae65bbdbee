/*
 * Records the hooks of Probe components in one journal and compares the whole text, so a missing,
 * extra or misplaced hook fails the test. Watch creates an object with a probe on it, the test
 * then switches, destroys, loads or ticks, and Journal returns what was written since it was last
 * called. Because reading also clears, a bare call to Journal drops the entries of the set-up.
 */
namespace Engine.Tests.Objects;

public sealed class LifeCycleTests : EngineTest
{
    private readonly List<string> _journal = [];

    [Fact]
    public void A_component_wakes_inside_the_call_and_starts_before_its_first_update()
    {
        var probe = Watch("a");
        Assert.Equal("a:created a:enabled", Journal());

        // Setting what is already set must bring no hook; the next journal would show a second
        // "enabled".
        probe.Object.SetActive(true);
        probe.Enabled = true;
        Tick(2);
        Assert.Equal("a:started a:update a:update", Journal());

        probe.Object.SetActive(false);
        probe.Object.SetActive(true);
        Tick();
        // Waking again does not start again: "started" comes once in the life of a component.
        Assert.Equal("a:disabled a:enabled a:update", Journal());
    }

    [Fact]
    public void What_is_hidden_in_its_first_frame_does_not_start_and_what_never_woke_gets_no_hook()
    {
        Watch("hidden").Object.SetActive(false);
        Watch("asleep", active: false).Object.Destroy();
        Tick(2);

        Assert.Equal("hidden:created hidden:enabled hidden:disabled", Journal());
    }

    [Fact]
    public void A_destroyed_object_is_gone_at_once_and_its_hooks_come_at_the_end_of_the_frame()
    {
        var root = new SceneObject("root");
        var probe = Watch("a", root);
        var child = Watch("b", probe.Object);
        var subject = new Subject<int>();
        subject.Subscribe(_ => _journal.Add("heard")).AddTo(child);
        Journal();

        probe.Object.Destroy();

        // The references are not null in C#; the engine's own equality treats a destroyed
        // component as null, already before the hooks have run.
        Assert.True(probe == null && child == null && child!.Object == null);
        Assert.False(Alive.Is(probe));
        Assert.Empty(root.Children);
        Assert.Null(root.InChildren<Probe>(includeInactive: true));
        Assert.Empty(Journal());

        Tick();
        subject.OnNext(1);
        // Children go before their parent. "heard" is missing because the subscription ended with
        // the child it was tied to.
        Assert.Equal("b:disabled b:destroyed a:disabled a:destroyed", Journal());
    }

    [Fact]
    public void A_callback_that_throws_is_logged_with_its_path_and_the_frame_goes_on()
    {
        // The assertion throws out of the update hook. This object is older than the good one, so
        // the good update shows that the loop went on after the failure.
        new SceneObject("bad", new SceneObject("root")).Add(new Probe([], (_, hook) => Assert.NotEqual("update", hook)));
        Watch("good");
        Tick();

        Assert.Contains("root/bad", TakeError());
        Assert.Contains("good:update", Journal());
    }

    [Fact]
    public void Components_may_switch_each_other_while_the_updates_run()
    {
        Probe second = null!;
        // The question mark is needed because the first probe's hooks already run here, before
        // second is assigned. Later its update switches second off ahead of second's own turn in
        // the same frame, so second never updates.
        new SceneObject("first").Add(new Probe([], (self, hook) => second?.Object.SetActive(hook != "update" && self.Enabled)));
        second = Watch("second");
        Watch("third");
        Tick();
        Journal();

        Tick();
        Assert.Equal("third:update", Journal());
    }

    [Fact]
    public void A_single_load_drops_all_but_what_is_kept_and_wakes_the_new_scene_stage_by_stage()
    {
        Watch("kept").Object.KeepAcrossScenes();
        Game.Scenes.Load("extra", LoadMode.Additive, () => Watch("old"));
        Tick();
        Journal();

        var scene = Game.Scenes.Load("next", LoadMode.Single, () => _ = (Watch("a"), Watch("b")));

        // Inside a load, waking waits until the builder is done: both are created before either is
        // enabled, unlike a lone Watch, which does both at once. The old scene's hooks come before
        // them, with no tick needed.
        Assert.Equal("old:disabled old:destroyed a:created b:created a:enabled b:enabled", Journal());
        Assert.Equal(["a", "b"], scene.Roots.Select(root => root.Name));
        Assert.Equal("kept", Game.Scenes.FindFirst<Probe>()!.Name);
    }

    [Fact]
    public void A_scene_that_fails_to_build_leaves_the_old_one_standing()
    {
        var old = Watch("old");

        // The tuple is evaluated from left to right, so "new" exists already when the parse throws
        // and has to be cleared away again.
        Assert.Throws<FormatException>(() => Game.Scenes.Load("broken", LoadMode.Single, () => _ = (Watch("new"), int.Parse("x"))));
        Tick();

        Assert.Equal([old], Game.Scenes.FindAll<Probe>(includeInactive: true));
    }

    [Fact]
    public void Quitting_tells_everyone_before_it_destroys_anyone()
    {
        _ = (Watch("a"), Watch("b"));
        Journal();

        Game.Dispose();

        // Objects are destroyed in the reverse of their creation, but only after both have heard
        // of the quit.
        Assert.Equal("a:quit b:quit b:disabled b:destroyed a:disabled a:destroyed", Journal());
    }

    [Fact]
    public void A_pool_refuses_a_second_return_and_passes_over_the_destroyed()
    {
        var pool = new ObjectPool<Plain>(() => new SceneObject("made", active: false).Add<Plain>());
        var (first, second) = (pool.Take(), pool.Take());

        Assert.Equal([true, true, false], [pool.Return(first), pool.Return(second), pool.Return(second)]);
        first.Object.Destroy();

        // The destroyed first one still lay in the pool, so it must be skipped, and the next Take
        // has to make a new object.
        Assert.Same(second, pool.Take());
        Assert.NotSame(second, pool.Take());
    }

    private Probe Watch(string name, SceneObject? parent = null, bool active = true) =>
        new SceneObject(name, parent, active).Add(new Probe(_journal));

    private string Journal()
    {
        var text = string.Join(' ', _journal);
        _journal.Clear();
        return text;
    }
}
