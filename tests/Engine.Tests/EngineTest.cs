namespace Engine.Tests;

/// <summary>Gives each test a clean engine, and fails it if an error was logged that it did not take.</summary>
public abstract class EngineTest : IDisposable
{
    protected const float Frame = 1f / 60;

    protected EngineTest() => Log.PrintFrom = LogLevel.None;

    /// <summary>The test runner swaps the thread's context between constructor and test, so this takes it back.</summary>
    protected GameLoop Game
    {
        get
        {
            field.ClaimThread();
            return field;
        }

        private set;
    } = new();

    protected LogRecorder Logged { get; } = new();

    public void Dispose()
    {
        Game.Dispose();
        Logged.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(Logged.Errors);
    }

    protected void Tick(int frames = 1, float seconds = Frame)
    {
        for (var frame = 0; frame < frames; frame++)
            Game.Tick(seconds);
    }

    /// <summary>Ends the engine and starts another, as quitting and starting the program would.</summary>
    protected void Restart(string? dataFolder = null) => Game = new GameLoop(dataFolder: dataFolder);

    /// <summary>The one error that has been logged, which no longer counts against the test.</summary>
    protected string TakeError()
    {
        var error = Assert.Single(Logged.Errors);
        Logged.Clear();
        return error.Message;
    }
}
