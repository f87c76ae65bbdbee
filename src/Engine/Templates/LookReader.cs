using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Templates;

/// <summary>Reads what an element shows: its picture, its text, its background, its shade and its clips.</summary>
internal static class LookReader
{
    private const string TextColor = "text";

    public static void Read(Element element)
    {
        var node = element.Node;

        if (node.Kind == Kinds.Effect)
            ReadBurst(element, element.Add<Burst>(Kinds.Effect));
        else if (node.Has("src") || (node.Kind is Kinds.Sprite or Kinds.Texture && !node.Has("bg")))
            ReadImage(element, element.Add<Image>(node.Kind == Kinds.Texture ? Kinds.Texture : Kinds.Sprite));

        if (node.Kind == Kinds.Text || node.Has("text") || node.Has("key"))
            ReadLabel(element, element.Add<Label>(Kinds.Text));

        if (node.Has("bg"))
            ReadBackground(element, element.Add<Image>(Kinds.Sprite));

        ReadShade(element);
        ReadClips(element);
    }

    public static Picture Picture(string address) =>
        Theme.Current.FindPicture(address) ?? throw new FormatException("there is no such picture");

    private static void Paint(Graphic graphic, string text)
    {
        var colors = text.Split(':');
        (graphic.Color, graphic.BottomColor) = (Theme.Current.Color(colors[0]), colors.Length > 1 ? Theme.Current.Color(colors[1]) : null);
    }

    private static void ReadBurst(Element element, Burst burst)
    {
        element.Read("src", text => burst.Picture = Picture(text));
        element.Read("tint", text => Paint(burst, text));
        element.Read("add", text => burst.Additive = Shorthand.Number(text));
    }

    private static void ReadImage(Element element, Image image)
    {
        var node = element.Node;
        element.Read("src", text => image.Picture = Picture(text));
        element.Read("tint", text => Paint(image, text));
        element.Read("add", text => image.Additive = Shorthand.Number(text));
        element.Read("zoom", text => image.Zoom = Shorthand.Number(text));
        element.Read("focus", text => image.Focus = Shorthand.Numbers(text) is [var across, var down]
            ? new Vector2(across, down)
            : new Vector2(0.5f, Shorthand.Number(text)));
        element.Read("flip", text => image.Flip = Shorthand.Flag(text));
        element.Read("mask", text => image.Silhouette = ReadSilhouette(Shorthand.Split(text)));
        element.Read("amount", text => (image.Amount, image.FillWay) = ReadAmount(Shorthand.Split(text)));

        if (node["fit"] is [> '9', ..])
            element.Read("fit", text => image.Fit = Shorthand.Choice<PictureFit>(text));

        // Veils and backdrops keep touches from what lies behind; all other pictures let them through.
        image.TakesTouches = node["at"] == "fill" && (node["src"] == Theme.PlainPicture || node["fit"] is "cover" or "mirror");
    }

    private static (float, FillWay) ReadAmount(string[] words) =>
        (Shorthand.Number(words[0]), words.Length > 1 ? Shorthand.Choice<FillWay>(words[1]) : default);

    private static Silhouette ReadSilhouette(string[] words) => words switch
    {
        ["round"] => Silhouette.Round,
        ["cut", var length] => Silhouette.Cut(Shorthand.Number(length)),
        ["poly", .. var percents] when percents.Length % 2 == 0 =>
            Silhouette.Polygon([.. percents.Chunk(2)
                .Select(pair => new Vector2(Shorthand.Number(pair[0]), 100 - Shorthand.Number(pair[1])) / 100)]),
        _ => throw new FormatException("write round, cut and a length, or poly and pairs of percents"),
    };

    private static void ReadBackground(Element element, Image image)
    {
        (image.IsBackground, image.TakesTouches) = (true, true);
        element.Read("bg", text => image.Picture = Picture(text));
        element.Read("bgtint", text => Paint(image, text));
    }

    private static void ReadLabel(Element element, Label label)
    {
        if (Theme.Current.TryColor(TextColor, out var color))
            label.Color = color;

        element.Read("text", text => label.Text = text.Replace("\\n", "\n"));
        element.Read("key", key => ReadKey(element.Library, label, key));
        element.Read("font", text => ReadFont(label, Shorthand.Split(text)));
        element.Read("color", text => Paint(label, text));
        element.Read("align", text => label.Alignment = Shorthand.Corner(text));
        element.Read("wrap", text => label.Wraps = Shorthand.Flag(text));
        element.Read("track", text => label.Tracking = Shorthand.Number(text));
        element.Read("lead", text => label.Leading = Shorthand.Number(text));
        element.Read("outline", text => label.Outline = ReadOutline(Shorthand.Split(text)));

        if (element.Node["fit"] is [<= '9', ..])
            element.Read("fit", text => label.SmallestSize = Shorthand.Number(text));
    }

    private static void ReadKey(TemplateLibrary library, Label label, string key)
    {
        label.Text = library.Texts?.Find(key) ?? (label.HasContent ? label.Text : key);

        if (library.HasText?.Invoke(key) == false)
            throw new FormatException("there is no such string");
    }

    private static void ReadFont(Label label, string[] words)
    {
        if (words is not [var face, var size] || !Theme.Current.HasFace(face))
            throw new FormatException(
                $"write a face and a size; the faces are {string.Join(' ', Theme.Current.Fonts.Faces.Select(known => known.Name))}");

        (label.Font, label.FontSize) = (face, Shorthand.Number(size));
    }

    private static TextOutline ReadOutline(string[] words) =>
        new(Theme.Current.Color(words[0]),
            words.Length > 1 ? Shorthand.Number(words[1]) : 2, words.Length > 2 ? Shorthand.Number(words[2]) : 0);

    private static void ReadShade(Element element)
    {
        var target = element.Object;
        element.Read("alpha", text => target.GetOrAdd<UiGroup>().Alpha = Shorthand.Number(text));
        element.Read("grey", text => target.GetOrAdd<UiGroup>().Grey = Shorthand.Number(text));
        element.Read("dim", text => target.GetOrAdd<UiGroup>().Dim = Shorthand.Number(text));

        if (element.Node.Wanted.Contains(typeof(UiGroup)))
            target.GetOrAdd<UiGroup>();

        element.Read("clip", text =>
        {
            if (Shorthand.Flag(text))
                target.Add(element.Node.Classes.Find(typeof(Mask).IsAssignableFrom) ?? typeof(Mask));
        });
    }

    private static void ReadClips(Element element)
    {
        var target = element.Object;
        element.Read("appear", text => target.GetOrAdd<UiClips>().Appear = Shorthand.Clips(text));
        element.Read("idle", text => target.GetOrAdd<UiClips>().Idle = Shorthand.Clips(text));
        element.Read("hit", text => target.GetOrAdd<UiClips>().Hit = Shorthand.Clips(text));
        element.Read("disappear", text => target.GetOrAdd<UiClips>().Disappear = Shorthand.Clips(text));

        if (!element.Node.Has("pivot") && target.Get<UiClips>()?.Idle.Any(clip => clip.Kind == ClipKind.Spin) == true)
            CentrePivot(target.Get<UiRect>()!);
    }

    // An element that is placed by an edge has its pivot there, and would swing round that edge.
    private static void CentrePivot(UiRect rect)
    {
        if (rect.WidthRule != Sizing.Given || rect.HeightRule != Sizing.Given)
            return;

        var centre = new Vector2(0.5f);
        (rect.AnchoredPosition, rect.Pivot) = (rect.AnchoredPosition + (centre - rect.Pivot) * rect.SizeDelta, centre);
    }
}
