namespace Engine.Animation;

/// <summary>Runs a controller's states on its object. An unknown state or parameter is logged once and otherwise ignored.</summary>
public sealed partial class Animator : Component
{
    private readonly Dictionary<string, float> _parameters = [];
    private readonly Dictionary<string, Motion> _overrides = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<AnimatorState, StateBehaviour[]> _behaviours = [];
    private HashSet<string>? _reported;

    /// <summary>Setting it starts anew, with new behaviours.</summary>
    public AnimatorController? Controller
    {
        get;
        set
        {
            field = value;
            _behaviours.Clear();

            foreach (var state in value?.States ?? [])
                _behaviours[state] = [.. state.Behaviours.Select(make => make())];

            Reset();
        }
    }

    /// <summary>
    /// The time that the animator runs on. On the battle's two clocks it is evaluated in each step, on all others once a frame.
    /// </summary>
    public Clock Clock { get; set; } = Clock.Scaled;

    public float Speed { get; set; } = 1;

    /// <summary>Whether it forgets its state and parameters when its object is deactivated, as pooled units must.</summary>
    public bool ResetOnDisable { get; set; }

    /// <summary>The state that plays, or during a transition the one being left.</summary>
    public AnimatorStateInfo? Current { get; private set; }

    /// <summary>During a transition, the state being entered.</summary>
    public AnimatorStateInfo? Next { get; private set; }

    public bool IsInTransition => Next is not null;

    /// <summary>How far a transition has come, from 0 to 1.</summary>
    public float Blend => Next is null ? 0 : _transitionSeconds <= 0 ? 1 : Math.Min(_transitionElapsed / _transitionSeconds, 1);

    /// <summary>Called for each event on a motion as play passes it.</summary>
    public event Action<MotionEvent>? EventPassed;

    internal bool IsListed { get; set; }

    public bool HasState(string name) => Controller?.Find(name) is not null;

    /// <summary>Whether that state plays and is not being left, or is being entered.</summary>
    public bool IsPlaying(string name) => (Next ?? Current)?.IsName(name) == true;

    /// <summary>From its next entering on, a state whose motion has the same name, case ignored, plays this one.</summary>
    public void Override(Motion motion) => Override(motion.Name, motion);

    public void Override(string motionName, Motion motion) => _overrides[motionName] = motion;

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);

    public void SetInteger(string name, int value) => SetFloat(name, value);

    /// <summary>Sets a trigger, which stays set until a transition takes it.</summary>
    public void SetTrigger(string name) => SetFloat(name, 1);

    public void ResetTrigger(string name) => SetFloat(name, 0);

    public void SetFloat(string name, float value)
    {
        if (_parameters.ContainsKey(name))
            _parameters[name] = value;
        else
            ReportUnknown("parameter", name);
    }

    public bool GetBool(string name) => GetFloat(name) != 0;

    public int GetInteger(string name) => (int)GetFloat(name);

    public float GetFloat(string name)
    {
        if (!_parameters.TryGetValue(name, out var value))
            ReportUnknown("parameter", name);

        return value;
    }

    /// <summary>This animator's own behaviours of a type, in the order of their states.</summary>
    public IEnumerable<T> Behaviours<T>() => _behaviours.Values.SelectMany(behaviours => behaviours).OfType<T>();

    /// <summary>Plays a state from its start and waits until it has ended, another has taken over, or the animator stops running.</summary>
    public async Task PlayAsync(string name)
    {
        if (!IsActiveAndEnabled || !Play(name, 0) || Current is not { Visit: var visit })
            return;

        await GameLoop.Current.Until(
            () => !IsActiveAndEnabled || (Next ?? Current) is not { } now || now.Visit != visit || now.NormalizedTime >= 1);
    }

    protected override void OnEnabled() => GameLoop.Current.Service<AnimatorSystem>().Add(this);

    protected override void OnDisabled()
    {
        if (ResetOnDisable && !Object.ActiveInHierarchy)
            Reset();
    }

    private void ReportUnknown(string kind, string name)
    {
        if ((_reported ??= []).Add(name))
            Log.Warning($"{this} has no {kind} \"{name}\".");
    }
}
