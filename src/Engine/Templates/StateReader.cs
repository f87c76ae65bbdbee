/*
 * Builds an AnimatorController from the state settings of one element and hands it to the
 * element's Animator. Read adds the states one by one, then checks their next links, and sets the
 * controller last, when it is filled. While the animator runs, EventPassed leads to Call, which
 * looks for a marked method on the element and the objects above it. That subscription keeps the
 * reader in use after Read returns.
 */
using System.Reflection;
using Engine.Animation;
using Engine.Ui;

namespace Engine.Templates;

/// <summary>Gives an element with <c>state</c> children an animator that runs on unscaled time.</summary>
internal sealed class StateReader
{
    private readonly Element _element;
    private readonly Animator _animator;
    private readonly AnimatorController _controller;
    /// <summary>
    /// Shared by the motions of all states and still growing while later states are read; a
    /// rectangle is listed once.
    /// </summary>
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

        // Waits until all states have been read, since a state may go on to one written after it.
        foreach (var state in states.Where(state => state["next"] is { } next && reader._controller.Find(next) is null))
            element.Library.Report(state.Place, $"there is no state '{state["next"]}' to go on with");

        reader._animator.Controller = reader._controller;
    }

    private void Add(Setting setting)
    {
        var words = setting.AsState;

        // Calls and children are looked up before the loop below, so a missing one throws before
        // any state of this setting is added. When each call has a receiver, Array.Find yields a
        // default without a name and the pattern fails.
        if (Array.Find(words.Calls, call => Receiver(call.Name) is null) is { Name: { } unheard })
            throw new FormatException($"no component on or above the element has a method '{unheard}' that templates may call");

        var tracks = Array.ConvertAll(words.Clips, clip => (Rect: Child(clip.Target).GetOrAdd<UiRect>(), clip));
        var timed = Array.ConvertAll(words.Appearances, span => new Appearance(Child(span.Element), span.From, span.To));
        var (shown, hidden) = (Array.ConvertAll(words.Shown, Child), Array.ConvertAll(words.Hidden, Child));

        foreach (var (rect, _) in tracks)
        {
            if (!_moved.Contains(rect))
                _moved.Add(rect);
        }

        foreach (var name in words.Names)
        {
            var motion = new UiMotion(name, words.Length, words.Loops, words.Calls, _animator, _moved, tracks) { Appearances = timed };
            var state = new AnimatorState(name, motion);
            // The name is checked before Add runs, so a duplicate is not added; names before it in
            // the same id stay.
            _controller.States.Add(_controller.Find(name) is null ? state : throw new FormatException($"there are two states '{name}'"));

            if (shown.Length + hidden.Length > 0)
                state.Behaviours.Add(() => new ShowOnEnter(shown, hidden));

            AddWays(state, words);
        }
    }

    private void AddWays(AnimatorState state, StateWords words)
    {
        if (words.Next is { } next)
            state.Transitions.Add(next);

        // If several states are marked, the last one read wins.
        if (words.IsDefault)
            _controller.DefaultState = state.Name;

        foreach (var condition in words.Conditions)
            _controller.Parameters[condition.Parameter] = 0;

        if (words.Conditions.Length > 0)
            _controller.AnyStateTransitions.Add(new(state.Name, words.Conditions) { CanRestart = words.CanRestart });
    }

    /// <summary>
    /// Does nothing if no receiver is found any more. Each parameter is read from the same text, so
    /// ShowPage(1) gives an int parameter 1; a method without parameters ignores the text.
    /// </summary>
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
        // The nearest object wins, then the earlier component, then the more derived class;
        // overloads are not told apart.
        for (var above = _element.Object; above != null; above = above.Parent)
        {
            for (var index = 0; index < above.Components.Count; index++)
            {
                foreach (var method in Members.Callable(above.Components[index].GetType()))
                {
                    if (method.Name == name)
                        return (above.Components[index], method);
                }
            }
        }

        return null;
    }

    private SceneObject Child(string? name) => name is null
        ? _element.Object
        : _element.Names.Around(name, typeof(SceneObject)) as SceneObject ?? throw new FormatException($"there is no element '{name}'");
}
