using Kav.Battle.Units;
using Ondrel;

namespace Kav.Ui.Hud;

/// <summary>A hero's face in a recycling list of profile pictures.</summary>
public sealed class GridItem_ProfileCell : UiBase, IModelCell<GridModel_ProfileCell>
{
    private Image tex_Thumb = null!;
    private SceneObject trs_Dimmed = null!;
    private SceneObject trs_Select = null!;

    public void SetData(GridModel_ProfileCell model)
    {
        tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, model.heroVO.ActorData?.icon);
        trs_Dimmed.SetActive(model.isDimmed);
        trs_Select.SetActive(model.isSelected);
    }

    public void OnCellActive(GridModel_ProfileCell model) => SetData(model);
}

public sealed class GridModel_ProfileCell : IGridCellModel, IGridListModel
{
    public required CUserHeroVO heroVO;
    public bool isDimmed;
    public bool isSelected;
}
