using Engine.Assets.Pictures;
using Kav.Battle.Units;

namespace Kav.Ui.Framework;

/// <summary>The icon and the amount under which a reward is shown.</summary>
public static partial class RewardUtil
{
    private const string Atlas = "Common";

    /// <summary>A persona is shown as the item that a second one of it turns into.</summary>
    public static int ConvertRewardUID(int rewardType, int uid) =>
        rewardType == (int)USER_RESOURCE_TYPE_12.PersonaPieces && Tables.PersonaDuplicationTable[uid] is { } row ? row.change_item_id : uid;

    /// <summary>
    /// The type under which a reward is promised. A persona counts among the heroes, who join the crew; for a player who has it, it stays
    /// the Echoes that come instead.
    /// </summary>
    /// <param name="isGiven">The persona may have come with this very reward, and so be aboard by now.</param>
    public static USER_RESOURCE_TYPE_12 ComesAs(USER_RESOURCE_TYPE_12 type, int uid, bool isGiven) =>
        type == USER_RESOURCE_TYPE_12.PersonaPieces && Tables.PersonaBasicTable.ContainsKey(uid)
        && (isGiven || !CUserInfo.Instance.HasPersona(uid))
            ? USER_RESOURCE_TYPE_12.Hero
            : type;

    public static Picture? GetRewardThumbnail(int rewardType, int uid)
    {
        if (rewardType == (int)USER_RESOURCE_TYPE_12.Hero)
            return PortraitOf(uid);

        return Tables.ItemData2Table[ConvertRewardUID(rewardType, uid)] is { } item
            ? UiUtil.LoadItemThumbnail(item.icon)
            : UiUtil.LoadSpriteFromAtlas($"Reward_{rewardType}", Atlas);
    }

    public static int GetRewardQuantity(int uid, int baseCount) =>
        Tables.ItemData2Table[uid] is { preview_qty: >= 1 } item ? item.preview_qty : baseCount;

    public static void SetRewardInfo(Image thumbnail, Label qty, int rewardType, int uid, int baseQty)
    {
        thumbnail.Picture = GetRewardThumbnail(rewardType, uid);
        qty.SetAmount(GetRewardQuantity(uid, baseQty));
    }

    public static string GetFunctionFactorNm(string type) => Tables.FunctionFactorTable[type]?.string_name ?? type;

    /// <summary>The name of its colour in the theme, and of its sound.</summary>
    public static string Word(this ITEM_GRADE_TYPE grade) => grade.ToString().ToLowerInvariant();

    public static Picture? GetGearGradeMark(ITEM_GRADE_TYPE grade) => UiUtil.LoadSpriteFromAtlas($"Grade_{grade}_Mark", Atlas);

    // A battle's result lists the personas that it won among its heroes.
    private static Picture? PortraitOf(int actorId) => Tables.PersonaBasicTable[actorId] is { } persona
        ? UiUtil.LoadCharacterThumbnail(EntityType.Persona, UiUtil.ThumbnailSize, persona.icon)
        : UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, Tables.HeroBasicTable[actorId]?.icon);
}

/// <summary>How a stage's difficulty is shown. Nobody wants to play "easy", so that is called normal.</summary>
public static class StageInfoUtil
{
    public static (string Text, Color Color) GetDifficultyInfo(STAGE_DIFFICULTY difficulty)
    {
        var (word, rgb) = difficulty switch
        {
            STAGE_DIFFICULTY.EASY => ("NORMAL", 0x00E0B8u),
            STAGE_DIFFICULTY.NORMAL => ("HARD", 0xFF7800u),
            STAGE_DIFFICULTY.HARD => ("EXTREME", 0xFF4B6Du),
            _ => ("UNKNOWN", 0x5577E7u),
        };

        return (Words.Of($"BRIDGE_CHANGE_POINT_TO_DIFFICULTY_{word}"), Color.FromRgb(rgb));
    }
}
