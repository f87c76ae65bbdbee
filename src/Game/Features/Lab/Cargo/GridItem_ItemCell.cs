using Engine.Assets.Pictures;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Lab.Cargo;

/// <summary>What an item cell shows: an item's thumbnail, or without one the sprite of a resource.</summary>
public sealed class GridModel_ItemCell : IGridCellModel, IGridListModel
{
    public string? icon;
    public USER_RESOURCE_TYPE_12 spIcon;
    public string quantity = "0";
    public bool isSelected;

    /// <summary>The colour of the frame; without one it is plain.</summary>
    public Color? tint;

    public static GridModel_ItemCell Of(USER_RESOURCE_TYPE_12 resource, long amount) =>
        new() { spIcon = resource, quantity = CMiscFunc.ChangeNumberToString(amount) };

    public static GridModel_ItemCell Of(ItemData2TableData item, long amount) =>
        new() { icon = item.icon, quantity = CMiscFunc.ChangeNumberToString(amount), tint = ItemLook.Of(item).Color };

    internal Picture? Picture =>
        field ??= icon is not null ? UiUtil.LoadItemThumbnail(icon) : spIcon == 0 ? null : RewardUtil.GetRewardThumbnail((int)spIcon, 0);
}

/// <summary>A stack of one material or resource.</summary>
public sealed class GridItem_ItemCell : UiBase, IModelCell<GridModel_ItemCell>
{
    private Image sp_Glow = null!;
    private Image sp_Frame = null!;
    private Image tex_Thumbnail = null!;
    private Label txt_Cnt = null!;
    private SceneObject sp_OnlySelect = null!;

    public bool IsOnlySelected { get => sp_OnlySelect.ActiveSelf; set => sp_OnlySelect.SetActive(value); }

    public Observable<GridItem_ItemCell> ObserveClickCell() => Object.Get<Button>()!.Waken().Select(_ => this);

    public void OnCellActive(GridModel_ItemCell model) => SetData(model);

    public void SetData(GridModel_ItemCell model)
    {
        sp_Glow.Color = sp_Frame.Color = model.tint ?? Theme.Current.Color("line");
        (tex_Thumbnail.Picture, txt_Cnt.Text, IsOnlySelected) = (model.Picture, model.quantity, model.isSelected);
    }
}
