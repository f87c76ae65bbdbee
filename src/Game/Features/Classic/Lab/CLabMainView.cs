using Kav.Features.Classic.Cargo;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;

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
    private ActorFilter m_FilterMainUI = null!;

    [Child("stm_Cell")]
    private Dictionary<LabListType, SceneObject> m_ListCellPrefabs = null!;

    [Child("trs_List")]
    private Dictionary<LabListType, SceneObject> _lists = null!;

    private SceneObject tgg_GearMenu = null!;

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
            m_FilterMainUI.trs_WeaponFilter.SetActive(value != LabListType.SOUL_DIVE);
            m_FilterMainUI.trs_LinkFilter.SetActive(value == LabListType.SOUL_DIVE);
        }
    }

    public bool VisibleNoDataUI { set => m_NoItemUI.SetActive(value); }

    public bool OpenedFilterWindow { set => m_FilterMainUI.IsOpen = value; }

    public ELEMENT_TYPE_12 ElementFilter { get => m_FilterMainUI.Element; set => m_FilterMainUI.Element = value; }

    public HERO_WEAPON_TYPE_12 WeaponFilter { get => m_FilterMainUI.Weapon; set => m_FilterMainUI.Weapon = value; }

    public SOUL_DIVE_TYPE SoulDiveFilter { get => m_FilterMainUI.Link; set => m_FilterMainUI.Link = value; }

    public SortBar SortBar => m_FilterMainUI.trs_ActorSort;

    public CCargoListPresenter CargoUI => m_CargoUI;

    public Observable<LabListType> OnClickMenuAsObservable() => m_MenuButtons.Choices().Merge(m_GearMenuToggles.Choices());

    public Observable<Unit> OnChangeFilterAsObservable() => m_FilterMainUI.Changed;

    public SceneObject? CellTemplate(LabListType type) => m_ListCellPrefabs.GetValueOrDefault(type);
}
