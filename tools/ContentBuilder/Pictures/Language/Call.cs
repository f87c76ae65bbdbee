using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace ContentBuilder.Pictures.Language;

/// <summary>An instruction with its holes filled: words that its verb takes in order, and name=value options in any place.</summary>
internal sealed partial class Call
{
    private readonly Queue<string> _words = new();
    private readonly Dictionary<string, string> _options = [];
    private readonly HashSet<string> _unread = [];

    public Call(Painter painter, string words, List<Instruction> body)
    {
        (Painter, Body) = (painter, body);

        foreach (Match word in Token().Matches(words))
        {
            if (word.Groups["name"] is { Success: true } name)
                _options[name.Value] = word.Groups["value"].Value;
            else
                _words.Enqueue(word.Groups["value"].Value);
        }

        _unread.UnionWith(_options.Keys);
    }

    public Painter Painter { get; }

    public List<Instruction> Body { get; }

    public SKCanvas Canvas => Painter.Canvas;

    public bool HasMore => _words.Count > 0;

    public string Peek() => _words.TryPeek(out var word) ? word : throw new FormatException("a word is missing at the end");

    public string Word()
    {
        Peek();
        return _words.Dequeue();
    }

    public string[] Rest()
    {
        var rest = _words.ToArray();
        _words.Clear();
        return rest;
    }

    public float Number() => float.Parse(Word(), CultureInfo.InvariantCulture);

    public float Number(float otherwise) => HasMore ? Number() : otherwise;

    public SKPoint Point() => new(Number(), Number());

    /// <summary>A box for what has no edges of its own, such as clouds: it goes on through the picture's margin.</summary>
    public SKRect Continued(SKRect box) => Painter.Frame.Continue(box, Canvas.TotalMatrix);

    public SKRect Box() => SKRect.Create(Number(), Number(), Number(), Number());

    public SKColor Colour() => Painter.Palette.Colour(Word());

    public Brush Brush() => Language.Brush.Parse(Word(), Painter.Palette);

    /// <summary>The picture's frame, where it has a margin and nothing has moved the drawing.</summary>
    public Frame? Frame => Painter.Frame is { HasMargin: true } frame && frame.Placing == Canvas.TotalMatrix ? frame : null;

    /// <summary>The bounds of the last shape, without what a margin has added to it. Gradients run across them.</summary>
    public SKRect Extent { get; private set; }

    public SKPath Shape()
    {
        var kind = Peek();
        var shape = Shapes.Read(this);
        Extent = kind == "all" ? Painter.Frame.Framed(shape.TightBounds, Canvas.TotalMatrix) : shape.TightBounds;

        if (Frame is not { } frame || !Language.Frame.IsGround(kind, Extent))
            return shape;

        using (shape)
            return frame.Continue(shape);
    }

    public string? Option(string name)
    {
        _unread.Remove(name);
        return _options.GetValueOrDefault(name);
    }

    public float Option(string name, float otherwise) =>
        Option(name) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    public SKColor? ColourOption(string name) => Option(name) is { } text ? Painter.Palette.Colour(text) : null;

    public SKBlendMode Blend(SKBlendMode otherwise = SKBlendMode.SrcOver) => Option("blend") switch
    {
        null => otherwise,
        "over" => SKBlendMode.SrcOver,
        "add" => SKBlendMode.Plus,
        "screen" => SKBlendMode.Screen,
        "multiply" => SKBlendMode.Multiply,
        "erase" => SKBlendMode.DstOut,
        "keep" => SKBlendMode.DstIn,
        "onto" => SKBlendMode.SrcATop,
        var other => throw new FormatException($"there is no blend '{other}'"),
    };

    public IReadOnlyDictionary<string, string> AllOptions()
    {
        _unread.Clear();
        return _options;
    }

    public void DrawBody() => Painter.Run(Body);

    /// <summary>Refuses what the verb had no use for, which is nearly always a slip of the pen.</summary>
    public void Finish()
    {
        if (_words.Concat(_unread).FirstOrDefault() is { } spare)
            throw new FormatException($"'{spare}' means nothing here");
    }

    [GeneratedRegex("""(?:(?<name>[a-z][a-z0-9_]*)=)?(?:"(?<value>[^"]*)"|(?<value>\S+))""")]
    private static partial Regex Token();
}
