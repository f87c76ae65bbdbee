using System.Globalization;

namespace ContentBuilder.Pictures.Language;

/// <summary>The arithmetic between braces: + - * / %, brackets, named numbers and a few functions. Angles are in degrees.</summary>
internal sealed class Formula
{
    private readonly string _text;
    private readonly Scope _scope;
    private readonly Random _dice;
    private int _at;

    private Formula(string text, Scope scope, Random dice) => (_text, _scope, _dice) = (text.Replace(" ", ""), scope, dice);

    private char Next => _at < _text.Length ? _text[_at] : '\0';

    public static float Evaluate(string text, Scope scope, Random dice)
    {
        var formula = new Formula(text, scope, dice);
        var result = formula.Sum();
        return formula.Next == '\0' ? result : throw formula.Unreadable();
    }

    private float Sum()
    {
        var value = Product();

        while (Next is '+' or '-')
            value = _text[_at++] == '+' ? value + Product() : value - Product();

        return value;
    }

    private float Product()
    {
        var value = Term();

        while (Next is '*' or '/' or '%')
        {
            value = _text[_at++] switch
            {
                '*' => value * Term(),
                '/' => value / Term(),
                _ => value % Term(),
            };
        }

        return value;
    }

    private float Term()
    {
        if (Take('-'))
            return -Term();

        if (Take('('))
            return Bracketed() is [var only] ? only : throw Unreadable();

        var start = _at;

        while (char.IsLetterOrDigit(Next) || Next is '.' or '_')
            _at++;

        var word = _at > start ? _text[start.._at] : throw Unreadable();

        return Take('(')
            ? Call(word, Bracketed())
            : float.Parse(char.IsLetter(word[0]) ? _scope[word] : word, CultureInfo.InvariantCulture);
    }

    private List<float> Bracketed()
    {
        List<float> values = [Sum()];

        while (Take(','))
            values.Add(Sum());

        return Take(')') ? values : throw Unreadable();
    }

    private float Call(string function, List<float> values) => (function, values) switch
    {
        ("sin", [var degrees]) => MathF.Sin(float.DegreesToRadians(degrees)),
        ("cos", [var degrees]) => MathF.Cos(float.DegreesToRadians(degrees)),
        ("abs", [var value]) => MathF.Abs(value),
        ("floor", [var value]) => MathF.Floor(value),
        ("pow", [var value, var power]) => MathF.Pow(value, power),
        ("min", [var first, var second]) => MathF.Min(first, second),
        ("max", [var first, var second]) => MathF.Max(first, second),
        ("rand", [var low, var high]) => float.Lerp(low, high, _dice.NextSingle()),
        ("chance", [var share]) => _dice.NextSingle() < share ? 1 : 0,
        _ => throw new FormatException($"there is no function '{function}' of {values.Count} numbers"),
    };

    private bool Take(char sign)
    {
        if (Next != sign)
            return false;

        _at++;
        return true;
    }

    private FormatException Unreadable() => new($"can't read the formula '{_text}'");
}
