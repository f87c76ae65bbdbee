using System.Diagnostics;
using Kav.App;
using Kav.Features.Tutorial;

namespace Benchmarks;

/// <summary>
/// From the start of the process to the title, and on to a lobby that takes input, for a new player who taps at once.
/// Frames come at a monitor's pace, so fades count; the window and its drawing do not.
/// </summary>
public sealed class GameStartUp : IQuickBenchmark
{
    private static readonly TimeSpan Frame = TimeSpan.FromSeconds(1.0 / 60);
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(30);

    public IEnumerable<Reading> Measure() => FreshProcess.Measure(this, Start);

    private static IEnumerable<Reading> Start()
    {
        using var loop = new GameLoop(TimeProvider.System);

        (UIPrologueView.IsPrologueSeen, Preferences.UserAgreement) = (true, true);
        EntryTutorialManager.Instance.SkipsUnasked = true;
        GameStart.Run();

        return
        [
            new("start_to_title", RunUntil(loop, () => Panel_Login.Opened != null), "ms"),
            new("start_to_lobby", RunUntil(loop, IsInLobby), "ms"),
        ];
    }

    private static bool IsInLobby() => CSceneModel.Current is { CurrentSceneType: SceneType.Lobby, Switching.IsCompleted: true };

    private static double RunUntil(GameLoop loop, Func<bool> isThere)
    {
        for (var last = Frame; !isThere();)
        {
            var start = Stopwatch.GetTimestamp();

            if (FreshProcess.Age > Longest)
                throw new TimeoutException("The game has not got there.");

            loop.Tick((float)last.TotalSeconds);

            if (Frame - Stopwatch.GetElapsedTime(start) is { Ticks: > 0 } rest)
                Thread.Sleep(rest);

            last = Stopwatch.GetElapsedTime(start);
        }

        return FreshProcess.Age.TotalMilliseconds;
    }
}
