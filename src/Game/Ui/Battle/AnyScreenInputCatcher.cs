namespace Kav.Ui.Battle;

/// <summary>Tells of every frame in which a key or mouse button goes down, whatever lies under the pointer.</summary>
public sealed class AnyScreenInputCatcher : CMonoSingleton<AnyScreenInputCatcher>
{
    private readonly Subject<Unit> inputEventSubject = new();

    public Observable<Unit> OnAnyInputOccuredObservable() => inputEventSubject;

    /// <summary>Gives the next event only, and completes.</summary>
    public Observable<Unit> OnAnyInputOccuredOneTimeObservable() => inputEventSubject.Take(1);

    protected override void OnUpdate()
    {
        if (InputState.Current.AnyPressed)
            inputEventSubject.OnNext(default);
    }
}
