using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>Pictures that a template lists and code picks by number.</summary>
public class SpriteContainer : Component
{
    public List<Picture> SpriteList = [];

    public Picture GetSprite(int index) => SpriteList[index];
}

/// <summary>An image that shows one of its pictures for each status.</summary>
public sealed class StatusImage : SpriteContainer
{
    public Image? mImage;

    public void ChangeStatus(int status) =>
        (mImage ??= Object.Get<Image>() ?? throw new InvalidOperationException(nameof(mImage))).Picture = GetSprite(status);
}

/// <summary>Colours that a template lists and code picks by number.</summary>
public sealed class UIColorContainer : Component
{
    public List<Color> Colors = [];

    public Color GetColor(int index) => Colors[index];

    public string GetColorToStringRGB(int index) => GetColor(index).ToHex();

    public string GetColorToStringRGBA(int index) => $"{GetColorToStringRGB(index)}{GetColor(index).Pack() >> 24:X2}";
}
