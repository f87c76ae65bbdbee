using Engine.Assets;
using Engine.Assets.Fonts;
using Engine.Assets.Pictures;
using Engine.Templates;

namespace Engine.Ui;

/// <summary>The colours, faces and pictures that templates and code call by name.</summary>
public sealed class Theme
{
    // What the engine's own controls draw with; a theme is expected to bake them.
    public const string PlainPicture = "px";
    public const string FocusPicture = "frame/focus";
    public const string LockPicture = "icon/lock";
    public const string ListPicture = "panel/solid";
    public const string SparkPicture = "glow/round";
    public const string AccentColor = "ghost";

    private const string BoldFace = "bold";

    // Lets text be measured, though not drawn, where no fonts were baked.
    private static readonly FontSet NoFonts = new("", 1, 1,
        [new FontFace("none", new FaceMetrics(1, 0, 1, 0.25f, 0.7f), new() { ['?'] = new Glyph(default, default, default, 0.5f) }, [])]);

    public Theme() => Typesetter = new Typesetter(this);

    public static Theme Current => GameLoop.Current.Service<Theme>();

    public FontSet Fonts { get => field ??= AssetStore.Current.TryLoad<FontSet>(FontSet.Address) ?? NoFonts; set; }

    public Color Accent => TryColor(AccentColor, out var color) ? color : Maths.Color.White;

    internal Typesetter Typesetter { get; }

    public bool HasFace(string name) => Fonts == NoFonts || Fonts.Find(name) is not null;

    public FontFace Face(string name) => Fonts.Find(name) ?? Fonts.Faces[0];

    /// <summary>The picture at an address. Where there is none, the log says so.</summary>
    public Picture? Picture(string address)
    {
        var picture = FindPicture(address);

        if (picture is null)
            Log.Error($"There is no picture '{address}'.");

        return picture;
    }

    public Picture? FindPicture(string address) => AssetStore.Current.TryLoad<Picture>(address);

    /// <inheritdoc cref="TryColor"/>
    public Color Color(string text) => TryColor(text, out var color) ? color : throw new FormatException($"there is no colour '{text}'");

    /// <summary>Reads <c>gold</c> or <c>#RRGGBB</c>, each perhaps with an opacity in percent: <c>gold/60</c>.</summary>
    public bool TryColor(ReadOnlySpan<char> text, out Color color)
    {
        var slash = text.IndexOf('/');
        var name = slash < 0 ? text : text[..slash];
        var percent = 100f;
        var known = name.StartsWith('#') ? Maths.Color.TryParse(name, out color) : TemplateLibrary.Current.Kit.TryColor(name, out color);

        if (!known || (slash >= 0 && !float.TryParse(text[(slash + 1)..], out percent)))
            return false;

        color = color.WithAlpha(color.A * percent / 100);
        return true;
    }

    internal FontFace Bold(FontFace plain) => Fonts.Find(BoldFace) ?? plain;
}
