namespace Engine.Animation;

public sealed partial class Animator
{
    private float _transitionSeconds;
    private float _transitionElapsed;
    private int _visits;

    // Counts every change of state, so that an evaluation notices when a behaviour or an event handler has taken over.
    private int _changes;

    private enum Moment
    {
        Enter,
        Update,
        Exit,
    }

    /// <summary>Cuts to a state and shows its pose at once. Answers whether there is such a state.</summary>
    /// <param name="normalizedTime">Where to start. Without it, a state that already plays simply goes on.</param>
    public bool Play(string name, float? normalizedTime = null)
    {
        if (Find(name) is not { } state)
            return false;

        if (normalizedTime is null && IsPlaying(name))
            return true;

        var (left, abandoned, entered) = (Current, Next, Begin(state, normalizedTime ?? 0));
        (Current, Next) = (entered, null);
        Tell(left, Moment.Exit);
        Tell(abandoned, Moment.Exit);

        // An exit behaviour may have played yet another state; this one would be entered and never left.
        if (Current?.Visit != entered.Visit)
            return true;

        Tell(entered, Moment.Enter);
        PassFirstEvents(entered);
        ShowPose();
        return true;
    }

    /// <summary>Blends into a state, unless that already plays.</summary>
    public void CrossFade(string name, float seconds)
    {
        if (Current is null)
            Play(name);
        else if (Find(name) is { } state && !IsPlaying(name))
            StartTransition(state, seconds);
    }

    /// <summary>Back to the first parameters and the untouched pose. No state is told; the default one is entered anew.</summary>
    public void Reset()
    {
        if (Current is not null && Controller is not null && IsAlive)
        {
            foreach (var state in Controller.States)
                MotionOf(state).Restore(Object);
        }

        (Current, Next) = (null, null);
        _changes++;
        _parameters.Clear();

        if (Controller is null)
            return;

        foreach (var (name, value) in Controller.Parameters)
            _parameters[name] = value;
    }

    /// <summary>Moves on by hand; the loop does so by itself while the animator is active and enabled.</summary>
    public void Evaluate(float seconds)
    {
        if (Current is null)
        {
            if (Controller?.DefaultState is { } first)
                Play(first);

            return;
        }

        var changes = _changes;
        Advance(seconds * Speed);

        if (changes != _changes)
            return;

        if (Next is not null && _transitionElapsed >= _transitionSeconds - Clocks.Tolerance)
            EndTransition();

        if (changes == _changes && !TakeTransition())
        {
            Tell(Current, Moment.Update);

            if (changes == _changes)
                Tell(Next, Moment.Update);
        }

        ShowPose();
    }

    private void Advance(float seconds)
    {
        using var lease = ListPool<MotionEvent>.Rent(out var passed);
        Current = Advanced(Current, seconds, passed);
        Next = Advanced(Next, seconds, passed);
        _transitionElapsed += seconds;
        Announce(passed);
    }

    private AnimatorStateInfo? Advanced(AnimatorStateInfo? playing, float seconds, List<MotionEvent> passed)
    {
        if (playing is not { } info)
            return null;

        var time = info.Time + seconds * info.State.Speed * (info.State.SpeedParameter is { } name ? GetFloat(name) : 1);
        info.Motion.CollectEvents(info.Time, time, passed);
        return info with { Time = time };
    }

    private bool TakeTransition()
    {
        if ((Next ?? Current) is not { } from || Controller is null)
            return false;

        var transition = FirstOpen(Controller.AnyStateTransitions, from) ?? FirstOpen(from.State.Transitions, from);

        if (transition is null || Find(transition.To) is not { } target)
            return false;

        foreach (var condition in transition.Conditions)
        {
            if (condition.Kind == ConditionKind.Trigger)
                ResetTrigger(condition.Parameter);
        }

        StartTransition(target, transition.Seconds);
        return true;
    }

    private AnimatorTransition? FirstOpen(List<AnimatorTransition> transitions, in AnimatorStateInfo from)
    {
        foreach (var transition in transitions)
        {
            if (from.NormalizedTime >= transition.ExitTime - Clocks.Tolerance && AllHold(transition.Conditions)
                && (transition.CanRestart || !from.IsName(transition.To)))
                return transition;
        }

        return null;
    }

    private bool AllHold(AnimatorCondition[] conditions)
    {
        foreach (var (parameter, kind, operand) in conditions)
        {
            var value = GetFloat(parameter);

            var holds = kind switch
            {
                ConditionKind.Trigger or ConditionKind.True => value != 0,
                ConditionKind.False => value == 0,
                ConditionKind.Equal => value == operand,
                ConditionKind.NotEqual => value != operand,
                ConditionKind.Greater => value > operand,
                _ => value < operand,
            };

            if (!holds)
                return false;
        }

        return true;
    }

    private void StartTransition(AnimatorState target, float seconds)
    {
        if (Next is not null)
            EndTransition();

        // An exit behaviour may have deactivated the object, and so reset the animator.
        if (Current is null)
            return;

        var entered = Begin(target, 0);
        (Next, _transitionSeconds, _transitionElapsed) = (entered, seconds, 0);
        Tell(entered, Moment.Enter);
        PassFirstEvents(entered);
    }

    private void EndTransition()
    {
        var left = Current;
        (Current, Next) = (Next, null);
        Tell(left, Moment.Exit);
    }

    private AnimatorStateInfo Begin(AnimatorState state, float normalizedTime)
    {
        var motion = MotionOf(state);
        _changes++;
        return new AnimatorStateInfo(state, motion, normalizedTime * motion.Length, ++_visits);
    }

    private Motion MotionOf(AnimatorState state) => _overrides.GetValueOrDefault(state.Motion.Name, state.Motion);

    private AnimatorState? Find(string name)
    {
        var state = Controller?.Find(name);

        if (state is null)
            ReportUnknown("state", name);

        return state;
    }

    private void PassFirstEvents(in AnimatorStateInfo entered)
    {
        if (entered.Time > 0)
            return;

        using var lease = ListPool<MotionEvent>.Rent(out var passed);
        entered.Motion.CollectEvents(-1, 0, passed);
        Announce(passed);
    }

    private void Announce(List<MotionEvent> passed)
    {
        foreach (var motionEvent in passed)
        {
            try
            {
                EventPassed?.Invoke(motionEvent);
            }
            catch (Exception fault)
            {
                Log.Fault(fault, this);
            }
        }
    }

    private void ShowPose()
    {
        if ((Next ?? Current) is { } shown)
            shown.Motion.Apply(Object, shown.Motion.LocalTime(shown.Time));
    }

    private void Tell(AnimatorStateInfo? playing, Moment moment)
    {
        if (playing is not { } info || !_behaviours.TryGetValue(info.State, out var behaviours))
            return;

        foreach (var behaviour in behaviours)
        {
            try
            {
                switch (moment)
                {
                    case Moment.Enter: behaviour.OnEnter(this, info); break;
                    case Moment.Update: behaviour.OnUpdate(this, info); break;
                    default: behaviour.OnExit(this, info); break;
                }
            }
            catch (Exception fault)
            {
                Log.Fault(fault, $"{this}, state {info.Name}");
            }
        }
    }
}
