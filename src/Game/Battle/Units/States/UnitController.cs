/*
 * Turns a unit's state machine, baked as JSON, into the engine's AnimatorController. The reader
 * deserialises the record, the first access to Controller builds the graph from it, and later
 * accesses return that same object. Behaviours are baked as bare class names, which are looked up
 * by reflection and then made through factories.
 */
using Engine.Animation;
using Engine.Assets;
using Kav.Assets.Data;
using Kav.Framework.Json;

namespace Kav.Battle.Units.States;

/// <summary>A mind as it is baked: states with their clips and behaviours, and the ways between them.</summary>
public sealed record UnitController(
    string Name, string Start, Dictionary<string, float> Parameters, AnimatorTransition[] FromAnyState, UnitController.State[] States)
{
    public const string Folder = "Controller/";

    [System.Text.Json.Serialization.JsonIgnore]
    public AnimatorController Controller => field ??= Build();

    public static string AddressOf(string name) => Folder + name;

    /// <summary>
    /// The lookup is case-sensitive and confined to this namespace, so "State_Idle" is sought as
    /// Kav.Battle.Units.States.State_Idle. The result is null if the type is absent, abstract or no
    /// subclass of StateBehaviour.
    /// </summary>
    public static Type? BehaviourNamed(string name) =>
        typeof(UnitController).Assembly.GetType($"{typeof(UnitController).Namespace}.{name}") is { IsAbstract: false } type
        && type.IsSubclassOf(typeof(StateBehaviour))
            ? type
            : null;

    private AnimatorController Build()
    {
        var controller = new AnimatorController(Name) { DefaultState = Start };
        controller.AnyStateTransitions.AddRange(FromAnyState);
        controller.States.AddRange(States.Select(Build));

        foreach (var (name, value) in Parameters)
            controller.Parameters[name] = value;

        return controller;
    }

    private static AnimatorState Build(State baked)
    {
        var state = new AnimatorState(baked.Name, new Motion(baked.Clip, baked.Seconds, baked.Loops)) { SpeedParameter = baked.Pace };
        state.Transitions.AddRange(baked.Transitions);

        // The state gets factories instead of finished objects, so each call makes a behaviour
        // with fields of its own. The type needs a public constructor without parameters.
        foreach (var type in baked.Behaviours.Select(BehaviourNamed))
            state.Behaviours.Add(() => (StateBehaviour)Activator.CreateInstance(type!)!);

        return state;
    }

    public sealed record State(
        string Name, string Clip, float Seconds, bool Loops, string? Pace, string[] Behaviours, AnimatorTransition[] Transitions);
}

internal sealed class UnitControllerReader : RecordReader<UnitController>
{
    public override UnitController Read(AssetData data) => GameJson.Deserialize<UnitController>(data.Text)!;
}
