/*
 * Writes the formations as one JSON array in the battle bundle, which Read fills kind by kind when
 * the job runs.
 */
using Kav.Battle.Units.Tactics;
using Kav.Framework.Json;

namespace ContentBuilder.Units;

/// <summary>Bakes the formations of the tactics screen, in the order of their kinds.</summary>
public sealed class FormationStep : IBakeStep
{
    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var file = content.File("battle/formations.yaml");
        // GetNames sorts by value, so the slice ends before Max and a formation's index equals its
        // kind, as long as values run from 0 without gaps.
        var formations = Enum.GetNames<StrategyTemplateType>()[..(int)StrategyTemplateType.Max].Select(kind => Read(file.Yaml[kind]));

        yield return new BakeJob(file.Name, [file], output => output.AddText(
            StrategyTemplate.Address, GameJson.Serialize(formations.ToArray()), "battle", typeof(Formation[]).Name));
    }

    private static Formation Read(YamlValue source) => source.Only("centre", "places")["places"].Items is { Count: Limits.SquadSize } places
        ? new Formation(source["centre"].Vector2(), [.. places.Select(place => place.Vector2())])
        : throw source.Error($"{source.Key} needs {Limits.SquadSize} places.");
}
