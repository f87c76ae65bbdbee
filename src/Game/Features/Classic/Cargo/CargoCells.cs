using Engine.Animation;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Cargo;

/// <summary>A cell of the cargo popup, by the keys that order it.</summary>
public interface ICargoCell
{
    int TypeWeight { get; }

    int NewWeight => 0;

    ITEM_GRADE_TYPE Grade => ITEM_GRADE_TYPE.NONE;

    int Level => 0;

    ITEM_MOUNT_CATEGORY_TYPE Category => ITEM_MOUNT_CATEGORY_TYPE.NONE;

    int MountWeight => 0;

    long Idx => 0;
}

/// <summary>The keys of a gear, which follows all resources. They are known before it has a cell.</summary>
public interface ICargoGear : ICargoCell
{
    CUserHeroGearVO HeroGearVO { get; }

    int ICargoCell.TypeWeight => int.MaxValue;

    ITEM_GRADE_TYPE ICargoCell.Grade => HeroGearVO.HeroItemData?.grade ?? ITEM_GRADE_TYPE.NONE;

    int ICargoCell.Level => HeroGearVO.Level;

    ITEM_MOUNT_CATEGORY_TYPE ICargoCell.Category => HeroGearVO.Category;

    int ICargoCell.MountWeight => HeroGearVO.HeroIdx == CUserInfo.NoHero ? 0 : 1;

    long ICargoCell.Idx => HeroGearVO.HgearIdx;
}

public interface ICargoItemCellView
{
    /// <summary>The picture, count and frame, which are those of the stores' cell.</summary>
    GridItem_ItemCell Face { get; }
}

public interface ICargoResourceCellView : ICargoItemCellView
{
    void PlayOpenEffect();
}

public interface ICargoEmptyCellView
{
    SceneObject Object { get; }
}

public class CCargoItemCellView : View, ICargoItemCellView
{
    private GridItem_ItemCell btn_Item = null!;

    public GridItem_ItemCell Face => btn_Item;
}

public sealed class CCargoResourceCellView : CCargoItemCellView, ICargoResourceCellView
{
    public void PlayOpenEffect() => Object.Get<Animator>()?.Play("open", 0);
}

/// <summary>A free place on a page of the cargo popup.</summary>
public sealed class CCargoEmptyCellView : View, ICargoEmptyCellView;

/// <summary>One stack of a material in the cargo list.</summary>
public sealed class CCargoItemCellPresenter : Presenter<ICargoItemCellView>
{
    /// <summary>The material that the cell shows; null for an item that the table lacks.</summary>
    public CUserMaterialItemVO? MaterialItemVO { get; private set; }

    public bool IsOnlySelected { get => View.Face.IsOnlySelected; set => View.Face.IsOnlySelected = value; }

    public void Setup(CUserMaterialItemVO item)
    {
        var row = ItemLook.RowOf(item.ItemId);

        ClearDisposable();
        MaterialItemVO = row is null ? null : item;
        View.Face.SetData(row is null ? new() : GridModel_ItemCell.Of(row, item.Quantity));
        this.ShowIds($"{item.ItemId}");
    }

    public Observable<CCargoItemCellPresenter> ObserveClickCell() =>
        View.Face.ObserveClickCell().Where(_ => MaterialItemVO is not null).Select(_ => this);
}

/// <summary>A resource, and how much of it the player had when a page was built.</summary>
public sealed record CResourceVO(USER_RESOURCE_TYPE_12 type, long qty);

/// <summary>One resource in the cargo popup. Its amount follows the player's.</summary>
public sealed class CCargoResourceCellPresenter : Presenter<ICargoResourceCellView>, ICargoCell
{
    /// <summary>The resources that the popup lists, in their order.</summary>
    public static readonly USER_RESOURCE_TYPE_12[] Listed =
    [
        USER_RESOURCE_TYPE_12.SpecialPieces, USER_RESOURCE_TYPE_12.Fuels, USER_RESOURCE_TYPE_12.EquipBoxes,
        USER_RESOURCE_TYPE_12.SkillBooks, USER_RESOURCE_TYPE_12.Minerals,
    ];

    private const int UnlistedWeight = 9999;

    private CResourceVO m_CurrentVO = null!;

    /// <summary>The boxes that one opening takes, beside those that the player has.</summary>
    public static Cost BoxesToOpen => Cost.Of(USER_RESOURCE_TYPE_12.EquipBoxes, Tables.ConfigTable12.Data.gacha_per_equip_boxes_cnt);

    public int TypeWeight => Array.IndexOf(Listed, m_CurrentVO.type) is var place and >= 0 ? place + 1 : UnlistedWeight;

    public void Setup(CResourceVO resource)
    {
        ClearDisposable();
        m_CurrentVO = resource;

        CUserInfo.Instance.GetUserResourceReactive(resource.type)?.Subscribe(amount => View.Face.SetData(
            resource.type == USER_RESOURCE_TYPE_12.EquipBoxes
                ? new() { spIcon = resource.type, quantity = BoxesToOpen.TextWithStock }
                : GridModel_ItemCell.Of(resource.type, amount))).AddTo(this);
    }

    public Observable<CCargoResourceCellPresenter> ObserveClickResource() => View.Face.ObserveClickCell().Select(_ => this);

    public void PlayOpenEffect() => View.PlayOpenEffect();
}
