using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Lab.Cargo;

/// <summary>A gear that is to be broken down, or a reward that it left. A resource type takes the place of the icon.</summary>
public sealed class GridModel_DecompMaterial : IGridCellModel, IGridListModel
{
    public string icon = "";
    public long hGear_idx;
    public USER_RESOURCE_TYPE_12 resource_type;
}

/// <summary>A small picture in the list of gear to break down, or in flight from there.</summary>
public sealed class GridItem_DecompMaterial : UiBase, IModelCell<GridModel_DecompMaterial>
{
    private Image tex_Material = null!;

    public long GearIdx { get; private set; }

    public void OnCellActive(GridModel_DecompMaterial model) => SetData(model);

    public void SetData(GridModel_DecompMaterial model)
    {
        GearIdx = model.hGear_idx;

        tex_Material.Picture = model.resource_type == 0
            ? UiUtil.LoadItemThumbnail(model.icon)
            : RewardUtil.GetRewardThumbnail((int)model.resource_type, 0);
    }
}
