namespace Kav.Ui.Hud;

public sealed class Data_GridItemPersonaGearCellEquipped : ISetData
{
    public CUserPersonaGearVO? personaGearVO;
}

/// <summary>The gear that a persona wears.</summary>
public sealed class GridItem_PersonaGearCell_Equipped : GradedCell
{
    public override void SetData(ISetData data) => UpdateData(((Data_GridItemPersonaGearCellEquipped)data).personaGearVO);

    public void UpdateData(CUserPersonaGearVO? gear) => ShowItem(gear?.ItemData);
}

public sealed class Data_GridItemPersonaGearStat : ISetData
{
    public required ItemPersonaStatOperationTableData persona_stat;
    public long persona_idx;
    public bool is_update;
}

/// <summary>One stat line of a persona's gear, written twice: its screen shows either the open or the closed layer.</summary>
public sealed class GridItem_PersonaGearStat : UiBase
{
    public SceneObject trs_GearStat_Open = null!;
    public SceneObject trs_GearStat_Close = null!;

    private Label txt_Stat = null!;
    private Label txt_Number = null!;
    private Label txt_Stat_Close = null!;
    private Label txt_Number_Close = null!;
    private Image sp_Grade_Mark = null!;

    public string StatName
    {
        set => txt_Stat.Text = txt_Stat_Close.Text = value;
    }

    public string StatValue
    {
        set => txt_Number.Text = txt_Number_Close.Text = value;
    }

    public override void SetData(ISetData data)
    {
        var line = (Data_GridItemPersonaGearStat)data;

        (StatName, StatValue) = StatLines.Of(line.persona_stat, line.persona_idx);
        sp_Grade_Mark.Picture = RewardUtil.GetGearGradeMark((ITEM_GRADE_TYPE)(line.persona_stat.index + 1));
    }
}

public sealed class Data_GridItemPersonaSoulItem : ISetData
{
    public int soul_id;
    public int soul_qty;
    public int userSoul_qty;
}

/// <summary>How many Echoes of one persona a bulk level-up takes, in red if the player has fewer.</summary>
public sealed class GridItem_PersonaSoulItem : UiBase
{
    private Image tex_PersonaSoul = null!;
    private Label txt_PersonaSoul = null!;

    public override void SetData(ISetData data)
    {
        var soul = (Data_GridItemPersonaSoulItem)data;

        if (Tables.ItemData2Table[soul.soul_id] is not { } item)
        {
            CLogger.LogError($"ItemDataTable 에 아이템 id {soul.soul_id} 의 데이터가 없습니다.");
            return;
        }

        tex_PersonaSoul.Picture = UiUtil.LoadItemThumbnail(item.icon);
        txt_PersonaSoul.Text = CMiscFunc.GenerateRequireResourcesFull(soul.userSoul_qty, soul.soul_qty, CLabUtils.ShortColor);
    }
}
