using Kav.App;
using Kav.Features.Tutorial;
using Kav.Framework;

namespace Kav;

/// <summary>
/// The way from the title towards the lobby, played without window, sound or save while the driver opens the window. It leaves the code
/// compiled, so that the real game gets there sooner, and must end before that begins.
/// </summary>
internal sealed class Rehearsal : IDisposable
{
    private readonly Task _playing;
    private volatile bool _isOver;

    public Rehearsal() => _playing = Task.Run(Play);

    /// <summary>Breaks it off.</summary>
    public void Dispose()
    {
        _isOver = true;
        _playing.Wait();
    }

    private void Play()
    {
        try
        {
            using var loop = new GameLoop();

            (UIPrologueView.IsPrologueSeen, Preferences.UserAgreement) = (true, true);
            EntryTutorialManager.Instance.SkipsUnasked = true;
            GameStart.Run();

            while (!_isOver)
                loop.Tick(1f / 60);
        }
        catch (Exception fault)
        {
            // It will fail again in the game, which can tell the player of it.
            Log.Fault(fault);
        }
    }
}
