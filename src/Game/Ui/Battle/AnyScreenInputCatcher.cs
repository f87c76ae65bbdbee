namespace Kav.Ui.Battle;

/// <summary>Tells of every frame in which a key or mouse button goes down, whatever lies under the pointer.</summary>
public sealed class AnyScreenInputCatcher : CMonoSingleton<AnyScreenInputCatcher>
{
    private readonly Subject<Unit> inputEventSubject = new();

    public Observable<Unit> OnAnyInputOccuredObservable() => inputEventSubject;

    /// <summary>Gives the next event only, and completes.</summary>
    public Observable<Unit> OnAnyInputOccuredOneTimeObservable() => OnAnyInputOccuredObservable().Take(1);

    /// <summary>Puts a box away at the next input after the key or click that is just opening it.</summary>
    public void PutAwayAtNextInput(SceneObject box)
    {
        var openedAt = Time.Frame;
        OnAnyInputOccuredObservable().Where(_ => Time.Frame != openedAt).Take(1).Subscribe(_ => box.SetActive(false)).AddTo(box);
    }

    protected override void OnUpdate()
    {
        if (InputState.Current.AnyPressed)
            inputEventSubject.OnNext(default);
    }
}
