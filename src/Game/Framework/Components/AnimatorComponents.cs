using Engine.Animation;

namespace Kav.Framework.Components;

/// <summary>A state to play or a trigger to set, as a template names it.</summary>
public sealed class AnimatorTrigger
{
    public Animator animator = null!;
    public Type type;
    public string trigger = "";

    public enum Type
    {
        State = 0,
        Trigger = 1,
    }

    public void Play()
    {
        if (type == Type.Trigger)
            animator.SetTrigger(trigger);
        else
            animator.Play(trigger, 0);
    }
}

/// <summary>Turns the events of its object's states, written as <c>call="AnimEvent(name)@.3"</c>, into a stream of their names.</summary>
public sealed class ObservableAnimEventTrigger : Component
{
    private readonly Subject<string> onAnimEvent = new();

    public Observable<string> OnAnimEventAsObservable() => onAnimEvent;

    [TemplateMember]
    public void AnimEvent(string eventName) => onAnimEvent.OnNext(eventName);

    protected override void OnDestroyed() => onAnimEvent.OnCompleted();
}

/// <summary>Starts its object's animation at a random point, so that a crowd of copies does not move in step.</summary>
public sealed class StartAnimationAtrandomFeameStartAnimationAtrandomFrame : Component
{
    protected override void OnStarted()
    {
        if (Object.Get<Animator>() is { } animator && (animator.Current?.Name ?? animator.Controller?.DefaultState) is { } state)
            animator.Play(state, Dice.Effects.NextFloat());
    }
}

/// <summary>Opens and closes a portal in turn, to try its two animations.</summary>
public sealed partial class TimeLineTest : Component
{
    /// <summary>Carries an animator with the states "in" and "out".</summary>
    public SceneObject loopObj = null!;

    public Sequence? inObj;
    public int inFrame = 25;
    public int inDisableFrame = 10;
    public bool isPlaying;

    public Task PlayPortal()
    {
        loopObj.Get<Animator>()!.Play(isPlaying ? "out" : "in");
        isPlaying = !isPlaying;
        return Task.CompletedTask;
    }
}
