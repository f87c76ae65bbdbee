using ContentBuilder.Pictures.Language;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Verbs that name values, repeat, choose, and draw other drawings.</summary>
internal static class FlowVerbs
{
    /// <summary>use NAME [X Y [SCALE [TURN]]] name=value…: draws a part or a picture, which sees all of the user's values.</summary>
    [Verb]
    public static void Use(Call call)
    {
        var drawing = call.Painter.Library.Drawing(call.Word());

        if (call.HasMore)
            PlaceVerbs.Place(call);

        call.Painter.Run(drawing, call.AllOptions());
    }

    /// <summary>as KEY name=value…: the lines below see the portrait record of that member of the cast.</summary>
    [Verb]
    public static void As(Call call) => call.Painter.Run(call.Body, call.Painter.Library.Sitter(call.Word()).Concat(call.AllOptions()));

    /// <summary>let name=value…</summary>
    [Verb]
    public static void Let(Call call)
    {
        foreach (var (name, value) in call.AllOptions())
            call.Painter.Scope[name] = value;
    }

    /// <summary>default name=value…: like let, for names that have no value yet.</summary>
    [Verb]
    public static void Default(Call call)
    {
        foreach (var (name, value) in call.AllOptions())
            call.Painter.Scope[name] = call.Painter.Scope.Find(name) ?? value;
    }

    /// <summary>pick NAME INDEX A B C…: names one of the words, counting round and round.</summary>
    [Verb]
    public static void Pick(Call call)
    {
        var (name, index, words) = (call.Word(), (int)call.Number(), call.Rest());
        call.Painter.Scope[name] = words[Math.Abs(index) % words.Length];
    }

    /// <summary>repeat COUNT [NAME]: $i, or the name, counts from 0.</summary>
    [Verb]
    public static void Repeat(Call call)
    {
        var (count, name) = ((int)call.Number(), call.HasMore ? call.Word() : "i");

        for (var index = 0; index < count; index++)
            call.Painter.Run(call.Body, [new(name, $"{index}")]);
    }

    /// <summary>each x,y 1,2 3,4…: draws once for each word, with its values under the names of the first; $i counts.</summary>
    [Verb]
    public static void Each(Call call)
    {
        var names = call.Word().Split(',');

        foreach (var (index, word) in call.Rest().Index())
        {
            if (word.Split(',') is var values && values.Length != names.Length)
                throw new FormatException($"'{word}' should hold {names.Length} values");

            call.Painter.Run(call.Body, [new("i", $"{index}"), .. names.Zip(values, KeyValuePair.Create)]);
        }
    }

    /// <summary>if NUMBER (above 0), or if WORD is A B…, or if WORD not A B…</summary>
    [Verb]
    public static void If(Call call)
    {
        var holds = call.Rest() switch
        {
            [var word, "is", .. var others] => others.Contains(word),
            [var word, "not", .. var others] => !others.Contains(word),
            [var number] => call.Painter.Scope.Evaluate(number, call.Painter.Dice) > 0,
            _ => throw new FormatException("write 'if NUMBER', 'if WORD is …' or 'if WORD not …'"),
        };

        if (holds)
            call.DrawBody();
    }

    /// <summary>seed NUMBER: the lines below throw their own dice, so they stay the same when the rest changes.</summary>
    [Verb]
    public static void Seed(Call call)
    {
        var outer = call.Painter.Dice;
        call.Painter.Dice = new Random((int)call.Number());
        call.DrawBody();
        call.Painter.Dice = outer;
    }
}
