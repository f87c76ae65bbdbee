using ContentBuilder.Baking;
using ContentBuilder.Figures.Meshes;
using ContentBuilder.Figures.Painting;
using ContentBuilder.Figures.Scripts;
using Engine.Assets;
using Engine.Graphics;

namespace Game.Tests.Content;

public sealed class FigureBakingTests
{
    [Theory]
    [InlineData("ball .5", 0.524f)]
    [InlineData("box 1 2 3", 6)]
    [InlineData("box 1 2 3 .1", 5.95f)]
    [InlineData("drum 1 2 at 40 0 0", 6.283f)]
    [InlineData("hoop 1 .25", 1.234f)]
    [InlineData("slab 1 2 .1", 0.2f)]
    [InlineData("rod 0 0 0 2 0 0 .5", 1.571f)]
    [InlineData("plate 0 0 0 2 1 2 1 1 2 1 2 0 thick .5 .0001", 1.5f)]
    [InlineData("mirror for k 1 3 box k 1 1 .001 at 9 k*2 0", 12)]
    public void Every_shape_is_closed_and_faces_outwards(string line, float volume)
    {
        var mesh = Sculpt($"part: [{line} paint 1]");

        var enclosed = mesh.Indices.Select(index => mesh.Vertices[index].Position).Chunk(3)
            .Sum(corners => Vector3.Dot(corners[0], Vector3.Cross(corners[2], corners[1])) / 6);

        Assert.Equal(volume, enclosed, volume * 0.03f);
    }

    [Theory]
    [InlineData("ball .5 paint skim", "'skim' has no value")]
    [InlineData("ball .5*(2 paint 1", "cannot read")]
    [InlineData("lathe 1 2 3 paint 1", "pairs")]
    [InlineData("ball .5", "no paint")]
    [InlineData("bal .5", "cannot begin with 'bal'")]
    [InlineData("use hat", "no part 'hat'")]
    [InlineData("use part", "uses itself")]
    public void A_slip_in_a_script_is_reported_with_its_row(string line, string reason)
    {
        var fault = Assert.Throws<ContentException>(() => Sculpt($"part:\n  - at 0 1 0:\n    - {line}"));

        Assert.Equal(3, fault.Problem.Row);
        Assert.Contains(reason, fault.Problem.Reason);
    }

    [Fact]
    public void Every_blow_of_the_cast_lands_at_two_fifths_of_its_clip_and_ends_in_the_stance_it_began_in()
    {
        foreach (var entry in AssetStore.Current.Catalogue.OfType(nameof(FigureModel)))
        {
            var model = AssetStore.Current.Load<FigureModel>(entry);

            foreach (var name in (string[])["attack0", "attack1", "attack2", "autoskill", "skill1", "skill2", "skill"])
            {
                var clip = model.Clips[name];
                var strayed = Vector3.Distance(WeaponAt(model, clip, 0), WeaponAt(model, clip, clip.Length));

                Assert.Equal(0.4f, Assert.Single(clip.Events).Time / clip.Length, 0.001f);
                Assert.All(clip.Tracks, track => Assert.Equal(track.Keys.OrderBy(key => key.Time), track.Keys));
                Assert.True(strayed < 0.15f * model.Height, $"{model} {name}");
            }
        }
    }

    private static Vector3 WeaponAt(FigureModel model, Clip clip, float time)
    {
        var bones = new Sitter(model, clip.Name, time).Bones();
        return Vector3.Transform(model.Sockets["weapon"].Offset, bones[model.Sockets["weapon"].Bone]);
    }

    private static Mesh Sculpt(string yaml)
    {
        var sculptor = new Sculptor(null, detail: 4);
        var lines = Statement.ReadAll(YamlValue.Parse("a.yaml", yaml)["part"], Sculptor.Keywords);
        var parts = new Dictionary<string, List<Statement>> { ["part"] = lines };
        new Script(parts, Sculptor.Verbs, sculptor.Make).Run("part", Stroke.Start(new Scope()));
        return sculptor.Mesh.ToMesh();
    }
}
