using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Graphics;
using Kav.Assets;
using Kav.Assets.Data;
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

    public static Task<SpriteAtlas> GetCharacterAtlas() => Task.FromResult(LabAtlas);

    public static Task<SpriteAtlas> GetCommonAtlas() => Task.FromResult(CommonAtlas);

    public static Task<SpriteAtlas> GetItemAtlas() => Task.FromResult(ItemAtlas);

    public static Task<SpriteAtlas> GetSkillAtlas() => Task.FromResult(SkillAtlas);

    public static Task<Picture?> LoadCharacterThumbnailAsync(EntityType entityType, int size, string? resourceName) =>
        UiUtil.LoadCharacterThumbnailAsync(entityType, size, resourceName);

    public static Task<Picture?> LoadItemThumbnailAsync(string? resourceName) => UiUtil.LoadItemThumbnailAsync(resourceName);

    public static Task<Picture?> LoadSkillThumbnailAsync(string? resourceName) => UiUtil.LoadSkillThumbnailAsync(resourceName);

    public static Task<Picture?> LoadHeroWeaponThumbnailAsync(HERO_WEAPON_TYPE_12 weapon) =>
        UiUtil.LoadHeroWeaponThumbnailAsync(weapon);

    /// <summary>The picture of a reward entry; null for the kinds that have none.</summary>
    public static Task<Picture?> LoadThumbnailAsync(USER_RESOURCE_TYPE_12 rewardType, int uid) =>
        Task.FromResult(LoadThumbnail(rewardType, uid));

    public static FigureModel LoadCharacterSpine(EntityType entityType, string? resourceName) =>
        AssetStore.Current.Load<FigureModel>(FigureAddress(entityType, resourceName));

    public static Task<FigureModel> LoadCharacterSpineAsync(EntityType entityType, string? resourceName) =>
        Task.FromResult(LoadCharacterSpine(entityType, resourceName));

    /// <summary>The address of an actor's figure for a <see cref="FigureView"/>, or that of a stand-in if it has none.</summary>
    public static string FigureAddress(EntityType entityType, string? resourceName)
    {
        if (AssetStore.Current.Has($"figure/{resourceName}"))
            return $"figure/{resourceName}";

        var folder = PathHolder.EntityPathToEnum(entityType).ToLowerInvariant();
        CLogger.LogWarning($"uid={resourceName}이름에 해당하는 스파인이 {folder}경로에 존재하지 않습니다.");
        return entityType switch
        {
            EntityType.Hero => "figure/linstock",
            EntityType.Persona => "figure/argand",
            _ => "figure/gloamling",
        };
    }

    private static SpriteAtlas Atlas(string name) => AddressableManager.Instance.LoadAtlas(name);

    private static Picture? LoadThumbnail(USER_RESOURCE_TYPE_12 type, int uid)
    {
        switch (type)
        {
            case USER_RESOURCE_TYPE_12.Minerals or USER_RESOURCE_TYPE_12.Fuels or USER_RESOURCE_TYPE_12.SkillBooks
                or USER_RESOURCE_TYPE_12.EquipBoxes or USER_RESOURCE_TYPE_12.SpecialPieces or USER_RESOURCE_TYPE_12.DNAs
                or USER_RESOURCE_TYPE_12.Stars or USER_RESOURCE_TYPE_12.InfinityGadgets:
                var name = $"Reward_{(int)type}";
                return CommonAtlas.GetSprite(name) ?? UiUtil.Missing($"{uid}", name);

            case USER_RESOURCE_TYPE_12.HeroGear:
                return CAssetDataContainer.Instance.TryGetHeroGearAssetData(uid, out var gear) ? gear.ThumbTexture : null;

            case USER_RESOURCE_TYPE_12.PersonaPieces:
                return null;

            default:
                CLogger.LogError($"type={type}에 해당하는 썸네일이 존재하지 않습니다.");
                return null;
        }
    }
}
