using Kav.Features.Lab;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lab;

/// <summary>The tabs of a persona's page.</summary>
public enum LabPersonaDetailMenuType
{
    NONE,
    INFO,
    LEVEL_UP,
    SKILL,
    EQUIP,
}

public interface ILabPersonaDetailPanelView : ILabDetailPanelView<LabPersonaDetailMenuType>
{
    /// <summary>Calls the next level a rank.</summary>
    bool RankUp { set; }

    bool OpenGearDetailWindow { get; set; }

    PriceTag GearPrice { get; }

    CPersonaGearDetailPopupPresenter PersonaGearDetailWindowlView { get; }

    Observable<Unit> OnClickGearAsObservable();

    /// <summary>Shows so many skill slots, and answers them.</summary>
    List<CPersonaSkillInfoPresenter> PersonaSkillInfo(int count);

    /// <summary>The gear with its description and the line that its next grade opens.</summary>
    void ShowGear(CUserPersonaGearVO? gear);
}

public sealed partial class CLabPersonaDetailPanelView : LabDetailPanelView<LabPersonaDetailMenuType>, ILabPersonaDetailPanelView
{
    [Child("trs_BasicStats")]
    private SceneObject m_BasicStatUI = null!;

    [Child("stm_Skill")]
    private SceneObject m_PersonaSkillInfo = null!;

    [Child("trs_Shade")]
    private GridItem_PersonaGearCell_Equipped m_GearEquippedCellView = null!;

    [Child("btn_Shade")]
    private Button m_GearThumbnailButton = null!;

    [Child("txt_ShadeDesc")]
    private Label m_GearExplainText = null!;

    [Child("trs_NextLine/txt_StatName")]
    private Label m_NextOptionStatName = null!;

    [Child("trs_NextLine/txt_StatValue")]
    private Label m_NextOptionStatValue = null!;

    [Child("trs_GearWindow")]
    private CPersonaGearDetailPopupPresenter m_GearDetailPopupView = null!;

    [Child("trs_GearWindow/btn_Close")]
    private Button m_GearDetailStatCloseButton = null!;

    private Label txt_ShadeName = null!;
    private SceneObject trs_NextLine = null!;
    private PriceTag trs_GearPrice = null!;

    public override LabPersonaDetailMenuType DetailMenu
    {
        set
        {
            base.DetailMenu = value;
            m_BasicStatUI.SetActive(value != LabPersonaDetailMenuType.SKILL);
        }
    }

    public bool RankUp
    {
        set =>
            LevelPrice.Buy.Label!.Text = LevelPrice.Short.Label!.Text = value ? Words.Of("CLASSIC_LAB_RANK_UP") : Words.Of("LAB_LEVEL_UP");
    }

    public bool OpenGearDetailWindow { get => IsGearWindowOpen; set => IsGearWindowOpen = value; }

    public PriceTag GearPrice => trs_GearPrice;

    public CPersonaGearDetailPopupPresenter PersonaGearDetailWindowlView => m_GearDetailPopupView;

    public Observable<Unit> OnClickGearAsObservable() => m_GearThumbnailButton.Clicked;

    public List<CPersonaSkillInfoPresenter> PersonaSkillInfo(int count) => m_PersonaSkillInfo.ShowCells<CPersonaSkillInfoPresenter>(count);

    public void ShowGear(CUserPersonaGearVO? gear)
    {
        var next = gear?.ItemPersonaStatOperation.FirstOrDefault(line => line.open_value == gear.Grade + 1);

        m_GearEquippedCellView.UpdateData(gear);
        (txt_ShadeName.Text, m_GearExplainText.Text) = (gear?.ItemData?.name ?? "", gear?.ItemData?.description ?? "");
        trs_NextLine.SetActive(next is not null);

        if (next is not null)
            (m_NextOptionStatName.Text, m_NextOptionStatValue.Text) = StatLines.Of(next);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_GearDetailStatCloseButton.Action = CloseSubWindow;
    }
}
