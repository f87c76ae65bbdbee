using Kav.Assets;

namespace Kav.Ui.Hud;

/// <summary>The picture of an item on the ground, in the frame and with the mark of its grade.</summary>
public abstract class GradedCell : UiPiece
{
    private Image sp_Grade_Bg = null!;
    private Image sp_Grade_Frame = null!;
    private Image sp_Grade_Mark = null!;
    private Image tex_Gear_Icon = null!;

    public (ITEM_GRADE_TYPE Grade, SpriteAtlas? Atlas) Grade
    {
        set => CUIFunc.SetTexture(sp_Grade_Mark, value.Atlas, $"Grade_{value.Grade}_Mark");
    }

    public (ITEM_GRADE_TYPE Grade, SpriteAtlas? Atlas) GradeBg
    {
        set
        {
            CUIFunc.SetTexture(sp_Grade_Bg, value.Atlas, $"IMG_Grade_{value.Grade}_Bg");
            CUIFunc.SetTexture(sp_Grade_Frame, value.Atlas, $"IMG_Grade_{value.Grade}_Frame");
        }
    }

    protected void ShowItem(ItemData2TableData? item)
    {
        var look = ItemLook.Of(item ?? new() { grade = ITEM_GRADE_TYPE.COMMON });

        (tex_Gear_Icon.Picture, sp_Grade_Mark.Picture, sp_Grade_Bg.Picture, sp_Grade_Frame.Picture, _) = look;
    }
}
