using System.Runtime.InteropServices;
using Engine.Assets.Fonts;

namespace Engine.Ui;

/// <summary>A band of colour around letters; the softness blurs its edge into a shadow.</summary>
public readonly record struct TextOutline(Color Color, float Width, float Softness = 0);

/// <summary>Text, with runs of colour and size, wrapped or shrunk to fit its rectangle.</summary>
public class Label : Graphic, IHasContentSize
{
    // An outline that reached the end of the distance field would show the letter's box.
    private const float UsableField = 0.47f;

    // How far a slanted letter leans to the right, as a share of its height.
    private const float Lean = 0.2f;

    private char[] _letters = [];
    private int _length;
    private string? _text = "";

    public virtual string Text
    {
        get => _text ??= new string(Letters);
        set
        {
            SetText(value);
            _text = value ?? "";
        }
    }

    /// <summary>The name of the face, such as "bold".</summary>
    public string Font { get; set => ChangeShape(ref field, value); } = "medium";

    public float FontSize { get; set => ChangeShape(ref field, value); } = 22;

    /// <summary>When above 0, text that does not fit shrinks, at most to this size.</summary>
    public float SmallestSize { get; set => ChangeShape(ref field, value); }

    public bool Wraps { get; set => ChangeShape(ref field, value); }

    /// <summary>Where the text stands in its rectangle, as shares from the lower left.</summary>
    public Vector2 Alignment { get; set => ChangeLook(ref field, value); } = new(0, 0.5f);

    public bool IsItalic { get; set => ChangeLook(ref field, value); }

    /// <summary>Canvas units added between letters.</summary>
    public float Tracking { get; set => ChangeShape(ref field, value); }

    /// <summary>The height of a line as a multiple of its size.</summary>
    public float Leading { get; set => ChangeShape(ref field, value); } = 1.34f;

    public TextOutline Outline { get; set => ChangeLook(ref field, value); }

    /// <summary>When false, tags show as they are written, as they must in what a player typed.</summary>
    public bool ReadsRuns { get; set => ChangeShape(ref field, value); } = true;

    /// <summary>How many letters are drawn; the rest keep their room, so that typing text does not jump.</summary>
    public int VisibleLetters { get; set => ChangeLook(ref field, value); } = int.MaxValue;

    /// <summary>The text as a player reads it, without its tags.</summary>
    public string PlainText => Set(FontSize, float.MaxValue).ToString();

    public float PreferredWidth => Set(FontSize, float.MaxValue).Size.X;

    /// <summary>The height of the text at the rectangle's present width.</summary>
    public float PreferredHeight => ContentHeight(Rect.Width - Rect.Padding.Horizontal);

    /// <summary>Whether the text leaves its rectangle even at its smallest.</summary>
    public bool Overflows
    {
        get
        {
            var room = Rect.Bounds.Inset(Rect.Padding).Size;
            return !Fits(SetToFit(room), room);
        }
    }

    public bool HasContent => _length > 0;

    internal ReadOnlySpan<char> Letters => _letters.AsSpan(0, _length);

    internal FontFace Face => Theme.Current.Face(Font);

    /// <summary>Sets the text without making a string, for numbers that change in every frame.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(Letters))
            return;

        if (_letters.Length < text.Length)
            _letters = new char[text.Length + 8];

