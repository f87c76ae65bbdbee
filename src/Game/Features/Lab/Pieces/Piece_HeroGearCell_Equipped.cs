using Kav.Ui.Hud;

namespace Kav.Features.Lab;

public sealed class Data_PieceHeroGearCellEquipped : ISetData
{
    public CUserHeroGearVO? heroGearVO;
}

/// <summary>The gear that a hero wears in one slot, with its level.</summary>
public sealed class Piece_HeroGearCell_Equipped : GradedCell
{
    private Label txt_Level = null!;

    public override void SetData(ISetData data) => UpdateData(((Data_PieceHeroGearCellEquipped)data).heroGearVO);

    public void UpdateData(CUserHeroGearVO? gear)
    {
        txt_Level.SetNumber(gear?.Level ?? 0);
        ShowItem(gear?.HeroItemData);
    }
}
