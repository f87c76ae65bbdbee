using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Assets;
using Kav.Battle.Units;

namespace Kav.Ui.Framework;

/// <summary>Pictures by the names that tables give them, each family with a stand-by for those that are missing.</summary>
public static partial class UiUtil
{
    /// <summary>The one size of actors' thumbnails that is baked; it serves for all that are asked for.</summary>
    public const int ThumbnailSize = 256;

    public static Picture? LoadTexture(string? address) => address is null ? null : AssetStore.Current.TryLoad<Picture>(address);

    public static Picture? LoadItemThumbnail(string? resourceName) => LoadOrDefault("ui/textures/thumnail/item", resourceName, "item ");

    public static Picture? LoadSkillThumbnail(string? resourceName) => LoadOrDefault("ui/textures/thumnail/skill", resourceName, "skill ");

    public static Picture? LoadCharacterThumbnail(EntityType entityType, int size, string? resourceName)
    {
        var folder = entityType switch
        {
            EntityType.Hero => "heroes",
            EntityType.Persona => "personas",
            EntityType.Monster => "monsters",
            _ => "",
        };

        return LoadTexture($"ui/textures/characters/{folder}/{size}/{resourceName}")
            ?? LoadOrDefault($"ui/textures/characters/{folder}/{ThumbnailSize}", resourceName, $"{size}");
    }

    public static Picture? LoadHeroWeaponThumbnail(HERO_WEAPON_TYPE_12 weapon)
    {
        if (weapon == HERO_WEAPON_TYPE_12.NONE)
            return null;

        var address = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Lab/Container/Weapon/{(int)weapon}.png";
        return LoadTexture(address) ?? Missing($"{weapon}", address);
    }

    public static Picture? LoadSpriteFromAtlas(string spriteName, string atlasName) =>
        new SpriteAtlas(atlasName).GetSprite(spriteName.Replace(".png", ""));

    /// <summary>Reads the HTML notation, or else a colour of the theme. White for a text that is no colour.</summary>
    public static Color HexToColor(string hex)
    {
        if (System.Drawing.Color.FromName(hex) is { IsKnownColor: true, IsSystemColor: false } named)
            return Color.FromBytes(named.R, named.G, named.B, named.A);

        var inFull = hex is ['#', .. { Length: 3 or 4 } digits] ? $"#{string.Concat(digits.Select(digit => $"{digit}{digit}"))}" : hex;

        if (Theme.Current.TryColor(inFull, out var color))
            return color;

        Log.Error($"Invalid color format: {hex}");
        return Color.White;
    }

    /// <summary>Reports a picture that has no stand-by.</summary>
    internal static Picture? Missing(string uid, string address)
    {
        CLogger.LogError($"uid={uid}에 해당하는 썸네일이 존재하지 않습니다.\r\n{address}");
        return null;
    }

    private static Picture? LoadOrDefault(string folder, string? name, string place)
    {
        if (LoadTexture($"{folder}/{name}") is { } picture)
            return picture;

        var standBy = $"{folder}/default.png";
        CLogger.LogWarning($"uid={name}이름에 해당하는 썸네일이 {place}경로에 존재하지 않습니다.");
        CLogger.LogWarning(standBy);
        return LoadTexture(standBy);
    }
}
