namespace Quillmarsh.Corvane;

/// <summary>The base of long-lived services: a queue that runs one action a frame, and life-cycle steps to override.</summary>
public class CActionBehaviour : Component
{
    private readonly Queue<Action?> ActionList = [];
    private readonly Queue<CDelayAction> DelayActionList = [];

    public void EnqueAction(Action? action) => ActionList.Enqueue(action);

    /// <summary>Queues the action once that many scaled seconds have passed, unless the object is deactivated first.</summary>
    public void EnqueAction(Action? action, float delay) => DelayActionList.Enqueue(new CDelayAction(action, delay));

    protected virtual void OnAwakeAction() { }

    protected virtual void OnEnableAction() { }

    protected virtual void OnStartAction() { }

    protected virtual void OnDisableAction() { }

    protected virtual void OnDestroyAction() => CNotificationCenter.Instance.RemoveHandler(this);

    protected virtual void OnUpdateAction()
    {
        if (ActionList.TryDequeue(out var action))
            action?.Invoke();

        if (DelayActionList.TryDequeue(out var delayed))
            StartDelay(delayed);
    }

    protected override void OnCreated() => OnAwakeAction();

    protected override void OnEnabled() => OnEnableAction();

    protected override void OnStarted() => OnStartAction();

    protected override void OnUpdate() => OnUpdateAction();

    protected override void OnDisabled() => OnDisableAction();

    protected override void OnDestroyed() => OnDestroyAction();

    private void StartDelay(CDelayAction delayed) => this.StartRoutine(async routine =>
    {
        await routine.DelaySeconds(delayed.delaySecond, Clock.Scaled);
        EnqueAction(delayed.action);
    });

    private sealed record CDelayAction(Action? action, float delaySecond);
}
