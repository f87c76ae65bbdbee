namespace Kav.Features.Lab.Cargo;

// The category tabs, the sort window and the order toggle. Only the sort is remembered between visits.
public sealed partial class Panel_CargoStorage
{
    private const string SortSetting = "cargoSort";

    private ITEM_MOUNT_CATEGORY_TYPE m_CurrentCategory;
    private SortType m_CurrentSort = SortType.GRADE;

    private Dictionary<ITEM_MOUNT_CATEGORY_TYPE, Toggle> m_GearListTabToggle = null!;
    private Dictionary<SortType, Toggle> m_SortToggles = null!;
    private List<SceneObject> m_HideUIForMisc = null!;
    private SceneObject trs_MiscTitle = null!;
    private Button btn_Sort = null!;
    private Label txt_Sort = null!;
    private Toggle tgl_List_Down = null!;
    private Button btn_Bg = null!;

    [Child("tgg_Filter_Open_List")]
    private SceneObject m_SortWindow = null!;

    /// <summary>The category filter. Setting it lists nothing yet.</summary>
    public ITEM_MOUNT_CATEGORY_TYPE GearTabMenu
    {
        get => m_CurrentCategory;
        set
        {
            m_CurrentCategory = value;
            m_GearListTabToggle.GetValueOrDefault(value)?.SetSilently(true);
        }
    }

    public SortType ItemSort => m_CurrentSort;

    public Observable<ITEM_MOUNT_CATEGORY_TYPE> OnClickGearMenuAsObservable => m_GearListTabToggle.Choices();

    public Observable<SortType> OnChangeSortAsObservable => m_SortToggles.Choices();

    /// <summary>Fires each time that the player turns the list: true for ascending order, false for descending.</summary>
    public Observable<bool> OnClickOrderAsObservable => tgl_List_Down.Changed;

    public bool OpenSortWindow
    {
        get => m_SortWindow.ActiveSelf;
        set
        {
            m_SortWindow.SetActive(value);
            btn_Bg.SetActive(value);
        }
    }

    /// <summary>Answers whether it was open.</summary>
    public bool CloseSortWindow()
    {
        var wasOpen = OpenSortWindow;
        OpenSortWindow = false;
        return wasOpen;
    }

    /// <summary>The stores have neither categories nor an order.</summary>
    public bool InvisibleUIForMisc
    {
        set
        {
            if (value)
                GearTabMenu = ITEM_MOUNT_CATEGORY_TYPE.NONE;

            m_HideUIForMisc.ForEach(controls => controls.SetActive(!value));
            trs_MiscTitle.SetActive(value);
            txt_NoItem.Text = Words.Of(value ? "CARGO_EMPTY_STORES" : "CARGO_EMPTY");
            OpenSortWindow = false;
        }
    }

    private OrderType m_CurrentOrder => tgl_List_Down.IsOn ? OrderType.ASC : OrderType.DESC;

    /// <summary>Takes a sort and shows it, if it is one that the window offers. It lists nothing yet.</summary>
    public void InitSortUI(SortType sort)
    {
        m_CurrentSort = sort;

        if (!m_SortToggles.TryGetValue(sort, out var toggle))
            return;

        txt_Sort.Text = CLabUtils.GetSortClientString(sort);
        toggle.SetSilently(true);
    }

    public void SetSort(SortType sort)
    {
        InitSortUI(sort);
        Reload(m_SelectedGearIdx);
    }

    private void SetUpControls(ITEM_MOUNT_CATEGORY_TYPE category)
    {
        GearTabMenu = category;
        InitSortUI((SortType)Preferences.GetValue(SortSetting, (int)m_CurrentSort));

        OnClickGearMenuAsObservable.Subscribe(ChooseCategory).AddTo(this);
        OnChangeSortAsObservable.Subscribe(ChooseSort).AddTo(this);
        OnClickOrderAsObservable.Subscribe(_ => Reload(m_SelectedGearIdx)).AddTo(this);
        btn_Sort.Action = () => OpenSortWindow = !OpenSortWindow;
        btn_Bg.Action = () => OpenSortWindow = false;
    }

    private void ChooseCategory(ITEM_MOUNT_CATEGORY_TYPE category)
    {
        Host.InitAnimation();
        m_CurrentCategory = category;
        Reload(0);
    }

    private void ChooseSort(SortType sort)
    {
        Preferences.SetValue(SortSetting, (int)sort);
        SetSort(sort);
    }
}
