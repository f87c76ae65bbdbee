using Raylib_cs;

namespace Engine.Desktop.World.Gpu;

/// <summary>A pair of shaders from the folder Shaders. Setting a value that the program does not use does nothing.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private readonly Shader _shader;
    private readonly Dictionary<string, int> _places = [];

    /// <param name="preamble">Stands between the common head and the fragment shader.</param>
    public ShaderProgram(string vertex, string fragment, string preamble = "")
    {
        _shader = Raylib.LoadShaderFromMemory(Source($"{vertex}.vert"), $"{Source("common")}\n{preamble}\n{Source($"{fragment}.frag")}");

        if (_shader.Id == 0 || _shader.Id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException($"The graphics driver refuses the shaders {vertex} and {fragment}.");
    }

    public static string Source(string name)
    {
        using var reader = new StreamReader(typeof(ShaderProgram).Assembly.GetManifestResourceStream($"{name}.glsl")!);
        return reader.ReadToEnd();
    }

    /// <summary>An enumeration's members as constants, so that shaders and code cannot disagree about their numbers.</summary>
    public static string Constants<T>() where T : struct, Enum =>
        string.Concat(Enum.GetValues<T>().Select(member => $"#ifndef {member}\n#define {member} {member:D}\n#endif\n"));

    public ShaderProgram Use()
    {
        Rlgl.EnableShader(_shader.Id);
        return this;
    }

    public ShaderProgram Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);

    public ShaderProgram Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);

    public ShaderProgram Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);

    public ShaderProgram Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4);

    public ShaderProgram Set(string name, in Matrix4x4 value)
    {
        Rlgl.SetUniformMatrix(PlaceOf(name), Matrix4x4.Transpose(value));
        return this;
    }

    public ShaderProgram SetBones(ReadOnlySpan<Matrix4x4> bones)
    {
        var rows = stackalloc Vector4[3 * bones.Length];

        for (var i = 0; i < bones.Length; i++)
        {
            var turned = Matrix4x4.Transpose(bones[i]);
            (rows[3 * i], rows[3 * i + 1], rows[3 * i + 2]) = (turned.X, turned.Y, turned.Z);
        }

        return Set("uBones", rows, ShaderUniformDataType.Vec4, 3 * bones.Length);
    }

    public ShaderProgram SetTexture(string name, int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(0);
        return Set(name, &slot, ShaderUniformDataType.Int);
    }

    public void Dispose() => Raylib.UnloadShader(_shader);

    private ShaderProgram Set(string name, void* value, ShaderUniformDataType type, int count = 1)
    {
        if (PlaceOf(name) is >= 0 and var place)
            Rlgl.SetUniform(place, value, (int)type, count);

        return this;
    }

    private int PlaceOf(string name) =>
        _places.TryGetValue(name, out var place) ? place : _places[name] = Raylib.GetShaderLocation(_shader, name);
}
