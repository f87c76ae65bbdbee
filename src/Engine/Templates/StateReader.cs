using System.Reflection;
using Engine.Animation;
using Engine.Ui;

namespace Engine.Templates;

/// <summary>Gives an element with <c>state</c> children an animator that runs on unscaled time.</summary>
internal sealed class StateReader
{
    private static readonly string[] Known = ["id", "play", "length", "loop", "next", "call", "show", "hide", "default", "trigger", "when"];

    private readonly Element _element;
    private readonly Animator _animator;
    private readonly AnimatorController _controller;
    private readonly List<UiRect> _moved = [];

    private StateReader(Element element)
    {
        (_element, _animator, _controller) = (element, element.Object.GetOrAdd<Animator>(), new AnimatorController(element.Object.Name));
        _animator.Clock = Clock.Unscaled;
        _animator.EventPassed += passed => Call(passed.Name, passed.Argument);
    }

    public static void Read(Element element)
    {
        var states = element.Node.Settings.FindAll(setting => setting.Tag == "state");

        if (states.Count == 0)
            return;

        var reader = new StateReader(element);

        foreach (var state in states)
            element.Library.Try(state.Place, () => reader.Add(state));

        foreach (var state in states.Where(state => state["next"] is { } next && reader._controller.Find(next) is null))
            element.Library.Report(state.Place, $"there is no state '{state["next"]}' to go on with");

        reader._animator.Controller = reader._controller;
    }

    private void Add(Setting setting)
    {
        if (setting.Attributes.Keys.FirstOrDefault(word => !Known.Contains(word)) is { } unknown)
            throw new FormatException($"a state has no attribute '{unknown}'; it has {string.Join(' ', Known)}");

        var clips = Words.Clips(setting["play"]);
        var tracks = clips.Select(clip => (Rect: Child(clip.Target).GetOrAdd<UiRect>(), clip)).ToArray();
        var events = Words.Split(setting["call"]).Select(ReadCall).OrderBy(call => call.Time).ToList();
        var shows = Words.Split(setting["show"]).ToLookup(word => word.Contains('@'));
        var timed = shows[true].Select(ReadAppearance).ToArray();
        var ends = clips.Select(clip => clip.End).Concat(events.Select(call => call.Time)).Append(0)
            .Concat(timed.Select(span => float.IsFinite(span.To) ? span.To : span.From));
        var length = setting["length"] is { } seconds ? Words.Number(seconds) : ends.Max();
        var loops = setting["loop"] is { } flag ? Words.Flag(flag) : clips.Length > 0 && clips.All(clip => clip.Repeats);
        var (shown, hidden) = (shows[false].Select(Child).ToArray(), Children(setting["hide"]));

        foreach (var (rect, _) in tracks)
        {
            if (!_moved.Contains(rect))
                _moved.Add(rect);
        }

        foreach (var name in Words.Split(setting["id"] ?? throw new FormatException("a state needs an id"))
            .SelectMany(AnimatorController.Family))
        {
            var motion = new UiMotion(name, length, loops, events, _animator, _moved, tracks) { Appearances = timed };
            var state = new AnimatorState(name, motion);
            _controller.States.Add(_controller.Find(name) is null ? state : throw new FormatException($"there are two states '{name}'"));

            if (shown.Length + hidden.Length > 0)
                state.Behaviours.Add(() => new ShowOnEnter(shown, hidden));

            AddWays(state, setting);
        }
    }

    private void AddWays(AnimatorState state, Setting setting)
    {
        if (setting["next"] is { } next)
            state.Transitions.Add(new AnimatorTransition(next) { ExitTime = 1 });

        if (setting["default"] is { } flag && Words.Flag(flag))
            _controller.DefaultState = state.Name;

        List<AnimatorCondition> conditions = [.. Words.Split(setting["when"]).Select(ReadCondition)];
        conditions.AddRange(Words.Split(setting["trigger"]).Select(trigger => new AnimatorCondition(trigger, ConditionKind.Trigger)));

        foreach (var condition in conditions)
            _controller.Parameters[condition.Parameter] = 0;

        if (conditions.Count > 0)
            _controller.AnyStateTransitions.Add(new(state.Name, [.. conditions]) { CanRestart = setting["trigger"] is not null });
    }

    /// <summary><c>auto</c>, <c>!auto</c> or <c>SubIndex=2</c>.</summary>
    private static AnimatorCondition ReadCondition(string word) => word.Split('=') is [var name, var number]
        ? new AnimatorCondition(name, ConditionKind.Equal, Words.Number(number))
        : new AnimatorCondition(word.TrimStart('!'), word[0] == '!' ? ConditionKind.False : ConditionKind.True);

    /// <summary><c>sp_Glow@.5</c> or <c>sp_Glow@.5-2</c>.</summary>
    private Appearance ReadAppearance(string word)
    {
        var parts = word.Split('@');
        var times = Array.ConvertAll(parts[1].Split('-'), time => Words.Number(time));
        return new Appearance(Child(parts[0]), times[0], times is [_, var to] ? to : float.PositiveInfinity);
    }

    /// <summary><c>OnFinished@.3</c> or <c>ShowPage(1)@.3</c>.</summary>
    private MotionEvent ReadCall(string word)
    {
        var parts = word.Split('@');
        var call = parts[0].Split('(', ')');

        return Receiver(call[0]) is null
            ? throw new FormatException($"no component on or above the element has a method '{call[0]}'")
            : new MotionEvent(parts.Length > 1 ? Words.Number(parts[1]) : 0, call[0], call.Length > 1 ? call[1] : "");
    }

    private void Call(string name, string argument)
    {
        if (Receiver(name) is var (component, method))
            method.Invoke(component, method.GetParameters() is [_, ..] parameters ? Arguments(parameters, argument) : null);

        static object[] Arguments(ParameterInfo[] parameters, string text) =>
            Array.ConvertAll(parameters, parameter => PlainValues.Read(parameter.ParameterType, text));
    }

    // Searched at every call, since the element may have a new parent by then; so the search must leave no garbage.
    private (Component Component, MethodInfo Method)? Receiver(string name)
    {
        for (var above = _element.Object; above != null; above = above.Parent)
        {
            for (var index = 0; index < above.Components.Count; index++)
            {
                foreach (var member in Members.All(above.Components[index].GetType()))
                {
                    if (member is MethodInfo method && method.Name == name)
                        return (above.Components[index], method);
                }
            }
        }

        return null;
    }

    private SceneObject[] Children(string? names) => [.. Words.Split(names).Select(Child)];

    private SceneObject Child(string? name) => name is null
        ? _element.Object
        : _element.Names.Around(name, typeof(SceneObject)) as SceneObject ?? throw new FormatException($"there is no element '{name}'");
}
