using System.Globalization;
using System.Text.RegularExpressions;
using ContentBuilder.Formulas;

namespace ContentBuilder.Pictures.Language;

/// <summary>The named values that a drawing sees: its own, then those of whoever uses it.</summary>
internal sealed partial class Scope(Scope? outer = null)
{
    private readonly Dictionary<string, string> _values = [];

    public string this[string name]
    {
        get => Find(name) ?? throw new FormatException($"nothing is named '{name}'");
        set => _values[name] = value;
    }

    public string? Find(string name) => _values.TryGetValue(name, out var value) ? value : outer?.Find(name);

    public float Number(string name) => float.Parse(this[name], CultureInfo.InvariantCulture);

    public void Set(string name, float number) => _values[name] = Write(number);

    /// <summary>A scope inside this one that starts with the given values.</summary>
    public Scope With(IEnumerable<KeyValuePair<string, string>> values)
    {
        var inner = new Scope(this);

        foreach (var (name, value) in values)
            inner[name] = value;

        return inner;
    }

    /// <summary>Replaces each $name by its value and each {formula} by its result.</summary>
    public string Expand(string text, Random dice) => Hole().Replace(text, hole => hole.Groups["name"] is { Success: true } name
        ? this[name.Value]
        : Write(Evaluate(hole.Groups["formula"].Value, dice)));

    public float Evaluate(string formula, Random dice) => FormulaReader.Read(formula.Replace(" ", ""))(new Throw(this, dice)).X;

    private static string Write(float number) => number.ToString("0.####", CultureInfo.InvariantCulture);

    [GeneratedRegex(@"\$(?<name>[a-z][a-z0-9_]*)|\{(?<formula>[^}]*)\}")]
    private static partial Regex Hole();

    private sealed record Throw(Scope Scope, Random Dice) : IFormulaScope
    {
        public Vector3 ValueOf(string name) => new(Scope.Number(name));

        public float NextChance() => Dice.NextSingle();
    }
}
