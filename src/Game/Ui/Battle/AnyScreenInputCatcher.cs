namespace Kav.Ui.Battle;

/// <summary>Tells of every frame in which a key or mouse button goes down, whatever lies under the pointer.</summary>
public sealed class AnyScreenInputCatcher : CMonoSingleton<AnyScreenInputCatcher>
{
    private readonly Subject<Unit> inputEventSubject = new();
    private IDisposable? _putAway;

    public Observable<Unit> OnAnyInputOccuredObservable() => inputEventSubject;

    /// <summary>Gives the next event only, and completes.</summary>
    public Observable<Unit> OnAnyInputOccuredOneTimeObservable() => OnAnyInputOccuredObservable().Take(1);

    /// <summary>Puts something away at the next input after the key or click that is just showing it, or showing it again.</summary>
    /// <param name="putAway">Without it, the object is switched off.</param>
    public void PutAwayAtNextInput(SceneObject shown, Action? putAway = null)
    {
        var shownAt = Time.Frame;

        _putAway?.Dispose();
        _putAway = OnAnyInputOccuredObservable().Where(_ => Time.Frame != shownAt).Take(1)
            .Subscribe(_ => (putAway ?? (() => shown.SetActive(false)))()).AddTo(shown);
    }

    protected override void OnUpdate()
    {
        if (InputState.Current.AnyPressed)
            inputEventSubject.OnNext(default);
    }
}
