using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>The pictures and the colour of an item. Each look is found once, so that a list can scroll without making addresses.</summary>
public sealed record ItemLook(Picture? Icon, Picture? Mark, Picture? Ground, Picture? Frame, Color Color)
{
    public static ItemLook Of(ItemData2TableData item)
    {
        var known = GameLoop.Current.Service<Known>();

        if (known.TryGetValue((item.icon, item.grade), out var look))
            return look;

        var atlas = CLabUtils.CommonAtlas;

        return known[(item.icon, item.grade)] = new(
            UiUtil.LoadItemThumbnail(item.icon),
            RewardUtil.GetGearGradeMark(item.grade),
            atlas.GetSprite($"IMG_Grade_{item.grade}_Bg"),
            atlas.GetSprite($"IMG_Grade_{item.grade}_Frame"),
            Theme.Current.Color(item.grade == ITEM_GRADE_TYPE.NONE ? "line" : item.grade.Word()));
    }

    /// <summary>The row of an item that a cell is to show; one that the table lacks is reported.</summary>
    public static ItemData2TableData? RowOf(int itemId)
    {
        var item = Tables.ItemData2Table[itemId];

        if (item is null)
            CLogger.LogError($"영웅 장비가 존재하지 않습니다. {itemId}");

        return item;
    }

    private sealed class Known : Dictionary<(string Icon, ITEM_GRADE_TYPE Grade), ItemLook>;
}
