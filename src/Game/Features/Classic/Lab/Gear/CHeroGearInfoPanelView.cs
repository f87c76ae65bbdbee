using Engine.Animation;
using Kav.Features.Lab;

namespace Kav.Features.Classic.Lab;

public interface IHeroGearInfoPanelView
{
    CHeroGearCellPresenter HeroGearCell { get; }

    PriceTag Price { get; }

    /// <summary>Whether the gear is worn; null hides the button.</summary>
    bool? SetEquipBtnState { set; }

    bool VisibleClose { set; }

    Observable<Unit> OnClickCloseAsObservable();

    Observable<Unit> OnClickEquipAsObservable();

    /// <param name="isUpdate">Each main stat shows its difference to what its row showed before.</param>
    void Show(CUserHeroGearVO gear, ItemData2TableData item, bool isUpdate);

    void PlayLevelUp();
}

public sealed class CHeroGearInfoPanelView : View, IHeroGearInfoPanelView
{
    [Child("trs_Cell")]
    private CHeroGearCellPresenter m_HeroGearCellView = null!;

    [Child("btn_CloseGear")]
    private Button m_CloseButton = null!;

    [Child("txt_GearName")]
    private Label m_NameText = null!;

    [Child("txt_Grade")]
    private Label m_GradeText = null!;

    [Child("txt_Category")]
    private Label? m_CategoryText = null!;

    [Child("txt_ItemType")]
    private Label? m_GearTypeText = null!;

    [Child("txt_GearLevel")]
    private Label m_LevelText = null!;

    [Child("txt_GearMaxLevel")]
    private Label m_MaxLevelText = null!;

    [Child("txt_GearPower")]
    private Label m_PowerText = null!;

    [Child("txt_GearDesc")]
    private Label m_GearExplainText = null!;

    [Child("stm_MainStat")]
    private SceneObject m_StatArea = null!;

    [Child("stm_OptionStat")]
    private SceneObject m_OptionStatArea = null!;

    [Child("trs_OptionLock")]
    private SceneObject m_LockOptionStat = null!;

    [Child("btn_Equip")]
    private Button m_EquipButton = null!;

    private PriceTag trs_Price = null!;

    public CHeroGearCellPresenter HeroGearCell => m_HeroGearCellView;

    public PriceTag Price => trs_Price;

    public bool? SetEquipBtnState
    {
        set
        {
            m_EquipButton.SetActive(value is not null);
            m_EquipButton.Label!.Text = value == true ? Words.Of("LAB_GEAR_TAKE_OFF") : Words.Of("LAB_GEAR_EQUIP");
        }
    }

    public bool VisibleClose { set => m_CloseButton.SetActive(value); }

    public Observable<Unit> OnClickCloseAsObservable() => m_CloseButton.Clicked;

    public Observable<Unit> OnClickEquipAsObservable() => m_EquipButton.Clicked;

    public void Show(CUserHeroGearVO gear, ItemData2TableData item, bool isUpdate)
    {
        (m_NameText.Text, m_GradeText.Text, m_GearExplainText.Text) =
            (item.name, CLabUtils.GetGradeColorText(item.grade), item.description);
        m_CategoryText?.Text = CLabUtils.GetItemKindString(item.category);
        m_GearTypeText?.Text = CLabUtils.GetItemKindString(item.category);
        m_LevelText.SetAmount(gear.Level);
        m_MaxLevelText.Text = $"/{gear.MaxLevel}";
        m_PowerText.SetAmount(gear.GetPower());
        m_LockOptionStat.SetActive(!gear.IsMaxLevel);

        ShowRows(m_StatArea, GearStatType.MAIN, gear.MainOption);
        ShowRows(m_OptionStatArea, GearStatType.OPTION, gear.IsMaxLevel ? gear.RandomOption : []);

        void ShowRows(SceneObject rows, GearStatType type, Dictionary<string, float> stats) => Template.Repeat(rows, stats, (row, stat) =>
            row.Get<Piece_Stat_Info>()!.SetData(
                new Data_PieceStatInfo { type = type, stat = stat, hgearVO = gear, isUpdate = isUpdate, format = "#,##0" }));
    }

    public void PlayLevelUp() => Object.Get<Animator>()!.Play("LevelUp", 0);
}
