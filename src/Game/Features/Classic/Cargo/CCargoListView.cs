using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Cargo;

namespace Kav.Features.Classic.Cargo;

/// <summary>The tabs of the cargo list: gear, and materials.</summary>
public enum CARGO_CATEGORY_TYPE
{
    NONE,
    GEARS,
    MISC,
}

public interface ICargoListView : IPopupView
{
    /// <summary>Setting it shows that tab's list, and is not announced.</summary>
    CARGO_CATEGORY_TYPE CargoTabMenu { get; set; }

    GearGrid Grid { get; }

    CHeroGearInfoPanelPresenter GearDetail { get; }

    /// <summary>How many entries are listed, over the capacity of the hold.</summary>
    int TotalCount { set; }

    Observable<CARGO_CATEGORY_TYPE> OnClickCargoMenuAsObservable();

    Observable<Unit> OnClickOpenDecompositionAsObservable();

    Observable<Unit> OnClickOpenAsObservable();

    /// <summary>Shows so many cells of materials, and answers them.</summary>
    List<CCargoItemCellPresenter> InstantiateMiscListCells(int count);

    /// <summary>Shows the card of a gear and no other; null for none.</summary>
    void ShowGear(CUserHeroGearVO? gear);

    /// <summary>Shows the card of a material and no other; null for none.</summary>
    void ShowItem(CUserMaterialItemVO? stack);

    void PlayLevelUp();
}

public sealed class CCargoListView : CPopupView, ICargoListView
{
    [Child("tgl_Cargo")]
    private Dictionary<CARGO_CATEGORY_TYPE, Toggle> m_CargoTabToggle = null!;

    [Child("trs_Gears")]
    private GearGrid m_4x3GearListUI = null!;

    [Child("trs_Items")]
    private SceneObject m_4x3ItemListUI = null!;

    [Child("stm_Item")]
    private SceneObject m_ItemCellPrefab = null!;

    [Child("trs_NoStores")]
    private SceneObject m_NoItemUI = null!;

    [Child("txt_TotalCount")]
    private Label m_ItemTotalCountText = null!;

    [Child("trs_GearCard")]
    private CHeroGearInfoPanelPresenter m_GearStatUI = null!;

    [Child("trs_ItemCard")]
    private SceneObject m_MiscInfoUI = null!;

    [Child("trs_ShownItem")]
    private CCargoItemCellPresenter m_SelectedItemView = null!;

    [Child("txt_ItemName")]
    private Label m_ItemNameText = null!;

    [Child("txt_StackType")]
    private Label m_ItemTypeText = null!;

    [Child("txt_ItemDesc")]
    private Label m_ItemExplainText = null!;

    [Child("txt_ItemCount")]
    private Label m_ItemCountText = null!;

    [Child("btn_Open")]
    private Button m_OpenButton = null!;

    [Child("btn_OpenDecomposition")]
    private Button m_OpenDecompositionUIButton = null!;

    private Porthole trs_Porthole = null!;

    public CARGO_CATEGORY_TYPE CargoTabMenu
    {
        get => m_CargoTabToggle.Chosen();
        set
        {
            m_CargoTabToggle.Choose(value);
            m_4x3GearListUI.SetActive(value == CARGO_CATEGORY_TYPE.GEARS);
            m_4x3ItemListUI.SetActive(value == CARGO_CATEGORY_TYPE.MISC);
        }
    }

    public GearGrid Grid => m_4x3GearListUI;

    public CHeroGearInfoPanelPresenter GearDetail => m_GearStatUI;

    public int TotalCount { set => m_ItemTotalCountText.Text = CountText(value); }

    public static string CountText(int count) => $"{count}<color=#86D5FE> /{Tables.ConfigTable12.Data.cargo_max_capacity}</color>";

    public Observable<CARGO_CATEGORY_TYPE> OnClickCargoMenuAsObservable() => m_CargoTabToggle.Choices();

    public Observable<Unit> OnClickOpenDecompositionAsObservable() => m_OpenDecompositionUIButton.Clicked;

    public Observable<Unit> OnClickOpenAsObservable() => m_OpenButton.Clicked;

    public List<CCargoItemCellPresenter> InstantiateMiscListCells(int count)
    {
        m_NoItemUI.SetActive(count == 0);
        return m_ItemCellPrefab.ShowCells<CCargoItemCellPresenter>(count);
    }

    public void ShowGear(CUserHeroGearVO? gear) => ShowCard(m_GearStatUI.Object, gear?.HeroItemData);

    public void ShowItem(CUserMaterialItemVO? stack)
    {
        ShowCard(m_MiscInfoUI, stack?.ItemData);

        if (stack?.ItemData is not { } item)
            return;

        m_SelectedItemView.Setup(stack);
        (m_ItemNameText.Text, m_ItemTypeText.Text, m_ItemExplainText.Text) =
            (item.name, CLabUtils.GetItemKindString(item.category), item.description);
        m_ItemCountText.SetAmount(stack.Quantity);
        m_OpenButton.SetActive(item.category == ITEM_MOUNT_CATEGORY_TYPE.ITEMLOOTBOX);
    }

    public void PlayLevelUp() => trs_Porthole.Celebrate();

    private void ShowCard(SceneObject card, ItemData2TableData? item)
    {
        m_GearStatUI.SetActive(item is not null && card == m_GearStatUI.Object);
        m_MiscInfoUI.SetActive(item is not null && card == m_MiscInfoUI);
        trs_Porthole.SetActive(item is not null);

        if (item is not null && ItemLook.Of(item) is var look)
            trs_Porthole.Show(look.Icon, look.Color);
    }
}
