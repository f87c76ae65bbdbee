using Engine.Graphics;
using Engine.Maths;

namespace ContentBuilder.Formulas;

/// <summary>Gives a value in a scope. Numbers and colours are the same thing: a number is a grey.</summary>
public delegate Vector3 Formula(IFormulaScope scope);

/// <summary>What a formula sees.</summary>
public interface IFormulaScope
{
    Vector3 ValueOf(string name);

    /// <summary>A chance from 0 up to 1, another at each call. Where a line must always give the same, there is none.</summary>
    float NextChance() => throw new FormatException("there are no dice here: use rnd(number)");
}

/// <summary>Reads arithmetic without blanks, such as <c>.2*bulk</c> or <c>mix(skin,$E08A78,.25)</c>. Angles are degrees.</summary>
public sealed class FormulaReader
{
    public const string Folder = "tools/ContentBuilder/Formulas";

    private readonly string _text;
    private int _at;

    private FormulaReader(string text) => _text = text;

    private char Next => _at < _text.Length ? _text[_at] : '\0';

    public static Formula Read(string text)
    {
        var reader = new FormulaReader(text);
        var formula = reader.Sum();
        return reader._at == text.Length ? formula : throw reader.Unexpected();
    }

    private Formula Sum()
    {
        var sum = Product();

        while (Next is '+' or '-')
        {
            var (left, sign, right) = (sum, _text[_at++] == '+' ? 1f : -1f, Product());
            sum = scope => left(scope) + sign * right(scope);
        }

        return sum;
    }

    private Formula Product()
    {
        var product = Atom();

        while (Next is '*' or '/' or '%')
        {
            var (left, operation, right) = (product, _text[_at++], Atom());
            product = operation switch
            {
                '*' => scope => left(scope) * right(scope),
                '/' => scope => left(scope) / right(scope),
                _ => scope => new Vector3(MathF.Abs(left(scope).X % right(scope).X)),
            };
        }

        return product;
    }

    private Formula Atom()
    {
        if (Take('-'))
        {
            var negated = Atom();
            return scope => -negated(scope);
        }

        if (Take('('))
        {
            var inner = Sum();
            return Take(')') ? inner : throw Unexpected();
        }

        if (Take('$'))
            return Constant(Color.Parse(While(char.IsAsciiHexDigit)).Rgb);

        if (char.IsAsciiDigit(Next) || Next == '.')
            return Constant(new Vector3(float.Parse(While(c => char.IsAsciiDigit(c) || c == '.'))));

        var name = While(c => char.IsAsciiLetterOrDigit(c) || c == '_');

        if (name.Length == 0)
            throw Unexpected();

        return Take('(') ? Call(name) : scope => scope.ValueOf(name);
    }

    private Formula Call(string name)
    {
        List<Formula> arguments = [Sum()];

        while (Take(','))
            arguments.Add(Sum());

        if (!Take(')'))
            throw Unexpected();

        return (name, arguments) switch
        {
            ("sin", [var a]) => scope => Vector3.Sin(Vector3.DegreesToRadians(a(scope))),
            ("cos", [var a]) => scope => Vector3.Cos(Vector3.DegreesToRadians(a(scope))),
            ("abs", [var a]) => scope => Vector3.Abs(a(scope)),
            ("floor", [var a]) => scope => new Vector3(MathF.Floor(a(scope).X)),
            ("pow", [var a, var b]) => scope => new Vector3(MathF.Pow(a(scope).X, b(scope).X)),
            ("rand", [var a, var b]) => scope => Vector3.Lerp(a(scope), b(scope), scope.NextChance()),
            ("chance", [var a]) => scope => scope.NextChance() < a(scope).X ? Vector3.One : Vector3.Zero,
            ("sq", [var a]) => scope => a(scope) * a(scope),
            ("sqrt", [var a]) => scope => Vector3.SquareRoot(Vector3.Max(a(scope), Vector3.Zero)),
            ("sat", [var a]) => scope => Vector3.Clamp(a(scope), Vector3.Zero, Vector3.One),
            ("step", [var a]) => scope => a(scope).X > 0 ? Vector3.One : Vector3.Zero,
            ("rnd", [var a]) => scope => new Vector3(Scatter.Of((int)MathF.Round(a(scope).X * 16), 1)),
            ("min", [var a, var b]) => scope => Vector3.Min(a(scope), b(scope)),
            ("max", [var a, var b]) => scope => Vector3.Max(a(scope), b(scope)),
            ("pale", [var a, var b]) => scope => Vector3.Lerp(a(scope), Vector3.One, b(scope)),
            ("mix", [var a, var b, var t]) => scope => Vector3.Lerp(a(scope), b(scope), t(scope)),
            _ => throw new FormatException($"there is no function {name} of {arguments.Count} values"),
        };
    }

    private static Formula Constant(Vector3 value) => _ => value;

    private bool Take(char wanted)
    {
        if (Next != wanted)
            return false;

        _at++;
        return true;
    }

    private string While(Func<char, bool> belongs)
    {
        var start = _at;

        while (belongs(Next))
            _at++;

        return _text[start.._at];
    }

    private FormatException Unexpected() => new($"cannot read '{_text}' after '{_text[.._at]}'");
}
