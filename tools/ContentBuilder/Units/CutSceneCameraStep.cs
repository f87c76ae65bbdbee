/*
 * Turns each entry under "shots" in the staging file into a camera text in the battle bundle,
 * addressed by the entry's key. Plan only describes the job; Bake runs when its callback is
 * called.
 */
using Engine.Maths;
using Kav.Battle.Scene.Acting;

namespace ContentBuilder.Units;

/// <summary>Bakes a camera file for each shot of the cut scenes.</summary>
public sealed class CutSceneCameraStep : IBakeStep
{
    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var file = content.File("data/staging.yaml");
        yield return new BakeJob("cut scene cameras", [file], output => Bake(file.Yaml["shots"], output));
    }

    private static void Bake(YamlValue shots, BakeOutput output)
    {
        foreach (var shot in shots.Members)
        {
            var from = shot.Only("from", "to", "lens", "tilt")["from"].Vector3();
            // With from (0, 0, 0) and to (0, 0, 5) the look direction is (0, 0, 5); tilt falls
            // back to 0.
            var rotation = Angles.Look(shot["to"].Vector3() - from) * Angles.Euler(0, 0, shot["tilt"].Float(0));
            var camera = CutSceneCameraData.Of(from, rotation, shot["lens"].Float());

            output.AddText(CutSceneCamera.AddressOf(shot.Key), CutSceneCamera.Write(camera), "battle");
        }
    }
}
