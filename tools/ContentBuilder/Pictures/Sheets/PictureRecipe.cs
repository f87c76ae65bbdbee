using ContentBuilder.Pictures.Language;
using ContentBuilder.Pictures.Space;
using Engine.Assets.Pictures;
using SkiaSharp;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>A picture before it is painted: its measures, its drawing, and the values that tell it from its family.</summary>
internal sealed record PictureRecipe(string Address, Sheet Sheet, List<Instruction> Drawing, Dictionary<string, string> Values)
{
    public Vector2 Size { get; private init; }

    public float Scale { get; private init; }

    public float Pad { get; private init; }

    /// <summary>Units painted on each side beyond what every screen shows.</summary>
    public Vector2 Margin { get; private init; }

    public Slices Slices { get; private init; }

    public float TexelCount => (Size.X + 2 * Border.X) * (Size.Y + 2 * Border.Y) * Scale * Scale;

    private Vector2 Border => new Vector2(Pad) + Margin;

    /// <summary>Reads a drawing, or a map of <c>draw</c> and what differs from the sheet; <c>each</c> makes a family of it.</summary>
    public static IEnumerable<PictureRecipe> Read(YamlValue entry, Sheet sheet, ArtSources art)
    {
        var drawing = Sheet.ReadDrawing(entry.IsMap ? entry.Only("each", "size", "scale", "pad", "margin", "slices", "draw")["draw"] : entry);

        return Family(Setting("each"), art).Select(values => new PictureRecipe(NameOf(entry, values), sheet, drawing, values)
        {
            Size = Setting("size").Vector2(),
            Scale = Setting("scale").Float(2),
            Pad = Setting("pad").Float(0),
            Margin = Setting("margin").Vector2(Vector2.Zero),
            Slices = Setting("slices").Floats() switch
            {
                [] => default,
                [var all] => new Slices(all, all, all, all),
                [var across, var down] => new Slices(across, down, across, down),
                _ => throw entry.Error("'slices' takes one number, or one for the sides and one for top and bottom."),
            },
        });

        YamlValue Setting(string key) => entry.IsMap && entry.Has(key) ? entry[key] : sheet.File.Yaml[key];
    }

    public Painting Paint(ArtLibrary library)
    {
        var texels = (Size + 2 * Border) * Scale;
        var bitmap = Texels.Blank((int)MathF.Round(texels.X), (int)MathF.Round(texels.Y));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(Scale);
        canvas.Translate(Border.X, Border.Y);

        var painter = new Painter(canvas, library, new Frame(SKRect.Create(Size.X, Size.Y), Margin, canvas.TotalMatrix));
        painter.Scope.Set("width", Size.X);
        painter.Scope.Set("height", Size.Y);
        painter.Scope.Set("aside", Margin.X);
        painter.Scope.Set("above", Margin.Y);
        painter.Run(Drawing, Values);
        return new Painting(bitmap, painter.Spots.ToDictionary(spot => spot.Key, spot => spot.Value / Scale - Border));
    }

    private static string NameOf(YamlValue entry, Dictionary<string, string> values) =>
        values.Aggregate(entry.Key, (name, value) => name.Replace($"${value.Key}", value.Value));

    /// <summary>"a,b 1,2 3,4" gives two members; "heroes", "personas" or "monsters" one for each, with its key.</summary>
    private static IEnumerable<Dictionary<string, string>> Family(YamlValue each, ArtSources art)
    {
        if (!each.Exists)
            return [[]];

        var words = each.Text().Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);

        if (words is [var kind])
            return art.KeysOf(kind).Select(key => new Dictionary<string, string> { ["key"] = key });

        var names = words[0].Split(',');

        return words[1..].Select(word => word.Split(',') is var values && values.Length == names.Length
            ? names.Zip(values).ToDictionary()
            : throw each.Error($"'{word}' should hold {names.Length} values."));
    }
}

internal sealed record Painting(SKBitmap Pixels, Dictionary<string, Vector2> Spots);
