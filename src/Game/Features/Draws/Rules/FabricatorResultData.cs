using Engine.Assets;
using Kav.Assets;
using Kav.Assets.Data;
using Kav.Features.Lobby;

namespace Kav.Features.Draws.Rules;

/// <summary>One result of a draw.</summary>
public sealed class FabricatorData
{
    /// <summary>Whether it is an item, as everything but a persona counts, a hero too.</summary>
    public bool isItem;

    public bool isNew;
    public int itemCount;

    /// <summary>The table id of the persona, item or hero.</summary>
    public int idx;

    /// <summary>An item's <see cref="ITEM_GRADE_TYPE"/>.</summary>
    public int level;

    public string icon = "";
    public string name = "";
    public string spine = "";
    public int totalCount;

    public static FabricatorData From(CFabricatorPacket reward) => new()
    {
        isItem = reward.type != (int)USER_RESOURCE_TYPE_12.PersonaPieces,
        isNew = reward.is_new,
        itemCount = reward.qty,
        idx = reward.id,
        level = reward.grade,
        icon = reward.icon,
        name = reward.name,
        spine = reward.spine,
        totalCount = reward.tot_qty,
    };

    /// <summary>What a persona who was aboard already has become; null for any other result.</summary>
    public (int ItemId, int Count)? Echoes() => !isItem && !isNew && Tables.PersonaDuplicationTable[idx] is { } row
        ? (row.change_item_id, row.change_item_qty * itemCount)
        : null;

    /// <summary>How rare the result is made to look and sound. Heroes and personas have no grade: a new one counts as legendary.</summary>
    public ITEM_GRADE_TYPE RarityIn(SelectedIndex draw) =>
        draw == SelectedIndex.Hero || (!isItem && isNew) ? ITEM_GRADE_TYPE.LEGENDARY
        : (ITEM_GRADE_TYPE)Math.Clamp(level, (int)ITEM_GRADE_TYPE.COMMON, (int)ITEM_GRADE_TYPE.ICONIC);
}

/// <summary>The results of one draw, in the order of their slots.</summary>
public sealed class ListWrapper
{
    public List<FabricatorData> data = [];
}

/// <summary>The latest results of each draw. Until there has been one, the samples that the preview scene shows.</summary>
public sealed class FabricatorResultData
{
    /// <summary>Set in the preview scene, where nothing is sent and everything is affordable.</summary>
    public bool isTest;

    public List<ListWrapper> PersonaDataList = [];
    public List<ListWrapper> EquipmentDataList = [];
    public List<ListWrapper> HeroDataList = [];

    /// <summary>This run's own copy: draws write into it, and a loaded asset outlives the run.</summary>
    public static FabricatorResultData Current => GameLoop.Current.Service(static () =>
    {
        var stored = AssetStore.Current.Load<FabricatorResultData>(
            $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Fabricator/FabricatorResultData.asset");

        return new FabricatorResultData
        {
            PersonaDataList = Copy(stored.PersonaDataList),
            EquipmentDataList = Copy(stored.EquipmentDataList),
            HeroDataList = Copy(stored.HeroDataList),
        };

        static List<ListWrapper> Copy(List<ListWrapper> lists) => lists.ConvertAll(list => new ListWrapper { data = [.. list.data] });
    });

    public ListWrapper Of(SelectedIndex draw) =>
        (draw.IsPersona ? PersonaDataList : draw.IsGear ? EquipmentDataList : HeroDataList)[draw.IsTen ? 1 : 0];
}

internal sealed class FabricatorResultReader : DataAssetReader<FabricatorResultData>;
