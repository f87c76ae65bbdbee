using Kav.Sound;

namespace Kav.Features.Draws;

/// <summary>Tells about one result of a gear draw: its grade, kind, level and description.</summary>
public sealed class FabricatorItemInfoPopup : Component
{
    private const int IdsInGroup = 10;

    private Image tex_Gear_Icon = null!;
    private Image sp_Grade_Mark = null!;
    private Image sp_Glow = null!;
    private Image sp_Frame = null!;
    private Label txt_GearName = null!;
    private Label txt_Grade = null!;
    private Label txt_Type_Gear = null!;
    private Label txt_Level = null!;
    private Label txt_LvNumber_Gear = null!;
    private Label txt_LvMax_Gear = null!;
    private Label txt_Cp_Gear = null!;
    private Label txt_Desc = null!;
    private Label txt_Stat_01 = null!;
    private Label txt_Number_01 = null!;
    private Label txt_Stat_02 = null!;
    private Label txt_Number_02 = null!;
    private SceneObject trs_Type = null!;
    private SceneObject trs_Levels = null!;
    private Button btn_Ok = null!;
    private Button btn_Outside = null!;

    [Child("trs_Stat")]
    private List<SceneObject> stats = null!;

    public new string Name { set => txt_GearName.Text = value; }

    public string Grade { set => txt_Grade.Text = value; }

    public ITEM_MOUNT_CATEGORY_TYPE Category { set => txt_Type_Gear.Text = CLabUtils.GetItemKindString(value); }

    public int Level
    {
        set
        {
            txt_LvNumber_Gear.SetAmount(value);
            txt_Level.Text = $"{Words.Of("COMMON_LV_TEXT")}{value}";
        }
    }

    public int MaxLevel { set => txt_LvMax_Gear.Text = $"/{value}"; }

    public string Description { set => txt_Desc.Text = value; }

    public int Power { set => txt_Cp_Gear.SetAmount(value); }

    public string? StatName { set => txt_Stat_01.Text = value ?? ""; }

    public float StatValue { set => txt_Number_01.Text = $"{value}"; }

    public string? StatName2 { set => txt_Stat_02.Text = value ?? ""; }

    public float StatValue2 { set => txt_Number_02.Text = $"{value}"; }

    /// <summary>An item that the table lacks shows nothing.</summary>
    public void ShowGearInfo(int itemId)
    {
        if (Tables.ItemData2Table[itemId] is not { } item)
            return;

        var (look, group) = (ItemLook.Of(item), itemId / IdsInGroup * IdsInGroup);

        stats.ForEach(row => row.SetActive(false));
        Object.SetActive(true);
        Sounds.Play("ui.popup.open");

        (tex_Gear_Icon.Picture, sp_Grade_Mark.Picture, sp_Glow.Color, sp_Frame.Color) = (look.Icon, look.Mark, look.Color, look.Color);
        Name = $"<color={CLabUtils.GetGradeColor(item.grade)}>{item.name}</color>";
        (Grade, Category, Level, Description) = (CLabUtils.GetGradeColorText(item.grade), item.category, item.level, item.description);
        MaxLevel = (Tables.ItemData2Table.Values.LastOrDefault(row => row.group_id == group) ?? item).level;

        // A gear draw also gives materials, which are neither worn nor levelled.
        foreach (var part in (ReadOnlySpan<SceneObject>)[trs_Type, trs_Levels, txt_Level.Object])
            part.SetActive(item.item_type == (int)ITEM_PROPERTY_TYPE.GEARS);
    }

    public void Close()
    {
        Sounds.Play("ui.popup.close");
        Object.SetActive(false);
    }

    protected override void OnCreated() => btn_Ok.Action = btn_Outside.Action = Close;
}
