using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lab;

public interface IPersonaGearDetailPopupView
{
    /// <summary>The gain in power; null hides it.</summary>
    string? IncrementPower { set; }

    void Show(CUserPersonaGearVO gear, ItemData2TableData item, int power);
}

public sealed class CPersonaGearDetailPopupView : View, IPersonaGearDetailPopupView
{
    [Child("trs_Cell")]
    private GridItem_PersonaGearCell_Equipped m_GearEquippedCellView = null!;

    [Child("txt_Name")]
    private Label m_NameText = null!;

    [Child("txt_Grade")]
    private Label m_GradeText = null!;

    [Child("txt_Power")]
    private Label m_PowerText = null!;

    [Child("trs_Gain")]
    private SceneObject m_IncrementPowerUI = null!;

    [Child("txt_Gain")]
    private Label m_IncrementPowerText = null!;

    [Child("stm_Line")]
    private SceneObject m_OptionStatArea = null!;

    [Child("txt_Desc")]
    private Label m_ExplainText = null!;

    public string? IncrementPower
    {
        set
        {
            m_IncrementPowerUI.SetActive(value is not null);
            m_IncrementPowerText.Text = value ?? "";
        }
    }

    public void Show(CUserPersonaGearVO gear, ItemData2TableData item, int power)
    {
        m_GearEquippedCellView.UpdateData(gear);
        (m_NameText.Text, m_GradeText.Text, m_ExplainText.Text) = (item.name, CLabUtils.GetGradeColorText(item.grade), item.description);
        m_PowerText.SetAmount(power);

        Template.Repeat(m_OptionStatArea, gear.ItemPersonaStatOperation, (row, line) =>
            row.Get<Piece_StatOption_Info>()!.SetData(new Data_PieceStatOptionInfo { personaStat = line, persona_idx = gear.PersonaIdx }));
    }
}

/// <summary>The window on a persona's page with all lines of its gear, open or not, and the power that the last grade has added.</summary>
public sealed class CPersonaGearDetailPopupPresenter : Presenter<IPersonaGearDetailPopupView>
{
    public void Setup(long personaIdx, bool isGradeUp, int prevPower)
    {
        if (CUserInfo.Instance.GetUserPersonaGearByPersonaIdx(personaIdx) is not { ItemData: { } item } gear)
            return;

        var power = CombatPowerUtil.GetByPersonaGearIdx(personaIdx);

        View.Show(gear, item, power);
        View.IncrementPower = isGradeUp ? CMiscFunc.ChangeNumberToString(power - prevPower) : null;
    }
}
