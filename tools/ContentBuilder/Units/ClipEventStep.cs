/*
 * Bakes the clip events of all fighters in one job, which depends on the moves file and the
 * sources of the tables. Bake installs the tables, lets a Choreography work out the events of each
 * fighter, and splits them by parameter type into three files.
 */
using ContentBuilder.Data;
using Kav.Assets;
using Kav.Battle.Rules;
using Kav.Battle.Units.Events;

namespace ContentBuilder.Units;

/// <summary>Writes the three event files of every fighter. Nobody authors them: they follow from its weapon and its skills.</summary>
public sealed class ClipEventStep : IBakeStep
{
    public IEnumerable<BakeJob> Plan(ContentSources content) =>
        [new("clip events", [content.File(Choreography.Source), .. TableSet.Sources(content)], output => Bake(content, output))];

    private static void Bake(ContentSources content, BakeOutput output)
    {
        TableSet.Build(content).Install();

        foreach (var fighter in Fighter.All(content))
        {
            var events = new Choreography(fighter, content.File(Choreography.Source).Yaml).Events();

            // The three filters must cover the parameter types that Choreography makes; an event
            // of a type in none of them would be dropped without an error.
            Write(fighter.Address.eventHitKey, events.Where(each => each.Param is HitEventInfo or DurationEventInfo));
            Write(fighter.Address.eventAfxKey, events.Where(each => each.Param is Kav.Sound.AudioEventInfo));
            Write(fighter.Address.eventVfxKey, events.Where(each => each.Param is EffectEventInfo or CameraEventInfo));
        }

        void Write(string address, IEnumerable<EventInfo> events) =>
            output.AddText(address, new EventFile([.. events]).ToText(), "battle", nameof(EventFile), [AddressableLabel.Battle]);
    }
}
