/*
 * Turns each controller file into a UnitController and writes it as JSON, one job per file. Read
 * gathers the parameters first and then builds the states and their transitions through local
 * functions, which share the source and the parameter names. Each reference to a state, parameter
 * or behaviour is looked up as it is read, so a misspelt name stops the bake with its place in the
 * file.
 */
using Engine.Animation;
using Kav.Battle.Units.States;
using Kav.Framework.Json;

namespace ContentBuilder.Units;

/// <summary>
/// Bakes the minds of units and personas, and refuses any that names a state, parameter or behaviour which does not exist.
/// </summary>
public sealed class ControllerStep : IBakeStep
{
    public const string Folder = "battle/controllers";

    public IEnumerable<BakeJob> Plan(ContentSources content) => content.Files(Folder, "*.yaml").Select(file => new BakeJob(
        file.Name,
        [file],
        output => output.AddText(
            UnitController.AddressOf(file.Name), GameJson.Serialize(Read(file.Name, file.Yaml)), "battle", nameof(UnitController))));

    internal static UnitController Read(string name, YamlValue source)
    {
        source.Only("triggers", "flags", "numbers", "start", "any", "states");

        // A trigger may stand for a family of names; the set drops those that several families
        // share.
        var triggers = source["triggers"].Texts().SelectMany(AnimatorController.Family).ToHashSet();
        // Triggers and flags start at 0. A name that is both makes ToDictionary throw, as does Add
        // below for a number that repeats one.
        var parameters = triggers.Concat(source["flags"].Texts()).ToDictionary(parameter => parameter, _ => 0f);

        foreach (var number in source["numbers"].Members)
            parameters.Add(number.Key, number.Float());

        // The parameters must be complete by now, because the transitions and states built here
        // look their names up among them.
        return new UnitController(
            name, StateName(source["start"]), parameters, Ways(source["any"]), [.. source["states"].Members.Select(State)]);

        // A state lasts 1 second and does not loop unless the file says otherwise; without a pace
        // its speed parameter stays null.
        UnitController.State State(YamlValue state) => new(
            state.Only("clip", "seconds", "loop", "pace", "does", "then").Key,
            state["clip"].Text(),
            state["seconds"].Float(1),
            state["loop"].Bool(false),
            state.Has("pace") ? Parameter(state["pace"].Text(), state["pace"]) : null,
            [.. state["does"].Items.Select(Behaviour)],
            Ways(state["then"]));

        AnimatorTransition[] Ways(YamlValue ways) => [.. ways.Items.Select(Way)];

        AnimatorTransition Way(YamlValue way)
        {
            // Conditions are parted by blanks, and a missing entry gives an empty list.
            var words = way.Only("to", "when", "after")["when"].Text("").Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var conditions = Array.ConvertAll(words, word => Condition(word, way));

            return new AnimatorTransition(StateName(way["to"]), conditions)
            {
                ExitTime = way["after"].Float(0),
                CanRestart = conditions.Any(condition => condition.Kind == ConditionKind.Trigger),
            };
        }

        // The exclamation mark is tested first, so a negated trigger becomes a False condition and
        // does not count as a trigger for restarting. With a trigger hit and a flag moving, the
        // words hit !moving give a Trigger and a False condition.
        AnimatorCondition Condition(string word, YamlValue where) => word.StartsWith('!')
            ? new(Parameter(word[1..], where), ConditionKind.False)
            : new(Parameter(word, where), triggers.Contains(word) ? ConditionKind.Trigger : ConditionKind.True);

        string Parameter(string word, YamlValue where) =>
            parameters.ContainsKey(word) ? word : throw where.Error($"'{word}' is none of the triggers, flags or numbers.");

        // Looked up in the source and not among the states built so far, so a transition may lead
        // to a state further down.
        string StateName(YamlValue state) =>
            source["states"].Has(state.Text()) ? state.Text() : throw state.Error($"There is no state {state}.");
    }

    /// <summary>
    /// The behaviour is looked up only to prove that it exists; what gets baked is its name.
    /// </summary>
    private static string Behaviour(YamlValue name) =>
        UnitController.BehaviourNamed(name.Text()) is null ? throw name.Error($"There is no behaviour {name}.") : name.Text();
}
