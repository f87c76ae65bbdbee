using ContentBuilder.Figures.Scripts;
using Engine.Assets.World;
using Engine.Graphics;
using Kav.Assets;

namespace ContentBuilder.Arenas;

/// <summary>Bakes every arena as <c>arena/name</c>, laid out for each size of field.</summary>
public sealed class ArenaStep : IBakeStep
{
    private static readonly Vector2[] Fields = [new(20, 50), new(30, 50), new(50, 70)];

    public IEnumerable<string> Code => BakeCode.WithoutGame;

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var (props, colors) = (content.Files("arenas/props", "*.yaml"), content.File("figures/palette.yaml"));

        return content.Files("arenas", "*.yaml").Except(props).Select(file => new BakeJob(file.Name, [file, colors, .. props], output =>
        {
            var arena = file.Yaml.Only("colours", "light", "floor", "sky", "grade", "layout");
            var scope = Parts.Values(arena["colours"], Parts.Values(colors.Yaml));
            var dresser = new ArenaDresser(Parts.Read(props, ArenaDresser.Keywords), scope);
            var lines = Statement.ReadAll(arena["layout"], ArenaDresser.Keywords);
            var layouts = Fields.Select(field => dresser.LayOut(lines, field, arena["floor"]["margin"].Float())).ToList();
            var model = new ArenaModel(file.Name, new ThemeReader(scope).Read(arena), dresser.Props, layouts);
            output.Add($"arena/{file.Name}", ArenaFormat.ToBytes(model), "arenas", nameof(ArenaModel), [AddressableLabel.Battle]);
        }));
    }
}
