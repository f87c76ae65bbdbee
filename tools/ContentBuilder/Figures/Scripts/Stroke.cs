using System.Collections.Immutable;

namespace ContentBuilder.Figures.Scripts;

/// <summary>A line of a script as it is carried out: where it stands, and all that it and the lines around it say.</summary>
public sealed record Stroke(Scope Scope, Matrix4x4 Placement, bool Mirrored, ImmutableDictionary<string, Phrase> Settings)
{
    public static Stroke Start(Scope scope) => new(scope, Matrix4x4.Identity, false, ImmutableDictionary<string, Phrase>.Empty);

    public Phrase? this[string keyword] => Settings.GetValueOrDefault(keyword);

    public float Number(string keyword, float otherwise, int index = 0) => this[keyword]?.Number(Scope, index, otherwise) ?? otherwise;

    public Vector3 Vector(string keyword) => this[keyword]?.Vector(Scope) ?? Vector3.Zero;

    public Vector3 Extent(string keyword) => this[keyword]?.Extent(Scope) ?? Vector3.Zero;

    public Vector3? Color(string keyword, int index) =>
        this[keyword] is { } phrase && index < phrase.Words.Count ? phrase.Formulas[index](Scope) : null;

    public Stroke Moved(Matrix4x4 local) => this with { Placement = local * Placement };
}
