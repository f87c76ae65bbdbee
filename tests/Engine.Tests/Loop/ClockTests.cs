/*
 * Pins down how the loop orders a frame and how each clock measures time. The tests drive the loop
 * by hand with Tick, whose default frame lasts 1/60 second, and read back either a journal or the
 * state of waits and tweens. Time.Scale and Time.BattlePause are shared by the whole engine, so
 * tests set them before ticking. PlaySteps restarts the engine to play the same work twice within
 * one test.
 */
using Engine.Tests.Objects;

namespace Engine.Tests.Loop;

public sealed class ClockTests : EngineTest
{
    [Fact]
    public void A_frame_runs_its_phases_in_the_promised_order()
    {
        // Phase callbacks write their enum names and the recorder's hooks write lower case words
        // into one list, so the expected line shows where each hook falls between the phases.
        var order = new List<string>();
        var recorder = new SceneObject("recorder").Add(new Recorder(order));

        foreach (var phase in Enum.GetValues<FramePhase>())
            Game.On(phase, () => order.Add($"{phase}"));

        After(recorder.NextFrame(), () => order.Add("awaited")).Forget();
        // Destroying at the end of the frame puts the destroyed hook after the EndOfFrame phase
        // and still before Draw.
        After(recorder.EndOfFrame(), recorder.Object.Destroy).Forget();
        Tick(seconds: 0.02f);

        Assert.Equal(
            "Input UiEvents fixed FixedPhysics FixedEnd step StepAnimation StepPhysics lateStep update awaited FramePhysics Animation late Layout EndOfFrame destroyed Draw",
            string.Join(' ', order));
    }

    /// <summary>
    /// Frames are 1/60 second, so the count is 60 divided by the scale: 30 at scale 2, 120 at 0.5.
    /// The unscaled clock needs 60 even at scale 0.
    /// </summary>
    [Theory]
    [InlineData(Clock.Scaled, 1, 60)]
    [InlineData(Clock.Scaled, 2, 30)]
    [InlineData(Clock.Unscaled, 0, 60)]
    [InlineData(Clock.Fixed, 2, 30)]
    [InlineData(Clock.Battle, 0.5f, 120)]
    [InlineData(Clock.Stepped, 1, 60)]
    public void A_second_lasts_as_long_as_its_clock_says(Clock clock, float scale, int frames)
    {
        Time.Scale = scale;
        var wait = Game.Delay(1000, clock).AsTask();
        var tween = Game.Tween(0, 1, 1, clock, _ => { });

        // One frame short, neither may be done; this catches a clock that runs fast as well as one
        // that runs slow.
        Tick(frames - 1);
        Assert.True(!wait.IsCompleted && tween.IsPlaying);
        Tick();
        Assert.True(wait.IsCompleted && !tween.IsPlaying);
    }

    [Fact]
    public void The_battle_clock_stands_until_every_pause_is_let_go_unless_its_owner_knows_better()
    {
        var (plain, stepped) = (Game.Delay(100, Clock.Battle).AsTask(), Game.Delay(100, Clock.Stepped).AsTask());
        var exempt = new NeverPaused().Delay(100, Clock.Battle).AsTask();
        Time.BattlePause.Push();
        Time.BattlePause.Push();
        // Two pushes and one pop leave one pause standing, so the battle wait of 100 ms must
        // outlast the 30 frames. The stepped clock ignores the pause, and the exempt owner says
        // itself that it is not paused.
        Time.BattlePause.Pop();

        Tick(30);
        Assert.Equal([false, true, true], [plain.IsCompleted, stepped.IsCompleted, exempt.IsCompleted]);

        Time.BattlePause.Pop();
        Tick(6);
        Assert.True(plain.IsCompleted);
    }

    [Fact]
    public void A_hitch_is_cut_on_every_clock_but_real_time()
    {
        var before = Time.UtcNow;
        Tick(seconds: 5);

        // The frame is cut to 0.2 seconds, which is 12 steps at 60 a second, while real time and
        // UtcNow take the full 5.
        Assert.Equal((0.2f, 12), (Time.UnscaledDelta, Time.Step));
        Assert.Equal(5, Time.RealTime, 0.001);
        Assert.Equal(5, (Time.UtcNow - before).TotalSeconds, 0.001);
    }

    [Theory]
    [InlineData(30, 1)]
    [InlineData(144, 1)]
    [InlineData(60, 1.6f)]
    [InlineData(7, 0.05f)]
    public void Stepped_work_goes_the_same_way_at_any_frame_rate_and_speed(int framesPerSecond, float speed) =>
        Assert.Equal(PlaySteps(60, 1), PlaySteps(framesPerSecond, speed));

    [Fact]
    public void Frames_with_running_waits_and_tweens_make_no_garbage()
    {
        var owner = new SceneObject("owner").Add<Plain>();
        // A tween of 1000 seconds outlasts the 10100 frames, about 168 seconds, so it is still
        // running while garbage is measured.
        owner.Tween(0, 1, 1000, Clock.Scaled, _ => { });
        owner.Every(50, Clock.Battle).Subscribe(_ => { });

        owner.StartRoutine(async routine =>
        {
            while (true)
                await routine.Delay(30, Clock.Scaled);
        });

        // Warms up first, so that one-time allocations do not count.
        Tick(100);

        Assert.Equal(0, Garbage.Of(() => Tick(10_000)));
    }

    private static async Task After(Wait wait, Action action)
    {
        await wait;
        action();
    }

    private List<string> PlaySteps(int framesPerSecond, float speed)
    {
        // Must come first: the journal holds Time.Step and the waits are drawn from Dice.Rules, so
        // two plays can match only when both start alike.
        Restart();
        Time.Scale = speed;
        var journal = new List<string>();
        var play = Task.WhenAll(Worker("a"), Worker("b"));

        while (!play.IsCompleted)
            Tick(seconds: 1f / framesPerSecond);

        return journal;

        async Task Worker(string name)
        {
            for (var round = 0; round < 20; round++)
            {
                // Both workers draw from the same dice, so waking in a different order would
                // change the later waits too and show in the journal.
                await Game.Delay(Dice.Rules.Range(1, 90), Clock.Battle).AsTask().For(Game);
                var probe = new SceneObject(name).Add(new Probe([], (_, hook) => journal.Add($"{name} {hook} {Time.Step}")));
                probe.Object.Destroy();
            }
        }
    }

    private sealed class NeverPaused : ILifetime, IPausable
    {
        public bool IsAlive => true;

        public bool IsPaused => false;
    }

    private sealed class Recorder(List<string> order) : Component
    {
        protected override void OnFixedStep() => order.Add("fixed");

        protected override void OnStep() => order.Add("step");

        protected override void OnLateStep() => order.Add("lateStep");

        protected override void OnUpdate() => order.Add("update");

        protected override void OnLateUpdate() => order.Add("late");

        protected override void OnDestroyed() => order.Add("destroyed");
    }
}
