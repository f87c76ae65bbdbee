using Engine.Hosting;
using Kav.DevTools.Samples;

namespace Game.Tests.Classic;

/// <summary>A logged-in player before one of the older screens, as its sample opens it.</summary>
internal sealed class ClassicVisit : IDisposable
{
    private readonly LogRecorder _log = new();

    public ClassicVisit(string sample)
    {
        UiBoot.RunStandalone();
        Pilot.Finish(TypeFinder.Make<IScreenSample>().Single(other => other.Key == sample).Open());
        Pilot.Run(1);
    }

    public HeadlessGame Game { get; } = new();

    public Pilot Pilot => Game.Pilot;

    public CUserInfo User => Game.User;

    public static bool Sees(string selector) => Sight.Find(selector) != null;

    public static string Text(string selector) => string.Join(' ', Sight.TextsOf(Sight.Find(selector)!));

    /// <summary>Taps each in turn, and lets what follows play out.</summary>
    public void Tap(params string[] selectors)
    {
        foreach (var selector in selectors)
        {
            Pilot.Tap(selector);
            Pilot.Run(1.2f);
        }
    }

    public void Back()
    {
        Pilot.Strike(Key.Escape);
        Pilot.Run(0.6f);
    }

    public void Dispose()
    {
        var (errors, locks) = (_log.Errors.ToList(), InputLock.Current.Count);

        Game.Dispose();
        _log.Dispose();
        Assert.Empty(errors);
        Assert.Equal(0, locks);
    }
}
