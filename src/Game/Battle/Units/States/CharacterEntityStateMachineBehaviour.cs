using Engine.Animation;

namespace Kav.Battle.Units.States;

/// <summary>
/// A unit's mind while one state of its animator plays. It thinks only while the unit runs, and no more once it has decided to leave.
/// </summary>
public abstract class CharacterEntityStateMachineBehaviour : StateBehaviour
{
    private bool didInit;
    private bool didChangedState;
    private bool didCallAnimationEndEvent;

    /// <summary>The unit that the animator moves; for a persona's animator, its hero.</summary>
    protected CharacterEntity entity { get; private set; } = null!;

    /// <summary>The length of the state's clip in seconds.</summary>
    protected float Length { get; private set; }

    /// <summary>The dead decide nothing. States that stage something go on for them.</summary>
    protected virtual bool NeedsLife => true;

    /// <summary>Whether the unit first catches up with its model's root.</summary>
    protected virtual bool SyncsRoot => NeedsLife;

    private bool CanThink => !entity.IsPaused && (entity.IsAlive || !NeedsLife);

    public void InitializeState(CharacterEntity unit) => entity = unit;

    public sealed override void OnEnter(Animator animator, in AnimatorStateInfo state)
    {
        (didInit, didChangedState, didCallAnimationEndEvent, Length) = (false, false, false, state.Motion.Length);

        if (CanThink)
            Start();
    }

    public sealed override void OnUpdate(Animator animator, in AnimatorStateInfo state)
    {
        // A state that is fading out has had its say.
        if (!CanThink || animator.Next is { } next && next.Visit != state.Visit)
            return;

        if (!didInit)
            Start();

        if (didChangedState)
            return;

        OnUpdate();

        if (state.NormalizedTime < 1 || didCallAnimationEndEvent)
            return;

        didCallAnimationEndEvent = true;
        OnAnimationEnd();
    }

    public sealed override void OnExit(Animator animator, in AnimatorStateInfo state) => OnExit();

    /// <summary>Called once in each play, as soon as the unit is not paused.</summary>
    protected virtual void OnInit() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnAnimationEnd() { }

    /// <summary>Paused or not, dead or alive.</summary>
    protected virtual void OnExit() { }

    protected void SetAsTransitionState() => didChangedState = true;

    protected void Leave(string trigger)
    {
        entity.SetAITrigger(trigger);
        SetAsTransitionState();
    }

    /// <summary>Leaves for the player's order, if there is one.</summary>
    protected bool Obey()
    {
        if (entity.HasStrategy)
            Leave(UnitParameters.TacticsMove);

        return entity.HasStrategy;
    }

    /// <summary>Leaves for the next normal attack, if there is one and somebody to use it on.</summary>
    protected bool Attack() => didChangedState = entity.TryAttack();

    private void Start()
    {
        didInit = true;

        if (SyncsRoot)
            entity.SyncTransform();

        OnInit();
    }
}
