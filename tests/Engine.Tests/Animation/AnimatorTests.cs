/*
 * Runs an animator with two states, a looping Idle and a Strike of one second, and compares what
 * happens with a journal. The constructor builds the controller and enters Idle; each test then
 * sets parameters or plays states and ticks frames of 1/60 second. Noting writes "+" and "-" for
 * entering and leaving a state, and the animator's events add their names to the same list, so
 * that the list shows the order across both.
 */
using Engine.Animation;

namespace Engine.Tests.Animation;

public sealed class AnimatorTests : EngineTest
{
    private readonly List<string> _journal = [];
    private readonly Animator _animator;

    public AnimatorTests()
    {
        var controller = new AnimatorController("fighter") { DefaultState = "Idle", Parameters = { ["strike"] = 0, ["armed"] = 1 } };
        controller.States.Add(State("Idle", new Motion("idle", 0.5f, loops: true, [new(0.25f, "breath")])));
        controller.States.Add(State("Strike", new Motion("strike", 1, events: [new(0, "shout"), new(0.4f, "hit")])));
        controller.Find("Strike")!.Transitions.Add(new("Idle") { ExitTime = 1 });
        // Strike needs both the trigger and "armed", which starts at 1 and so counts as true. As
        // this holds from any state, Strike can also follow itself.
        controller.AnyStateTransitions.Add(new("Strike", new("strike", ConditionKind.Trigger), new("armed", ConditionKind.True)));

        _animator = new SceneObject("unit").Add(new Animator { Controller = controller, Clock = Clock.Stepped });
        _animator.EventPassed += passed => _journal.Add(passed.Name);
        Tick();
        // The first tick enters Idle, and what that wrote must not count in the tests.
        _journal.Clear();
    }

    [Fact]
    public void A_trigger_waits_for_its_transition_which_enters_the_next_state_before_it_leaves_the_old()
    {
        _animator.SetBool("armed", false);
        _animator.SetTrigger("strike");
        Tick(3);
        _animator.SetBool("armed", true);

        Tick();
        // The trigger has outlasted three frames without its second condition, and is used up by
        // the transition that it starts.
        Assert.Equal(("Idle", "Strike", false), (_animator.Current?.Name, _animator.Next?.Name, _animator.GetBool("strike")));

        // 62 frames are 1.03 seconds, just past the second that Strike lasts, so its exit at 1 has
        // led back to Idle.
        Tick(62);
        Assert.Equal(["+Strike", "shout", "-Idle", "hit", "+Idle", "-Strike"], _journal);
    }

    [Fact]
    public void A_state_that_follows_itself_passes_its_events_once_a_visit()
    {
        for (var blow = 0; blow < 3; blow++)
        {
            _animator.SetTrigger("strike");
            // 50 frames are 0.83 seconds: past the hit at 0.4 but short of the exit at 1, so that
            // the next trigger finds Strike still playing.
            Tick(50);
        }

        Assert.Equal(3, _journal.Count(entry => entry == "hit"));
        Assert.Equal(3, _journal.Count(entry => entry == "+Strike"));
    }

    [Fact]
    public void A_loop_runs_on_past_one_and_misses_no_event_in_a_long_leap()
    {
        // 1.5 seconds of a motion of 0.5 are three rounds. The time is not wrapped back to between
        // 0 and 1, and each round passes its one event.
        _animator.Evaluate(1.5f);

        Assert.Equal(3, _animator.Current!.Value.NormalizedTime, 0.001f);
        Assert.Equal(["breath", "breath", "breath"], _journal);
    }

    [Fact]
    public void Playing_what_plays_does_not_restart_it_unless_asked_and_an_override_takes_the_slot_of_its_name()
    {
        _animator.Override(new Motion("STRIKE", 2));
        _animator.Play("Strike");
        // 30 frames are half a second, a quarter of the new motion's two seconds; the motion of
        // one second would stand at 0.5. The names differ in case and still match.
        Tick(30);

        _animator.Play("Strike");
        Assert.Equal(0.25f, _animator.Current!.Value.NormalizedTime, 0.001f);

        _animator.Play("Strike", 0);
        Assert.Equal(0, _animator.Current!.Value.NormalizedTime);
    }

    [Fact]
    public void What_it_does_not_know_is_logged_once_and_holds_nobody_up()
    {
        var waits = new[] { _animator.PlayAsync("Dance"), _animator.PlayAsync("Dance") };

        Assert.All(waits, wait => Assert.True(wait.IsCompletedSuccessfully));
        Assert.Single(Logged.Warnings);
    }

    [Theory]
    [InlineData(false, "Strike")]
    [InlineData(true, "Idle")]
    public void It_keeps_its_state_while_inactive_unless_it_is_to_reset(bool reset, string state)
    {
        // Since "armed" starts out true and is set to false here, it reads true afterwards only if
        // the parameters were reset. That is why the last assertion can compare it with the reset
        // flag itself.
        _animator.ResetOnDisable = reset;
        _animator.SetBool("armed", false);
        var wait = _animator.PlayAsync("Strike");

        _animator.Object.SetActive(false);
        // Longer than Strike lasts, so a state that ran on while inactive would have gone back to
        // Idle.
        Tick(100);
        _animator.Object.SetActive(true);
        Tick();

        Assert.True(wait.IsCompletedSuccessfully);
        Assert.Equal((state, reset), (_animator.Current?.Name, _animator.GetBool("armed")));
    }

    /// <summary>
    /// Both ends of the range belong to it, and it counts in numbers: 10 follows 9 without padding.
    /// </summary>
    [Fact]
    public void A_pattern_stands_for_a_family_of_states() =>
        Assert.Equal(["hit_9_loop", "hit_10_loop"], AnimatorController.Family("hit_{9..10}_loop"));

    private AnimatorState State(string name, Motion motion) => new(name, motion) { Behaviours = { () => new Noting(_journal) } };

    private sealed class Noting(List<string> journal) : StateBehaviour
    {
        public override void OnEnter(Animator animator, in AnimatorStateInfo state) => journal.Add($"+{state.Name}");

        public override void OnExit(Animator animator, in AnimatorStateInfo state) => journal.Add($"-{state.Name}");
    }
}
