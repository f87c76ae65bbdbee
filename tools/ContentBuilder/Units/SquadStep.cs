/*
 * Combines the squad file, the campaign stages and the cast's ids into one JSON asset in the
 * tables bundle. The job lists all three as inputs, since a change in any of them can alter the
 * result. Growth is written out for each level from 1 to HighestLevel, with GrowthAt resolving the
 * steps.
 */
using Kav.DevTools.Battles;
using Kav.Framework.Json;

namespace ContentBuilder.Units;

/// <summary>Bakes which squad is expected at which stage, for the developer options and the balance proofs.</summary>
public sealed class SquadStep : IBakeStep
{
    private const int HighestLevel = 60;

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var source = content.File("data/squads.yaml");
        var planets = content.Files("campaign", "*.yaml");
        var cast = content.Files("cast/heroes", "*.yaml").Concat(content.Files("cast/personas", "*.yaml")).ToList();

        yield return new("expected squads", [source, .. planets, .. cast], output =>
        {
            // Heroes and personas share this dictionary, so a file name used in both folders
            // throws.
            var ids = cast.ToDictionary(file => file.Name, file => file.Yaml["id"].Int());
            int IdOf(YamlValue key) => ids.TryGetValue(key.Text(), out var id) ? id : throw key.Error("nobody in the cast has this key");

            // DistinctBy keeps the first stage of a repeated id, without which ToDictionary would
            // throw.
            var squads = new ExpectedSquads(
                [.. source.Yaml["members"].Items.Select(member =>
                    new ExpectedSquads.Member(IdOf(member["hero"]), IdOf(member["persona"]), member["slot"].Int()))],
                [.. Enumerable.Range(1, HighestLevel).Select(level => GrowthAt(source.Yaml, level))],
                // The tables complain of an id that is used twice.
                planets.SelectMany(planet => planet.Yaml["stages"].Items).DistinctBy(stage => stage["id"].Int()).ToDictionary(
                    stage => stage["id"].Int(),
                    stage => new ExpectedSquads.Demand(stage["heroes"].Int(), stage["squad"].Int(Limits.SquadSize))));

            output.AddText(ExpectedSquads.Address, GameJson.Serialize(squads), bundle: "tables");
        });
    }

    private static ExpectedSquads.Growth GrowthAt(YamlValue source, int level)
    {
        var gear = From("gear").Items.Select(number => number.Int()).ToList();
        // Personas trail the level but stay at 1 or above: 5 behind at level 3 gives -2, raised to
        // 1.
        return new(
            Math.Max(level - source["personas_behind"].Int(), 1), From("persona_skill").Int(), From("synergy").Float(), gear[0], gear[1]);

        // Takes the last step in file order not above the level: with steps 1, 10 and 20, level 15
        // uses 10. Steps must therefore ascend and start at 1, or Last picks wrongly or throws.
        YamlValue From(string steps) => source[steps].Members.Last(step => int.Parse(step.Key) <= level);
    }
}
