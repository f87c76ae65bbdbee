using ContentBuilder.Figures.Scripts;
using Engine.Assets.World;
using Engine.Graphics;
using Kav.Assets;

namespace ContentBuilder.Effects;

/// <summary>Bakes every effect as <c>fx/name</c>; one whose element is <c>each</c> as <c>fx/name_element</c>, once for each.</summary>
public sealed class EffectStep : IBakeStep
{
    private const string PartsFolder = "parts";

    private static readonly Dictionary<string, Mark> Motes = new()
    {
        ["fire"] = Mark.Flame,
        ["water"] = Mark.Drop,
        ["wind"] = Mark.Leaf,
        ["light"] = Mark.Star,
        ["dark"] = Mark.Shard,
    };

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var (files, colors) = (content.Files("effects", "*.yaml"), content.File("figures/palette.yaml"));

        yield return new BakeJob("effects", [.. files, colors], output =>
        {
            var parts = Parts.Read(files.Where(file => file.FolderName == PartsFolder), LayerMaker.Keywords);
            var palette = Parts.Values(colors.Yaml);

            foreach (var file in files.Where(file => file.FolderName != PartsFolder))
            {
                foreach (var model in file.Yaml.Members.SelectMany(effect => Make(effect, parts, palette)))
                {
                    output.Add($"fx/{model.Name}", EffectFormat.ToBytes(model), "effects", nameof(EffectModel),
                        [$"fx-{file.Name}", AddressableLabel.Battle]);
                }
            }
        });
    }

    private static IEnumerable<EffectModel> Make(YamlValue effect, Dictionary<string, List<Statement>> parts, Scope palette)
    {
        var lines = Statement.ReadAll(effect.Only("element", "loop", "layers")["layers"], LayerMaker.Keywords);
        var written = effect["element"].Text();

        foreach (var element in written == "each" ? [.. Motes.Keys] : (string[])[written])
        {
            var maker = new LayerMaker();
            var color = Parts.Value(effect["element"], element, palette);
            var scope = LayerMaker.Scope(palette, color, Motes.GetValueOrDefault(element, Mark.Star));
            new Script(parts, LayerMaker.Verbs, maker.Make).Run(lines, Stroke.Start(scope));

            var name = written == "each" ? $"{effect.Key}_{element}" : effect.Key;
            yield return new EffectModel(name, effect["loop"].Bool(false), [.. maker.Layers]);
        }
    }
}
