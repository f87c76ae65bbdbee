using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.Assets;

/// <summary>
/// A family of pictures that screens ask for by short names. Which of them share a texture is the builder's business, so an atlas
/// holds nothing itself: a name stands for the picture "atlas/name", or else for the shared "sprite/name" or "icon/name".
/// </summary>
public sealed class SpriteAtlas(string name)
{
    public string Name { get; } = name;

    public Picture? GetSprite(string? sprite) => In(Name, sprite) ?? In("sprite", sprite) ?? In("icon", sprite) ?? Spelt(sprite);

    // "Reward_2" is "reward/2".
    private static Picture? Spelt(string? sprite) => sprite?.Split('_', 2) is [var family, var rest] ? In(family, rest) : null;

    private static Picture? In(string family, string? sprite) => AssetStore.Current.TryLoad<Picture>($"{family}/{sprite}");
}
