using Engine.Desktop.World.Gpu;
using Engine.Graphics;

namespace Engine.Desktop.World;

/// <summary>What the passes share on the graphics card. Shaders and meshes go up when they are first used.</summary>
internal sealed class WorldResources : IDisposable
{
    private const int FramesKept = 3600;
    private const int NoiseSlot = 0;

    /// <summary>Shaders count in floats, which would grow coarse over a long evening.</summary>
    private const double TimeWraps = 3600;

    private readonly Dictionary<(string Fragment, int Pattern), ShaderProgram> _programs = [];
    private readonly Dictionary<Mesh, (Geometry Geometry, long LastDrawn)> _meshes = [];
    private readonly Raylib_cs.Texture2D _noise = NoiseTexture.Load();
    private long _frame;

    public Geometry Square { get; } = Geometry.Square();

    public Geometry Quads { get; } = Geometry.ForQuads(WorldDrawList.MostSprites);

    /// <summary>Puts a program to use, with the noise and the time that all may read.</summary>
    public ShaderProgram Use(string vertex, string fragment, int pattern = 0)
    {
        if (!_programs.TryGetValue((fragment, pattern), out var program))
        {
            var preamble = vertex switch
            {
                "mesh" => ShaderProgram.Source("figure"),
                "quad" => ShaderProgram.Constants<Mark>() + ShaderProgram.Constants<GroundShapeKind>(),
                _ => $"#define Pattern {pattern}",
            };

            _programs[(fragment, pattern)] = program = new ShaderProgram(vertex, fragment, preamble);
        }

        return program.Use().SetTexture("uNoise", NoiseSlot, _noise.Id).Set("uTime", (float)(Time.Scaled % TimeWraps));
    }

    public void Draw(Mesh mesh)
    {
        var geometry = _meshes.TryGetValue(mesh, out var known) ? known.Geometry : Geometry.Of(mesh);
        _meshes[mesh] = (geometry, _frame);
        geometry.Draw();
    }

    public void EndFrame()
    {
        _frame++;

        foreach (var (mesh, uploaded) in _meshes)
        {
            if (_frame - uploaded.LastDrawn > FramesKept && _meshes.Remove(mesh))
                uploaded.Geometry.Dispose();
        }
    }

    public void Dispose()
    {
        foreach (var owned in _programs.Values.Concat<IDisposable>([Square, Quads, .. _meshes.Values.Select(mesh => mesh.Geometry)]))
            owned.Dispose();

        Raylib_cs.Raylib.UnloadTexture(_noise);
    }
}
