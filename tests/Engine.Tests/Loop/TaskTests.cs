/*
 * Checks how waits, routines, tweens and foreign tasks behave when awaited through async methods
 * and tied to an owner. Work usually starts by calling an async method, which runs up to its first
 * unfinished wait; then the test destroys or switches off the owner, or ticks the loop, and looks
 * at the flags and task states left behind.
 */
using Engine.Tests.Objects;

namespace Engine.Tests.Loop;

public sealed class TaskTests : EngineTest
{
    /// <summary>
    /// Made on first use and then kept, so a test refers to one owner throughout. xUnit creates a
    /// new instance of the class for each test, so none is shared.
    /// </summary>
    private Plain Owner => field ??= Game.Scenes.Active.RootNamed("owner").Add<Plain>();

    [Theory]
    [InlineData("delay")]
    [InlineData("step while time stands")]
    [InlineData("tween")]
    [InlineData("other task")]
    public void When_theOwner_dies_its_wait_unwinds_without_an_error(string kind)
    {
        var (wentOn, cleanedUp) = (false, false);
        // At scale 0 the delay, the tween and the battle step cannot finish by themselves, and the
        // other task has no one to complete it. Only the owner's death can end the wait.
        Time.Scale = 0;
        Game.ClaimThread();
        Work().Forget();

        Owner.Object.Destroy();
        Tick();

        Assert.True(cleanedUp && !wentOn);

        async Task Work()
        {
            // Disposed as the method unwinds, which tells a wait that was ended from one that was
            // merely left hanging.
            using var cleanUp = Disposable.Create(() => cleanedUp = true);

            await (kind switch
            {
                "delay" => Owner.Delay(100, Clock.Scaled).AsTask(),
                "tween" => Owner.Tween(0, 1, 1, Clock.Scaled, _ => { }).AsTask(),
                "other task" => new TaskCompletionSource().Task.For(Owner),
                _ => Owner.NextTurn(Clock.Battle).AsTask(),
            });

            wentOn = true;
        }
    }

    [Fact]
    public void A_routine_ends_with_even_a_short_deactivation_while_a_plain_wait_goes_on()
    {
        var finished = false;
        var plain = Owner.Delay(100, Clock.Scaled).AsTask();

        var routine = Owner.StartRoutine(async self =>
        {
            await self.Delay(100, Clock.Scaled);
            finished = true;
        });

        // Off and on again with no frame between: the routine must notice it at once, and its
        // completion counts as success although its body never got past the delay.
        Owner.Object.SetActive(false);
        Owner.Object.SetActive(true);
        Tick(10);

        Assert.True(plain.IsCompletedSuccessfully && routine.Completion.IsCompletedSuccessfully);
        Assert.False(finished);
    }

    [Fact]
    public void Work_on_another_thread_comes_back_to_the_main_loop()
    {
        Game.ClaimThread();
        var work = Work();

        // The continuation is handed back to the loop, so it needs ticks to run; blocking on the
        // task here would hang.
        while (!work.IsCompleted)
            Tick();

        Assert.True(work.IsCompletedSuccessfully);

        async Task Work()
        {
            var main = Environment.CurrentManagedThreadId;
            await Task.Run(() => Thread.Sleep(5)).For(Owner);
            Assert.Equal(main, Environment.CurrentManagedThreadId);
        }
    }

    [Fact]
    public void On_a_manual_clock_background_work_takes_one_frame_however_long_it_takes()
    {
        // The default scheduler keeps the continuation on the thread pool. Tick has to wait out
        // the 50 ms of real time, since the result must be there after one frame.
        var work = Owner.InBackground(() => Task.Delay(50).ContinueWith(_ => 7, TaskScheduler.Default));
        Tick();

        Assert.True(work.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_condition_that_throws_fails_its_waiter_and_a_forgotten_fault_is_logged()
    {
        Owner.Until(() => Time.Frame > 1 ? throw new FormatException("broken") : false).AsTask().Forget();
        var other = Owner.Until(() => Time.Frame > 1).AsTask();
        Tick(3);

        Assert.Equal("broken", TakeError());
        Assert.True(other.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_killed_tween_stays_where_it_is_and_lets_its_waiter_go_on()
    {
        var (value, completed) = (0f, false);
        // After 0.5 seconds of delay, half of the first 60 frames are left for the tween, which
        // takes it to 5 of 10. Killing it frees the waiter but does not call OnComplete.
        var tween = Owner.Tween(0, 10, 1, Clock.Scaled, now => value = now, Ease.Linear).After(0.5f).OnComplete(() => completed = true);
        var waiter = tween.AsTask();

        Tick(60);
        tween.Kill();
        Tick(60);

        Assert.Equal(5, value, 0.01f);
        Assert.True(waiter.IsCompletedSuccessfully && !completed);
    }

    [Fact]
    public void Every_ease_runs_from_0_to_1_without_a_jump()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            var values = Enumerable.Range(0, 1001).Select(step => ease.At(step / 1000f)).ToList();

            Assert.Equal((0, 1), (values[0], values[^1]));
            // Samples are 0.001 apart, so a change below 0.02 allows a slope of up to 20. Values
            // outside 0 to 1 are allowed, as only the ends and the jumps are checked.
            Assert.True(values.Zip(values.Skip(1), (a, b) => Math.Abs(b - a)).Max() < 0.02f, $"{ease} jumps");
        }
    }
}
