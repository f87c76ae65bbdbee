namespace Engine.Animation;

/// <summary>A state machine as data. Any number of animators may share one.</summary>
public sealed class AnimatorController(string name)
{
    public string Name { get; } = name;

    public List<AnimatorState> States { get; } = [];

    /// <summary>The state in which an animator begins. Without one it does nothing until a state is played.</summary>
    public string? DefaultState { get; set; }

    /// <summary>Tried in order, and before the present state's own transitions.</summary>
    public List<AnimatorTransition> AnyStateTransitions { get; } = [];

    /// <summary>Flags, triggers, integers and floats, all as numbers, with their first values.</summary>
    public Dictionary<string, float> Parameters { get; } = [];

    /// <summary>The state of that name, case ignored.</summary>
    public AnimatorState? Find(string stateName)
    {
        foreach (var state in States)
        {
            if (state.Name.Equals(stateName, StringComparison.OrdinalIgnoreCase))
                return state;
        }

        return null;
    }

    /// <summary>The names that a pattern stands for: <c>hit_{2..4}</c> gives hit_2, hit_3 and hit_4, a plain name itself.</summary>
    public static IEnumerable<string> Family(string pattern) =>
        pattern.Split(['{', '}']) is [var before, var range, var after]
        && range.Split("..") is [var low, var high] && int.TryParse(low, out var first) && int.TryParse(high, out var last) && last >= first
            ? Enumerable.Range(first, last - first + 1).Select(number => $"{before}{number}{after}")
            : [pattern];
}

/// <summary>One state: what it plays, what code runs with it, and where it leads.</summary>
public sealed class AnimatorState(string name, Motion motion)
{
    public string Name { get; } = name;

    /// <summary>Played unless the animator has an override of the same name.</summary>
    public Motion Motion { get; } = motion;

    public float Speed { get; init; } = 1;

    /// <summary>A float parameter by which its speed is multiplied.</summary>
    public string? SpeedParameter { get; init; }

    /// <summary>Each animator makes its own set of them.</summary>
    public List<Func<StateBehaviour>> Behaviours { get; } = [];

    /// <summary>Tried in order.</summary>
    public List<AnimatorTransition> Transitions { get; } = [];
}

/// <summary>A way to another state. It is taken when all its conditions hold and its exit time has come.</summary>
public sealed record AnimatorTransition(string To, params AnimatorCondition[] Conditions)
{
    /// <summary>The normalised time that the state being left must have reached.</summary>
    public float ExitTime { get; init; }

    /// <summary>How long both states play together. Even at zero it is one evaluation.</summary>
    public float Seconds { get; init; }

    /// <summary>Whether a transition from any state may also restart the state to which it leads.</summary>
    public bool CanRestart { get; init; } = true;
}

/// <summary>What a parameter must be for a transition to be taken.</summary>
public readonly record struct AnimatorCondition(string Parameter, ConditionKind Kind, float Operand = 0);

public enum ConditionKind
{
    /// <summary>The trigger is set; the transition that is taken clears it.</summary>
    Trigger,
    True,
    False,
    Equal,
    NotEqual,
    Greater,
    Less,
}
