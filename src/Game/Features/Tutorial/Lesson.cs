namespace Kav.Features.Tutorial;

/// <summary>
/// One scripted sequence of the tutorial: the owner of its waits, and of all that it holds or shows. It ends with its scene at the latest,
/// and however it ends, everything is given back.
/// </summary>
internal sealed class Lesson : ILifetime, IDisposable
{
    private const int StillFrames = 3;

    // Canvas units a second: above what a button's idle pulse moves its middle, at any frame rate.
    private const float StillSpeed = 30;

    private readonly SceneObject _inScene = new(nameof(Lesson));
    private readonly Stack<IDisposable> _held = [];

    public bool IsAlive => _inScene != null;

    /// <summary>Runs <paramref name="giveBack"/> once: when the answer is disposed, or else when the lesson ends.</summary>
    public IDisposable Hold(Action giveBack) => Hold(Disposable.Create(giveBack));

    /// <summary>The object goes when the lesson ends, if it has not gone by then.</summary>
    public SceneObject Own(SceneObject shown)
    {
        Hold(shown.Destroy);
        return shown;
    }

    /// <summary>Ends the lesson early when something happens.</summary>
    public void EndOn<T>(Observable<T> events) => Hold(events.Subscribe(_ => Dispose()));

    /// <summary>Listens from this call on, and ends in the frame of the first event.</summary>
    public Wait Next<T>(Observable<T> events)
    {
        var hasHappened = false;

        Hold(events.Take(1).Subscribe(_ => hasHappened = true));
        return this.Until(() => hasHappened);
    }

    /// <summary>Ends when no loading screen, dialog or popup lies over the screen.</summary>
    public Wait ScreenIsFree() => this.Until(static () =>
        CSceneModel.Current.Switching.IsCompleted && !InputLock.Current.IsLocked && !UiManager.Instance.HasOpenPopups);

    /// <summary>Waits until an element has come to rest: spotlight and arrow stay where it was found.</summary>
    /// <returns>The element.</returns>
    public async Task<UiRect> AtRest(UiRect target)
    {
        var place = target.CanvasBounds;

        for (var still = 0; still < StillFrames;)
        {
            await this.NextFrame();
            (var before, place) = (place, target.CanvasBounds);
            still = Vector2.Distance(before.Centre, place.Centre) <= StillSpeed * Time.UnscaledDelta ? still + 1 : 0;
        }

        return target;
    }

    public void Dispose()
    {
        _inScene.Destroy();

        while (GameLoop.IsRunning && _held.TryPop(out var held))
            Log.Guard(held.Dispose);
    }

    private IDisposable Hold(IDisposable held)
    {
        _held.Push(held);
        return held;
    }
}
