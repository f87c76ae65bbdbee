using YamlDotNet.RepresentationModel;

namespace ContentBuilder.Baking;

public sealed partial class YamlValue
{
    public string Text(string? fallback = null) =>
        _node is YamlScalarNode scalar ? scalar.Value! : !Exists && fallback is not null ? fallback : throw Expected("a text");

    public int Int(int? fallback = null) => Parsed(fallback, "a whole number");

    public long Long(long? fallback = null) => Parsed(fallback, "a whole number");

    public float Float(float? fallback = null) => Parsed(fallback, "a number");

    public double Double(double? fallback = null) => Parsed(fallback, "a number");

    public bool Bool(bool? fallback = null) => Parsed(fallback, "true or false");

    public string[] Texts() => [.. Items.Select(item => item.Text())];

    public int[] Ints() => [.. Items.Select(item => item.Int())];

    public float[] Floats() => [.. Items.Select(item => item.Float())];

    public Vector2 Vector2(Vector2? fallback = null) => !Exists && fallback is { } value ? value : new Vector2(Exactly(2));

    public Vector3 Vector3(Vector3? fallback = null) => !Exists && fallback is { } value ? value : new Vector3(Exactly(3));

    /// <summary>A member of the enumeration by name; case, blanks, dashes and underscores do not matter.</summary>
    public T Enum<T>(T? fallback = null)
        where T : struct, Enum
    {
        if (!Exists && fallback is { } value)
            return value;

        var names = System.Enum.GetNames<T>();
        var wanted = Bare(Text());
        var name = names.FirstOrDefault(name => Bare(name) == wanted) ?? throw Expected($"one of {string.Join(", ", names)}");

        return System.Enum.Parse<T>(name);
    }

    private static string Bare(string name) => string.Concat(name.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    private float[] Exactly(int count) => Items.Count == count ? Floats() : throw Expected($"{count} numbers");

    private T Parsed<T>(T? fallback, string what)
        where T : struct, IParsable<T>
    {
        if (!Exists && fallback is { } value)
            return value;

        return _node is YamlScalarNode scalar && T.TryParse(scalar.Value, null, out var parsed) ? parsed : throw Expected(what);
    }
}