        text.CopyTo(_letters);
        (_length, _text) = (text.Length, null);
        MarkShapeDirty();
    }

    /// <summary>Shows a number without making a string.</summary>
    public void SetNumber(long number, ReadOnlySpan<char> format = default)
    {
        Span<char> digits = stackalloc char[64];
        number.TryFormat(digits, out var length, format);
        SetText(digits[..length]);
    }

    /// <summary>Shows seconds as minutes and seconds, 01:30, without making a string.</summary>
    public void SetMinutes(int seconds)
    {
        Span<char> text = stackalloc char[16];

        text.TryWrite($"{seconds / 60:00}:{seconds % 60:00}", out var length);
        SetText(text[..length]);
    }

    /// <summary>A number with its thousands set apart: 12,500.</summary>
    public void SetAmount(long amount) => SetNumber(amount, "N0");

    public float ContentWidth() => PreferredWidth;

    public float ContentHeight(float width) => Set(FontSize, width).Size.Y;

    /// <summary>Whether its font has the letter; any other is drawn as a question mark.</summary>
    public bool CanShow(char letter) => Face.Has(letter);

    /// <summary>How far from the start of a single line a letter begins.</summary>
    internal float OffsetOf(int letter) => Set(FontSize, float.MaxValue).OffsetOf(letter);

    protected override void Build(UiMesh mesh, Area bounds)
    {
        var inner = bounds.Inset(Rect.Padding);
        var text = SetToFit(inner.Size);
        mesh.Texture = new UiTexture(Theme.Current.Fonts.Page, IsFont: true);

        // All outlines go first, so that none covers a neighbouring letter.
        if (Outline.Width + Outline.Softness > 0)
            AddLetters(mesh, text, inner, asOutline: true);

        AddLetters(mesh, text, inner, asOutline: false);
    }

    private static bool Fits(Typesetter text, Vector2 room) =>
        text.Size.X <= room.X + Typesetter.Slack && (text.Lines.Length == 1 || text.Size.Y <= room.Y + Typesetter.Slack);

    private Typesetter Set(float size, float width) => Theme.Current.Typesetter.Set(this, size, Wraps ? width : float.MaxValue);

    private Typesetter SetToFit(Vector2 room)
    {
        var (text, size) = (Set(FontSize, room.X), FontSize);

        while (SmallestSize > 0 && size - 1 >= SmallestSize && !Fits(text, room))
            text = Set(--size, room.X);

        return Wraps && Alignment.X == 0.5f ? text.Even(this, size) : text;
    }

    private void AddLetters(UiMesh mesh, Typesetter text, Area inner, bool asOutline)
    {
        var (fonts, metrics) = (Theme.Current.Fonts, Face.Metrics);
        var top = inner.Max.Y - (inner.Height - text.Size.Y) * (1 - Alignment.Y);

        foreach (var line in text.Lines)
        {
            // Capitals, not the line's box, are what looks centred.
            var (height, capitals) = (line.Size * Leading, line.Size * metrics.CapHeight);
            var pen = new Vector2(inner.Min.X + (inner.Width - line.Width) * Alignment.X, top - (height + capitals) / 2);
            top -= height;

            for (var index = line.Start; index < Math.Min(line.End, VisibleLetters); index++)
            {
                var letter = text.Letters[index];
                var corner = pen + new Vector2(letter.X + letter.Glyph.Offset.X * letter.Size, -letter.Glyph.Offset.Y * letter.Size);
                var place = Area.FromTopLeft(corner.X, corner.Y, letter.Glyph.Size * letter.Size);

                if (place.IsEmpty)
                    continue;

                var field = 2 * metrics.Spread * letter.Size / metrics.TexelsPerEm;
                var shared = new UiVertex { Detail = field, Pen = pen, Outline = asOutline ? OutlineWithin(field) : default };
                var (upper, lower) = (Shade(letter, (place.Max.Y - pen.Y) / capitals), Shade(letter, (place.Min.Y - pen.Y) / capitals));
                mesh.AddQuad(place, letter.Glyph.Texels.ToUv(fonts.PageWidth, fonts.PageHeight), upper, lower, shared);

                if (!IsItalic)
                    continue;

                foreach (ref var vertex in CollectionsMarshal.AsSpan(mesh.Vertices)[^4..])
                    vertex.Position.X += Lean * (vertex.Position.Y - pen.Y);
            }
        }

        Color Shade(in Typesetter.Letter letter, float height) => (asOutline ? Outline.Color : letter.Color) is { } own
            ? own with { A = own.A * Color.A }
            : ColorAt(height);
    }

    private Vector2 OutlineWithin(float field) =>
        new Vector2(Outline.Width, Outline.Softness) * Math.Min(1, field * UsableField / (Outline.Width + Outline.Softness));
}
