using Kav.Features.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>A grid of gear cells below the tabs of the categories and a sort bar, as the hero's page and the cargo have it.</summary>
public sealed class GearGrid : Component
{
    [Child("tgl_Category")]
    private Dictionary<ITEM_MOUNT_CATEGORY_TYPE, Toggle> m_GearListTabToggle = null!;

    [Child("stm_Gear")]
    private SceneObject m_GearCellPrefab = null!;

    [Child("trs_NoItem")]
    private SceneObject m_NoItemUI = null!;

    private SortBar trs_Sort = null!;
    private long? _framedIdx;

    /// <summary>NONE is every category. Setting it is not announced.</summary>
    public ITEM_MOUNT_CATEGORY_TYPE GearTabMenu
    {
        get => m_GearListTabToggle.Chosen();
        set
        {
            m_GearListTabToggle.Choose(value);
            m_GearCellPrefab.Rewind();
        }
    }

    public ListOrder Order { get => trs_Sort.Value; set => trs_Sort.Value = value; }

    /// <summary>The last list, whole.</summary>
    public List<CUserHeroGearVO> Gears { get; private set; } = [];

    /// <inheritdoc cref="GearCells.Shown"/>
    public List<CHeroGearCellPresenter> Cells => Feed.Shown;

    /// <summary>Fires when the player has chosen another category, sort or direction.</summary>
    public Observable<Unit> Changed => m_GearListTabToggle.Choices().AsUnitObservable().Merge(trs_Sort.Changed);

    private GearCells Feed => field ??= new(m_GearCellPrefab);

    /// <summary>Lists gear, and stays scrolled to where it was.</summary>
    public void Show(List<CUserHeroGearVO> gears, Action<CHeroGearCellPresenter, CUserHeroGearVO> setUp)
    {
        m_NoItemUI.SetActive(gears.Count == 0);
        (Gears, _framedIdx) = (gears, null);

        Feed.Show(gears, (cell, gear) =>
        {
            setUp(cell, gear);
            cell.IsOnlySelected = gear.HgearIdx == _framedIdx;
        });
    }

    /// <summary>Frames the cell of one gear, and no other.</summary>
    public void Frame(long gearIdx)
    {
        _framedIdx = gearIdx;
        Cells.ForEach(cell => cell.IsOnlySelected = cell.Idx == gearIdx);
    }

    public void ClearMenuOfListCells() => Cells.ForEach(cell => cell.ShowMenu = false);

    protected override void OnCreated() => Changed.Subscribe(_ => m_GearCellPrefab.Rewind()).AddTo(this);
}
