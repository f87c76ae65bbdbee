using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Graphics;
using Kav.Assets;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Kav.Ui.Framework;

/// <summary>What the screens of growth share: pictures and figures, words and colours, and what follows a level-up.</summary>
public static partial class CLabUtils
{
    // An atlas holds nothing itself, so there is no moment before it is loaded.
    public static SpriteAtlas LabAtlas => Atlas("Yuksung_01");

    public static SpriteAtlas CommonAtlas => Atlas("Common_01");

    public static SpriteAtlas ItemAtlas => Atlas("Item");

    public static SpriteAtlas SkillAtlas => Atlas("Skill");

    public static Task<Picture?> LoadCharacterThumbnailAsync(EntityType entityType, int size, string? resourceName) =>
        UiUtil.LoadCharacterThumbnailAsync(entityType, size, resourceName);

    public static Task<Picture?> LoadItemThumbnailAsync(string? resourceName) => UiUtil.LoadItemThumbnailAsync(resourceName);

    public static Task<Picture?> LoadSkillThumbnailAsync(string? resourceName) => UiUtil.LoadSkillThumbnailAsync(resourceName);

    public static Task<Picture?> LoadHeroWeaponThumbnailAsync(HERO_WEAPON_TYPE_12 weapon) =>
        UiUtil.LoadHeroWeaponThumbnailAsync(weapon);

    /// <summary>The address of an actor's figure for a <see cref="FigureView"/>, or that of a stand-in if it has none.</summary>
    public static string FigureAddress(EntityType entityType, string? resourceName)
    {
        if (AssetStore.Current.Has($"figure/{resourceName}"))
            return $"figure/{resourceName}";

        var folder = PathHolder.EntityPathToEnum(entityType).ToLowerInvariant();
        CLogger.LogWarning($"uid={resourceName}이름에 해당하는 스파인이 {folder}경로에 존재하지 않습니다.");
        var standIn = entityType switch
        {
            EntityType.Hero => "figure/linstock",
            EntityType.Persona => "figure/argand",
            _ => "figure/gloamling",
        };

        CLogger.LogWarning(standIn);
        return standIn;
    }

    private static SpriteAtlas Atlas(string name) => AddressableManager.Instance.LoadAtlas(name);
}
