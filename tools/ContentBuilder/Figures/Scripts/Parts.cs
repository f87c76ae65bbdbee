using ContentBuilder.Formulas;
using Engine.Maths;

namespace ContentBuilder.Figures.Scripts;

/// <summary>Reads what scripts draw on: named parts, and named values.</summary>
public static class Parts
{
    public static Dictionary<string, List<Statement>> Read(IEnumerable<SourceFile> files, IReadOnlySet<string> keywords)
    {
        var parts = new Dictionary<string, List<Statement>>();

        foreach (var part in files.SelectMany(file => file.Yaml.Members))
        {
            if (!parts.TryAdd(part.Key, Statement.ReadAll(part, keywords)))
                throw part.Error($"There is another part named '{part.Key}'.");
        }

        return parts;
    }

    /// <summary>A scope with the members of a map, each a colour of six hex digits or a formula.</summary>
    public static Scope Values(YamlValue map, Scope? outer = null)
    {
        var scope = new Scope(outer);

        foreach (var member in map.Members)
            scope[member.Key] = Value(member, member.Text(), scope);

        return scope;
    }

    public static Vector3 Value(YamlValue place, string text, Scope scope)
    {
        try
        {
            return Color.TryParse(text, out var color) && text.Length == 6 ? color.Rgb : FormulaReader.Read(text)(scope);
        }
        catch (FormatException fault)
        {
            throw place.Error(fault.Message);
        }
    }

    /// <summary>Blank-separated formulas, from the word at <paramref name="skip"/> on.</summary>
    public static float[] Numbers(YamlValue place, Scope scope, int skip = 0) =>
        [.. place.Text().Split(' ', StringSplitOptions.RemoveEmptyEntries).Skip(skip).Select(word => Value(place, word, scope).X)];
}
