using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Graphics;
using Kav.Assets;
using Kav.Assets.Data;
using Kav.Battle.Units;

namespace Kav.Ui.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class CLabUtils
{
    /// <summary>One entry for the five resources that the lab explains, and none for any other.</summary>
    public static List<UserResourceData> GetUserResourceInfoClientString(USER_RESOURCE_TYPE_12 resource)
    {
        var word = resource switch
        {
            USER_RESOURCE_TYPE_12.SkillBooks => "SKILLBOOK",
            USER_RESOURCE_TYPE_12.EquipBoxes => "GEARBOX",
            USER_RESOURCE_TYPE_12.SpecialPieces => "SPIRIT",
            USER_RESOURCE_TYPE_12.DNAs => "DNA",
            USER_RESOURCE_TYPE_12.Stars => "STAR",
            _ => null,
        };

        return word is null ? [] : [new(resource, GetClientString($"ASSET_{word}_NAME"), GetClientString($"ASSET_{word}_DESC"))];
    }

    public static void AddParticle(Burst particle) => Now.Particles.Add(particle);

    public static bool HasAnimatorParticle(Burst particle) => Now.Particles.Contains(particle);

    public static Task<SpriteAtlas> GetCharacterAtlas() => Task.FromResult(LabAtlas);

    public static Task<SpriteAtlas> GetCommonAtlas() => Task.FromResult(CommonAtlas);

    public static Task<SpriteAtlas> GetItemAtlas() => Task.FromResult(ItemAtlas);

    public static Task<SpriteAtlas> GetSkillAtlas() => Task.FromResult(SkillAtlas);

    /// <summary>The picture of a reward entry; null for the kinds that have none.</summary>
    public static Task<Picture?> LoadThumbnailAsync(USER_RESOURCE_TYPE_12 rewardType, int uid) =>
        Task.FromResult(LoadThumbnail(rewardType, uid));

    public static Task<FigureModel> LoadCharacterSpineAsync(EntityType entityType, string? resourceName) =>
        Task.FromResult(LoadCharacterSpine(entityType, resourceName));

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

    public static FigureModel LoadCharacterSpine(EntityType entityType, string? resourceName) =>
        AssetStore.Current.Load<FigureModel>(FigureAddress(entityType, resourceName));
}
