namespace Engine.Animation;

/// <summary>Code that runs with a state. In a transition the next state is entered first, and the old one exited at its end.</summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator, in AnimatorStateInfo state) { }

    /// <summary>Called in every evaluation between enter and exit, also while the animator's speed is zero.</summary>
    public virtual void OnUpdate(Animator animator, in AnimatorStateInfo state) { }

    public virtual void OnExit(Animator animator, in AnimatorStateInfo state) { }
}

/// <summary>One visit to a state, as it stands now.</summary>
/// <param name="Time">Seconds of the motion played so far; it runs on past the motion's end.</param>
/// <param name="Visit">Differs for each entering, which tells a state from itself when it follows itself.</param>
public readonly record struct AnimatorStateInfo(AnimatorState State, Motion Motion, float Time, int Visit)
{
    public string Name => State.Name;

    /// <summary>1 at the motion's end, and on from there.</summary>
    public float NormalizedTime => Motion.Length > 0 ? Time / Motion.Length : 1;

    public bool IsName(string name) => Name.Equals(name, StringComparison.OrdinalIgnoreCase);
}
