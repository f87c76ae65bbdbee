using Kav.App;
using static Kav.App.LoginTaskStatus;
using static Kav.App.LoginTaskType;

namespace Game.Tests.App;

public sealed class LoginProcessTests
{
    private readonly List<LoginTaskType> _runs = [];

    private static LoginProcessManager Process => LoginProcessManager.Instance;

    [Fact]
    public void A_task_that_throws_ends_in_a_dialog_and_a_new_beginning()
    {
        using var game = new HeadlessGame();
        using var log = new LogRecorder();

        UiBoot.RunStandalone();
        Process.Initialize(
            [Step(ClearAssets, _ => Succeeded), Step(LoadCatalog, run => run == 1 ? throw new InvalidOperationException() : Succeeded)]);
        game.Pilot.Tap("\"OK\"");
        game.Pilot.RunUntil(() => Process.IsTasksCompleted);

        Assert.Equal([ClearAssets, LoadCatalog, ClearAssets, LoadCatalog], _runs);
        Assert.Single(log.Errors);
    }

    [Theory]
    [InlineData(Retry, 2, true)]
    [InlineData(Failed, 1, false)]
    public void A_task_can_ask_for_another_try_or_stop_the_login(LoginTaskStatus first, int runs, bool completes)
    {
        using var game = new HeadlessGame();

        Process.Initialize([Step(LoadTables, run => run == 1 ? first : Succeeded)]);
        game.Pilot.Run(1);

        Assert.Equal((runs, completes), (_runs.Count, Process.IsTasksCompleted));
    }

    [Fact]
    public void After_a_restart_the_outcome_of_the_abandoned_run_does_not_count()
    {
        using var game = new HeadlessGame();
        TaskCompletionSource<LoginTaskStatus>[] outcomes = [new(), new()];

        Process.Initialize([new ScriptedTask<Unit>(LoadTables, run => outcomes[run - 1].Task)]);
        Process.RestartProcess();
        outcomes[0].SetResult(Succeeded);
        game.Pilot.Run(1);
        Assert.False(Process.IsTasksCompleted);

        outcomes[1].SetResult(Succeeded);
        game.Pilot.RunUntil(() => Process.IsTasksCompleted);
    }

    private ScriptedTask<Unit> Step(LoginTaskType type, Func<int, LoginTaskStatus> outcome) => new(type, run =>
    {
        _runs.Add(type);
        return Task.FromResult(outcome(run));
    });

    // Generic only so that the game, which finds its tasks by type, passes it over.
    private sealed class ScriptedTask<TUnused>(LoginTaskType step, Func<int, Task<LoginTaskStatus>> outcome) : LoginTask
    {
        private int _count;

        public override LoginTaskType type => step;

        protected override Task<LoginTaskStatus> OnRunAsync() => outcome(++_count);
    }
}
