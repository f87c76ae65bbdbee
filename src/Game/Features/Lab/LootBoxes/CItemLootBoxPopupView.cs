using Engine.Assets.Pictures;
using Kav.Ui.Hud;

namespace Kav.Features.Lab.LootBoxes;

public interface IItemLootBoxPopupView : IPopupView
{
    Picture? RequiredResourcesThumbmail { set; }

    bool VisibleRequiredResources { get; set; }

    string RequiredResources { set; }

    bool DisabledOpen { set; }

    int SelectedCount { get; set; }

    bool VisibleBonusRewards { set; }

    /// <summary>The glow that asks for a choice.</summary>
    bool PlaySelectBoxEffect { get; set; }

    Observable<Unit> OnClickIncreaseAsObservable();

    Observable<Unit> OnClickDecreaseAsObservable();

    Observable<Unit> OnClickMaxAsObservable();

    Observable<Unit> OnClickOpenAsObservable();

    Observable<Unit> OnClickDisabledOpenAsObservable();

    /// <summary>Greys the buttons that would not change the count.</summary>
    void UpdateButtons(bool canDecrease, bool canIncrease);

    void ShowBox(ItemData2TableData box, long owned);

    void SetDescription(LOOTBOX_TYPE kind);

    GridItem_LootBoxItemCell InstantiateListCell();

    GridItem_LootBoxItemCell InstantiateBonusListCell();

    void ClearList();
}

/// <summary>The window of a loot box: the box and its bonus on the left, what it can hold on the right, count and price below.</summary>
public sealed partial class CItemLootBoxPopupView : FadingPopupView, IItemLootBoxPopupView
{
    private Dictionary<LOOTBOX_TYPE, SceneObject> m_DescriptionList = null!;
    private Label txt_Title = null!;
    private Cargo.Porthole trs_Box = null!;
    private Label txt_Owned = null!;
    private SceneObject stm_Reward = null!;
    private SceneObject stm_Bonus = null!;

    [Child("sp_Choose")]
    private SceneObject m_SelectBoxAnimation = null!;

    [Child("trs_Bonus")]
    private SceneObject m_BonusRewardsUI = null!;

    [Child("trs_Price")]
    private SceneObject m_RequiredResourcesUI = null!;

    [Child("sp_Price")]
    private Image m_RequiredResourcesImage = null!;

    [Child("txt_Price")]
    private Label m_RequiredResourcesText = null!;

    [Child("btn_Increase")]
    private Button m_IncreaseButton = null!;

    [Child("btn_Decrease")]
    private Button m_DecreaseButton = null!;

    [Child("btn_Max")]
    private Button m_MaxButton = null!;

    [Child("txt_Selected")]
    private Label m_SelectedText = null!;

    [Child("btn_OpenBox")]
    private Button m_OpenButton = null!;

    [Child("btn_OpenBox_Off")]
    private Button m_OpenDisabledButton = null!;

    public Picture? RequiredResourcesThumbmail { set => m_RequiredResourcesImage.Picture = value; }

    public bool VisibleRequiredResources { get => m_RequiredResourcesUI.ActiveSelf; set => m_RequiredResourcesUI.SetActive(value); }

    public string RequiredResources { set => m_RequiredResourcesText.Text = value; }

    public bool VisibleBonusRewards { set => m_BonusRewardsUI.SetActive(value); }

    public bool PlaySelectBoxEffect { get => m_SelectBoxAnimation.ActiveSelf; set => m_SelectBoxAnimation.SetActive(value); }

    public bool DisabledOpen
    {
        set
        {
            m_OpenButton.SetActive(!value);
            m_OpenDisabledButton.SetActive(value);
        }
    }

    public int SelectedCount { get; set => m_SelectedText.SetAmount(field = value); } = 1;

    public Observable<Unit> OnClickIncreaseAsObservable() => m_IncreaseButton.Clicked;

    public Observable<Unit> OnClickDecreaseAsObservable() => m_DecreaseButton.Clicked;

    public Observable<Unit> OnClickMaxAsObservable() => m_MaxButton.Clicked;

    public Observable<Unit> OnClickOpenAsObservable() => m_OpenButton.Clicked;

    public Observable<Unit> OnClickDisabledOpenAsObservable() => m_OpenDisabledButton.Clicked;

    public void UpdateButtons(bool canDecrease, bool canIncrease) =>
        (m_DecreaseButton.Interactable, m_IncreaseButton.Interactable, m_MaxButton.Interactable) = (canDecrease, canIncrease, canIncrease);

    public void ShowBox(ItemData2TableData box, long owned)
    {
        var look = ItemLook.Of(box);

        trs_Box.Show(look.Icon, look.Color);
        (txt_Title.Text, txt_Owned.Text) = (box.name, Words.Of("LOOTBOX_OWNED", CMiscFunc.ChangeNumberToString(owned)));
    }

    public void SetDescription(LOOTBOX_TYPE kind)
    {
        foreach (var (described, words) in m_DescriptionList)
            words.SetActive(described == kind);
    }

    public GridItem_LootBoxItemCell InstantiateListCell() => Template.Copy<GridItem_LootBoxItemCell>(stm_Reward);

    public GridItem_LootBoxItemCell InstantiateBonusListCell() => Template.Copy<GridItem_LootBoxItemCell>(stm_Bonus);

    public void ClearList() => Object.AllInChildren<GridItem_LootBoxItemCell>().ForEach(cell => cell.Object.Destroy());
}
