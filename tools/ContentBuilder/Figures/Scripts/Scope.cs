using ContentBuilder.Formulas;

namespace ContentBuilder.Figures.Scripts;

/// <summary>The named values that a formula sees: its own, then those of the scopes around it.</summary>
public sealed class Scope(Scope? outer = null) : IFormulaScope
{
    private readonly Dictionary<string, Vector3> _values = [];

    public Vector3 this[string name]
    {
        get => _values.TryGetValue(name, out var value) ? value : outer?[name] ?? throw new FormatException($"'{name}' has no value here");
        set => _values[name] = value;
    }

    public Vector3 ValueOf(string name) => this[name];

    public Scope With(string name, float number) => new(this) { [name] = new Vector3(number) };
}
