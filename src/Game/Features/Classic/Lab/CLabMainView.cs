using Kav.Features.Classic.Cargo;

namespace Kav.Features.Classic.Lab;

/// <summary>What the lab list shows.</summary>
public enum LabListType
{
    NONE,
    HEROES,
    PERSONAS,
    SQUAD_SKILLS,
    GEARS_ALL,
    GEARS_HEROES,
    GEARS_PERSONA,
    SOUL_DIVE,
    CARGO,
    DECOMPOSITION,
}

public interface ILabMainView
{
    /// <summary>Shows the tabs, the list and the controls that belong to a type. Like every setter here, it is not announced.</summary>
    LabListType LabListType { set; }

    bool VisibleNoDataUI { set; }

    bool OpenedFilterWindow { set; }

    ELEMENT_TYPE_12 ElementFilter { get; set; }

    HERO_WEAPON_TYPE_12 WeaponFilter { get; set; }

    SOUL_DIVE_TYPE SoulDiveFilter { get; set; }

    SortBar SortBar { get; }

    CCargoListPresenter CargoUI { get; }

    /// <summary>A tab or a sub-tab of gear.</summary>
    Observable<LabListType> OnClickMenuAsObservable();

    Observable<Unit> OnChangeFilterAsObservable();

    /// <summary>The item template of a type's list; null if it has none.</summary>
    SceneObject? CellTemplate(LabListType type);
}

public sealed class CLabMainView : UiBase, ILabMainView
{
    [Child("trs_Pages")]
    private SceneObject m_LabCanvas = null!;

    [Child("trs_Cargo")]
    private CCargoListPresenter m_CargoUI = null!;

    [Child("trs_NoActor")]
    private SceneObject m_NoItemUI = null!;

    [Child("tgl_Menu")]
    private Dictionary<LabListType, Toggle> m_MenuButtons = null!;

    [Child("tgl_GearMenu")]
    private Dictionary<LabListType, Toggle> m_GearMenuToggles = null!;

    [Child("trs_FilterBar")]
    private SceneObject m_FilterMainUI = null!;

    [Child("btn_FilterBg")]
    private Button m_BgButton = null!;

    [Child("tgl_Filter")]
    private Toggle m_FilterButton = null!;

    [Child("trs_FilterWindow")]
    private SceneObject m_FilterWindow = null!;

    [Child("trs_WeaponFilter")]
    private SceneObject m_WeaponFilterUI = null!;

    [Child("trs_LinkFilter")]
    private SceneObject m_SoulDiveFilterUI = null!;

    [Child("tgl_Element")]
    private Dictionary<ELEMENT_TYPE_12, Toggle> m_ElementFilterToggles = null!;

    [Child("tgl_Weapon")]
    private Dictionary<HERO_WEAPON_TYPE_12, Toggle> m_WeaponFilterToggles = null!;

    [Child("tgl_Link")]
    private Dictionary<SOUL_DIVE_TYPE, Toggle> m_SoulDiveFilterToggles = null!;

    [Child("stm_Cell")]
    private Dictionary<LabListType, SceneObject> m_ListCellPrefabs = null!;

    [Child("trs_List")]
    private Dictionary<LabListType, SceneObject> _lists = null!;

    private SceneObject tgg_GearMenu = null!;
    private SortBar trs_ActorSort = null!;

    /// <summary>The parent of the pages that open over the list.</summary>
    public SceneObject LabCanvas => m_LabCanvas;

    public LabListType LabListType
    {
        set
        {
            var isGear = m_GearMenuToggles.ContainsKey(value);

            m_MenuButtons.Choose(isGear ? LabListType.GEARS_ALL : value);
            m_GearMenuToggles.Choose(value);
            _lists.ForAll(list => list.Value.SetActive(list.Key == value));
            m_CargoUI.SetActive(value == LabListType.GEARS_ALL);
            tgg_GearMenu.SetActive(isGear);
            m_FilterMainUI.SetActive(!isGear);
            m_WeaponFilterUI.SetActive(value != LabListType.SOUL_DIVE);
            m_SoulDiveFilterUI.SetActive(value == LabListType.SOUL_DIVE);
        }
    }

    public bool VisibleNoDataUI { set => m_NoItemUI.SetActive(value); }

    public bool OpenedFilterWindow { set => m_FilterButton.IsOn = value; }

    public ELEMENT_TYPE_12 ElementFilter { get => m_ElementFilterToggles.Chosen(); set => m_ElementFilterToggles.Choose(value); }

    public HERO_WEAPON_TYPE_12 WeaponFilter { get => m_WeaponFilterToggles.Chosen(); set => m_WeaponFilterToggles.Choose(value); }

    public SOUL_DIVE_TYPE SoulDiveFilter { get => m_SoulDiveFilterToggles.Chosen(); set => m_SoulDiveFilterToggles.Choose(value); }

    public SortBar SortBar => trs_ActorSort;

    public CCargoListPresenter CargoUI => m_CargoUI;

    public Observable<LabListType> OnClickMenuAsObservable() => m_MenuButtons.Choices().Merge(m_GearMenuToggles.Choices());

    public Observable<Unit> OnChangeFilterAsObservable() => Observable.Merge(
        m_ElementFilterToggles.Choices().AsUnitObservable(),
        m_WeaponFilterToggles.Choices().AsUnitObservable(),
        m_SoulDiveFilterToggles.Choices().AsUnitObservable());

    public SceneObject? CellTemplate(LabListType type) => m_ListCellPrefabs.GetValueOrDefault(type);

    protected override void OnCreated()
    {
        base.OnCreated();
        m_FilterButton.ConnectWithPanel(m_FilterWindow);
        m_FilterButton.ConnectWithPanel(m_BgButton.Object);
        m_BgButton.Action = () => OpenedFilterWindow = false;
    }
}
