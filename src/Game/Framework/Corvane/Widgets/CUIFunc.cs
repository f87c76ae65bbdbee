using Engine.Assets.Pictures;
using Kav.Assets;

namespace Quillmarsh.Corvane;

/// <summary>Setters that do nothing for a part that the template lacks, so that screens need not ask first.</summary>
public static partial class CUIFunc
{
    private const string DebugLabel = "TXT_Debug";

    public static void SetText(Label? label, string? text) => Living(label)?.Text = text ?? "";

    public static void SetText(Label? label, float value) => SetText(label, $"{value:0.000}");

    public static void SetText(Label? label, int value, TextOptions option = TextOptions.Default) =>
        SetText(label, ConvertTextToOption(value, option));

    public static void SetText(Label? label, long value, TextOptions option = TextOptions.Default) =>
        SetText(label, ConvertTextToOption(value, option));

    public static string ConvertTextToOption(int value, TextOptions option) => option switch
    {
        TextOptions.NumberWithSign => (value > 0 ? "+" : "") + CMiscFunc.ChangeNumberToString(value),
        TextOptions.TimeWithString => CMiscFunc.SetTimeString(value),
        TextOptions.TimeWithMinutesString => CMiscFunc.SetTimeMinuteString(value),
        _ => ConvertTextToOption((long)value, option),
    };

    public static string ConvertTextToOption(long value, TextOptions option) => option switch
    {
        TextOptions.Number => CMiscFunc.ChangeNumberToString(value),
        TextOptions.TimeWithColon => CMiscFunc.GetRemainTimeFormat(value),
        TextOptions.KMB => CMiscFunc.ChangeNumberToString_KMB(value),
        TextOptions.KMB_v2 => CMiscFunc.ChangeNumberToString_KMB_v2(value),
        TextOptions.KMB_v3 => CMiscFunc.ChangeNumberToString_KMB_v3(value),
        _ => value.ToString(),
    };

    public static void SetValue(Slider? slider, float value) => Living(slider)?.Value = value;

    public static void SetActiveByActiveSelf(SceneObject? target, bool active) => Living(target)?.SetActive(active);

    public static void SetActiveByActiveSelf(Component? target, bool active) => target.SetActiveByActiveSelf(active);

    public static void SetColor(Graphic? graphic, Color color) => Living(graphic)?.Color = color;

    /// <summary>The picture also takes the place of one that is still on its way from the web.</summary>
    public static void SetTexture(Image? image, Picture? picture)
    {
        if (Living(image) is not { } living)
            return;

        WantedPictures.Remove(living);
        living.Picture = picture;
    }

    /// <summary>A name that the atlas lacks clears the image.</summary>
    public static void SetTexture(Image? image, SpriteAtlas? atlas, string name)
    {
        if (atlas is not null)
            SetTexture(image, atlas.GetSprite(name));
    }

    public static void SetInteractable(Control? control, bool value) => Living(control)?.Interactable = value;

    /// <summary>Writes a developer's note across an object; a second call changes it.</summary>
    public static void AddDebugText(SceneObject target, string debug, float posY, int fontSize) =>
        (target.Find(DebugLabel)?.GetOrAdd<Label>() ?? AddDebugLabel(target, posY, fontSize)).Text = debug;

    private static Label AddDebugLabel(SceneObject target, float posY, int fontSize)
    {
        var rect = UiRect.Create(DebugLabel, target);
        (rect.AnchorMin, rect.AnchorMax) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        (rect.AnchoredPosition, rect.SizeDelta) = (new Vector2(0, posY), new Vector2(0, fontSize * 1.3f));

        var label = rect.Object.Add<Label>();
        (label.FontSize, label.SmallestSize, label.Alignment) = (fontSize, fontSize / 2f, Vector2Helper.center);
        (label.Color, label.Outline) = (Color.White.WithAlpha(0.5f), new TextOutline(Color.Black, 2));

        return label;
    }

    private static T? Living<T>(T? part)
        where T : EngineObject => part is { IsAlive: true } ? part : null;
}

/// <summary>How a number is written. A 64-bit one knows neither the sign nor the two plain clocks.</summary>
public enum TextOptions
{
    Default,
    Number,
    NumberWithSign,
    TimeWithColon,
    TimeWithString,
    TimeWithMinutesString,
    KMB,
    KMB_v2,
    KMB_v3,
}
