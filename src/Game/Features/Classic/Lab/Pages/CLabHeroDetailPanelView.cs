namespace Kav.Features.Classic.Lab;

/// <summary>The tabs of a hero's page.</summary>
public enum LabDetailMenuType
{
    NONE,
    INFO,
    LEVEL_UP,
    EQUIP,
}

public interface ILabHeroDetailPanelView : ILabDetailPanelView<LabDetailMenuType>
{
    bool OpenedGearListWindow { get; set; }

    /// <summary>Whether the hero is shown; if not, the card of a gear is.</summary>
    bool SwitchRightInfoUI { set; }

    /// <summary>Whether a new rank is offered in place of the next level.</summary>
    bool RankUp { set; }

    /// <summary>Whether the rank-up is dimmed, so that a press only says why.</summary>
    bool DisabledRankup { set; }

    string RankupDnas { set; }

    CHeroGearInfoPanelPresenter GetGeatDetail { get; }

    CDetailsHeroGearListPopupPresenter HeroGearListWindowlView { get; }

    Observable<ITEM_MOUNT_CATEGORY_TYPE> OnSelectGearSlotAsObservable();

    Observable<Unit> OnClickAutoEquipGearAsObservable();

    Observable<Unit> OnClickRenameAsObservable();

    Observable<Unit> OnClickRankupAsObservable();

    Observable<Unit> OnClickDisabledRankupAsObservable();

    CHeroGearEquippedCellView? GetHeroGearEquippedCellView(ITEM_MOUNT_CATEGORY_TYPE category);

    /// <summary>Hides the cell of every slot.</summary>
    void ResetHeroGears();
}

public sealed class CLabHeroDetailPanelView : LabDetailPanelView<LabDetailMenuType>, ILabHeroDetailPanelView
{
    [Child("tgl_Slot")]
    private Dictionary<ITEM_MOUNT_CATEGORY_TYPE, Toggle> m_HeroGearEquippedCellToggle = null!;

    [Child("trs_GearList")]
    private CDetailsHeroGearListPopupPresenter m_HeroGearListPopupView = null!;

    [Child("trs_GearList/btn_Close")]
    private Button m_GearListCloseButton = null!;

    [Child("trs_GearDetail")]
    private CHeroGearInfoPanelPresenter m_GearDetailUI = null!;

    [Child("btn_AutoEquipGear")]
    private Button m_AutoEquipGearButton = null!;

    private Button btn_Rename = null!;
    private SceneObject trs_RankUp = null!;
    private Label txt_RankupDnas = null!;
    private Button btn_Rankup = null!;
    private Button btn_Rankup_Off = null!;

    public bool OpenedGearListWindow { get => IsGearWindowOpen; set => IsGearWindowOpen = value; }

    public bool SwitchRightInfoUI { set => m_GearDetailUI.SetActive(!value); }

    public bool RankUp
    {
        set
        {
            trs_RankUp.SetActive(value);
            LevelPrice.SetActive(!value);
        }
    }

    public bool DisabledRankup
    {
        set
        {
            btn_Rankup.SetActive(!value);
            btn_Rankup_Off.SetActive(value);
        }
    }

    public string RankupDnas { set => txt_RankupDnas.Text = value; }

    public CHeroGearInfoPanelPresenter GetGeatDetail => m_GearDetailUI;

    public CDetailsHeroGearListPopupPresenter HeroGearListWindowlView => m_HeroGearListPopupView;

    public Observable<ITEM_MOUNT_CATEGORY_TYPE> OnSelectGearSlotAsObservable() => m_HeroGearEquippedCellToggle.Choices();

    public Observable<Unit> OnClickAutoEquipGearAsObservable() => m_AutoEquipGearButton.Clicked;

    public Observable<Unit> OnClickRenameAsObservable() => btn_Rename.Clicked;

    public Observable<Unit> OnClickRankupAsObservable() => btn_Rankup.Clicked;

    public Observable<Unit> OnClickDisabledRankupAsObservable() => btn_Rankup_Off.Clicked;

    public CHeroGearEquippedCellView? GetHeroGearEquippedCellView(ITEM_MOUNT_CATEGORY_TYPE category) =>
        m_HeroGearEquippedCellToggle.GetValueOrDefault(category)?.Object.InChildren<CHeroGearEquippedCellView>(includeInactive: true);

    public void ResetHeroGears() => m_HeroGearEquippedCellToggle.Keys.ForAll(slot => GetHeroGearEquippedCellView(slot)!.SetActive(false));

    protected override void OnCreated()
    {
        base.OnCreated();
        m_GearListCloseButton.Action = CloseSubWindow;
    }

    protected override void ShowWindows(bool stats, bool gear)
    {
        base.ShowWindows(stats, gear);

        if (gear)
            return;

        SwitchRightInfoUI = true;
        m_HeroGearEquippedCellToggle.Choose(ITEM_MOUNT_CATEGORY_TYPE.NONE);
    }
}
