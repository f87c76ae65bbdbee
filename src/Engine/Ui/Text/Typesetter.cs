using System.Runtime.InteropServices;
using Engine.Assets.Fonts;

namespace Engine.Ui;

/// <summary>
/// Breaks a label's text into placed letters and lines. One serves all labels, so a result holds only until the next call.
/// </summary>
internal sealed class Typesetter(Theme theme)
{
    /// <summary>Text that was given exactly its own width must not wrap over a rounding error.</summary>
    public const float Slack = 0.5f;

    private const int EveningSteps = 6;

    private readonly List<Letter> _letters = [];
    private readonly List<Line> _lines = [];
    private readonly Stack<Color> _colors = new();
    private readonly Stack<float> _sizes = new();
    private readonly Stack<FontFace> _faces = new();

    public ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(_letters);

    public ReadOnlySpan<Line> Lines => CollectionsMarshal.AsSpan(_lines);

    public Vector2 Size { get; private set; }

    public Typesetter Set(Label label, float size, float width)
    {
        Read(label, size);
        BreakLines(label, size, width);
        return this;
    }

    /// <summary>Makes the lines of what was set last as equal as they can be without another line, so that no word stands alone.</summary>
    public Typesetter Even(Label label, float size)
    {
        var (lines, narrow, wide) = (_lines.Count, Size.X / 2, Size.X);

        if (lines == 1)
            return this;

        for (var step = 0; step < EveningSteps; step++)
        {
            var middle = (narrow + wide) / 2;

            BreakLines(label, size, middle);
            (narrow, wide) = _lines.Count > lines ? (middle, wide) : (narrow, middle);
        }

        BreakLines(label, size, wide);
        return this;
    }

    public float OffsetOf(int letter) => letter < _letters.Count ? _letters[letter].X : Size.X;

    public override string ToString() => string.Concat(_letters.Select(letter => letter.Character));

    private void BreakLines(Label label, float size, float width)
    {
        _lines.Clear();
        Size = Vector2.Zero;

        for (var start = 0; start <= _letters.Count;)
        {
            var line = BreakLine(start, size, width + Slack, label.Tracking, out start);
            _lines.Add(line);
            Size = new Vector2(Math.Max(Size.X, line.Width), Size.Y + line.Size * label.Leading);
        }
    }

    private void Read(Label label, float size)
    {
        var text = label.Letters;
        _letters.Clear();
        _colors.Clear();
        _sizes.Clear();
        _faces.Clear();
        _faces.Push(label.Face);

        for (var at = 0; at < text.Length; at++)
        {
            if (label.ReadsRuns && text[at] is '<' or '[' && text[at..].IndexOfAny('>', ']') is > 0 and var end
                && ReadTag(text.Slice(at + 1, end - 1), label.FontSize))
            {
                at += end;
                continue;
            }

            if (text[at] == '\r')
                continue;

            var face = _faces.Peek();

            _letters.Add(new Letter
            {
                Character = text[at],
                Glyph = face[text[at]],
                Kerning = _letters.Count > 0 ? face.Kerning(_letters[^1].Character, text[at]) : 0,
                Size = _sizes.TryPeek(out var share) ? size * share : size,
                Color = _colors.TryPeek(out var color) ? color : null,
            });
        }
    }

    /// <summary>False for what is no tag and so shows as text. A run need not be closed.</summary>
    private bool ReadTag(ReadOnlySpan<char> tag, float baseSize)
    {
        if (tag.StartsWith("color=") && theme.TryColor(tag["color=".Length..].Trim('"'), out var color))
            _colors.Push(color);
        else if (tag.StartsWith("size=") && float.TryParse(tag["size=".Length..].TrimEnd('%'), out var size))
            _sizes.Push(size / (tag[^1] == '%' ? 100 : baseSize));
        else if (tag is "/color")
            _colors.TryPop(out _);
        else if (tag is "/size")
            _sizes.TryPop(out _);
        else if (tag is "b")
            _faces.Push(theme.Bold(_faces.Peek()));
        else if (tag is "/b" && _faces.Count > 1)
            _faces.Pop();
        else
            return false;

        return true;
    }

    private Line BreakLine(int start, float size, float width, float tracking, out int next)
    {
        var letters = CollectionsMarshal.AsSpan(_letters);
        var (x, blank, end) = (0f, -1, start);

        for (; end < letters.Length && letters[end].Character != '\n'; end++)
        {
            ref var letter = ref letters[end];
            letter.X = end == start ? 0 : x + letter.Kerning * letter.Size;
            x = letter.Right + tracking;

            if (letter.Character == ' ')
                blank = end;
            else if (letter.Right > width && end > start)
                break;
        }

        var overflowed = end < letters.Length && letters[end].Character != '\n';
        end = overflowed && blank > start ? blank : end;

        // A word longer than the line is cut; at a blank or a line end that letter is dropped.
        next = overflowed && end != blank ? end : end + 1;
        var largest = end > start ? 0 : size;

        foreach (var letter in letters[start..end])
            largest = Math.Max(largest, letter.Size);

        return new Line(start, end, end > start ? letters[end - 1].Right : 0, largest);
    }

    public struct Letter
    {
        public char Character;
        public Glyph Glyph;
        public float Kerning;
        public float Size;
        public float X;
        public Color? Color;

        public readonly float Right => X + Glyph.Advance * Size;
    }

    public readonly record struct Line(int Start, int End, float Width, float Size);
}
