using Kav.Battle.Rules;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

public sealed class Data_PanelPersonaGearInfo : ISetData
{
    public long persona_idx;

    /// <summary>The panel follows a rise in grade, and shows the power gained.</summary>
    public bool is_geadeUp;

    /// <summary>The gear's power before that rise; 0 for the power that the panel showed last.</summary>
    public int power;
}

/// <summary>All about the gear that one persona wears.</summary>
public sealed class Panel_PersonaGearInfo : SideWindow
{
    private int m_prevPower;

    [Child("trs_GearCell")]
    private GridItem_PersonaGearCell_Equipped m_GearThumbnail = null!;

    [Child("trs_Increment")]
    private SceneObject m_IncrementPowerUI = null!;

    [Child("trs_Option")]
    private List<Piece_StatOption_Info> m_OptionStatArea = null!;

    private Label txt_GearName = null!;
    private Label txt_GearGrade = null!;
    private Label txt_Desc = null!;
    private SceneObject trs_Power = null!;
    private Label txt_GearCP = null!;
    private Label txt_Increment = null!;

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelPersonaGearInfo)data;
        var power = CombatPowerUtil.GetByPersonaGearIdx(wish.persona_idx);

        trs_Power.SetActive(power >= 1);
        txt_GearCP.SetAmount(power);
        m_IncrementPowerUI.SetActive(wish.is_geadeUp);
        txt_Increment.SetAmount(power - (wish.power != 0 ? wish.power : m_prevPower));
        m_prevPower = power;
        UpdateData(wish.persona_idx);
    }

    public void UpdateData(long personaIdx)
    {
        if (CUserInfo.Instance.GetUserPersonaGearByPersonaIdx(personaIdx) is not { ItemData: { } item } gear)
            return;

        var lines = gear.ItemPersonaStatOperation.ToList();
        (txt_GearName.Text, txt_GearGrade.Text, txt_Desc.Text) = (item.name, CLabUtils.GetGradeColorText(item.grade), item.description);
        m_GearThumbnail.UpdateData(gear);

        foreach (var (place, row) in m_OptionStatArea.Index())
        {
            row.SetActive(place < lines.Count);

            if (place < lines.Count)
                row.SetData(new Data_PieceStatOptionInfo { personaStat = lines[place], persona_idx = personaIdx });
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        // The button that raises the grade stays within reach beside the window.
        CUserInfo.Instance.ObserveUpdateUserPersonaGear
            .Subscribe(gear => SetData(new Data_PanelPersonaGearInfo { persona_idx = gear.PersonaIdx, is_geadeUp = true })).AddTo(this);
    }

    protected override void HandBack()
    {
        if (Panel_Lab_Main.Current?.GetPersonaPanel is { } page)
            (page.ActiveHideUIForDetailStat, page.ActiveButtonBg) = (true, false);
    }
}
