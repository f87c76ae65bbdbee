/*
 * Covers callbacks that change the engine's state while the engine is still walking through it: a
 * release that unloads a scene, a trigger event that switches off its own collider, a state exit
 * that starts another state, and a pause hook that writes settings. Each test sets up one such
 * callback, sets it off, and checks that the outer operation neither loses work nor carries on
 * with something outdated.
 */
using Engine.Animation;
using Engine.Physics;

namespace Engine.Tests.Loop;

/// <summary>Callbacks that pull the ground from under the code that is calling them.</summary>
public sealed class InterruptionTests : EngineTest
{
    [Fact]
    public void What_a_hook_destroys_after_unloading_a_scene_is_still_released()
    {
        var (extra, released) = (SceneManager.Current.Load("extra", LoadMode.Additive, () => { }), false);
        var (first, second) = (new SceneObject("first"), new SceneObject("second"));
        second.Own(Disposable.Create(() => released = true));

        // This runs while first is being released, so the unload and the second destruction are
        // both nested in that work. The second object's release must still be reached within the
        // two frames.
        first.Own(Disposable.Create(() =>
        {
            SceneManager.Current.Unload(extra);
            second.Destroy();
        }));

        first.Destroy();
        Tick(2);

        Assert.True(released);
    }

    [Fact]
    public void A_trigger_that_its_first_hit_has_spent_hits_no_second_in_that_step()
    {
        var (shot, hits) = (new SceneObject("shot").Add(new CircleCollider { IsTrigger = true }), 0);
        new SceneObject("one").Add<CircleCollider>();
        new SceneObject("two").Add<CircleCollider>();
        // The increment makes the comparison false, so the first hit counts itself and switches
        // the shot off in one expression. Both targets lie at the origin like the shot, so both
        // overlaps exist in the same step and the second must be dropped.
        shot.Entered += _ => shot.Object.SetActive(++hits == 0);

        Tick(2);

        Assert.Equal(1, hits);
    }

    [Fact]
    public void A_state_that_an_exit_behaviour_has_overtaken_is_not_entered()
    {
        var (controller, entered) = (new AnimatorController("unit"), new List<string>());

        foreach (var name in new[] { "cast", "run", "die" })
            controller.States.Add(new AnimatorState(name, new Motion(name, 1)) { Behaviours = { () => new DiesOfCasting(entered) } });

        var animator = new SceneObject("unit").Add(new Animator { Controller = controller });
        animator.Play("cast");
        // Leaving "cast" makes its behaviour play "die" before "run" is entered, so the outer Play
        // has to notice it was overtaken.
        animator.Play("run");

        Assert.Equal(["cast", "die"], entered);
    }

    [Fact]
    public void Putting_the_window_away_is_told_once_and_what_is_set_then_is_on_the_disk_without_another_frame()
    {
        var listener = new SceneObject("listener").Add<PauseListener>();

        Game.SetApplicationPaused(true);
        Game.SetApplicationPaused(true);
        // The file is read with no Tick in between, so the pause call itself must have written
        // what the hook set.
        Assert.Contains("away", File.ReadAllText(DataFolder.Current.PathOf(Settings.FileName)));

        Game.SetApplicationPaused(false);
        Assert.Equal([true, false], listener.Heard);
    }

    private sealed class DiesOfCasting(List<string> entered) : StateBehaviour
    {
        public override void OnEnter(Animator animator, in AnimatorStateInfo state) => entered.Add(state.Name);

        public override void OnExit(Animator animator, in AnimatorStateInfo state)
        {
            // Only leaving "cast" redirects; without the check, leaving another state would start
            // "die" as well.
            if (state.IsName("cast"))
                animator.Play("die");
        }
    }

    private sealed class PauseListener : Component
    {
        public List<bool> Heard { get; } = [];

        protected override void OnApplicationPause(bool paused)
        {
            Heard.Add(paused);
            Settings.Current.Set("window", paused ? "away" : "back");
        }
    }
}
