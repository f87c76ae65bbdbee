using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Cargo;

public interface IDecompositionView
{
    GearGrid Grid { get; }

    int TotalItemCount { set; }

    Observable<Unit> OnClickAutoSelectAsObservable();

    Observable<Unit> OnClickDecompositionAsObservable();

    Observable<Unit> OnClickDisabledDecompositionAsObservable();

    /// <summary>The index of each chosen gear whose cell on the right is tapped.</summary>
    Observable<long> OnClickTargetAsObservable();

    /// <summary>The chosen gear, what it will leave, and the button that fits.</summary>
    void ShowTargets(BreakdownHeap heap);
}

public sealed class CDecompositionView : CBelowHudPanelView, IDecompositionView
{
    private const string PlainReward = "ETC_SliceFileDisk.png";

    private readonly Subject<long> _targetClicked = new();

    [Child("txt_TotalCount")]
    private Label m_ItemCountText = null!;

    [Child("stm_Target")]
    private SceneObject m_GearEquipCellPrefab = null!;

    [Child("txt_TargetCount")]
    private Label m_TargetCountText = null!;

    [Child("tex_Reward")]
    private Image m_RewardItem = null!;

    [Child("txt_RewardCount")]
    private Label m_RewardCount = null!;

    [Child("txt_RewardMinerals")]
    private Label m_RewardMineralCount = null!;

    [Child("btn_AutoSelect")]
    private Button m_AutoSelectButton = null!;

    [Child("btn_Decomposition")]
    private Button m_DecompositionButton = null!;

    [Child("btn_Decomposition_Off")]
    private Button m_DisabledDecompositionButton = null!;

    private GearGrid trs_Gears = null!;
    private Label txt_Capacity = null!;

    public GearGrid Grid => trs_Gears;

    public int TotalItemCount { set => m_ItemCountText.Text = CCargoListView.CountText(value); }

    public Observable<Unit> OnClickAutoSelectAsObservable() => m_AutoSelectButton.Clicked;

    public Observable<Unit> OnClickDecompositionAsObservable() => m_DecompositionButton.Clicked;

    public Observable<Unit> OnClickDisabledDecompositionAsObservable() => m_DisabledDecompositionButton.Clicked;

    public Observable<long> OnClickTargetAsObservable() => _targetClicked;

    public void ShowTargets(BreakdownHeap heap)
    {
        var (minerals, items) = heap.Yield();
        var (itemId, count) = items.LastOrDefault();

        m_RewardItem.Picture = UiUtil.LoadItemThumbnail(Tables.ItemData2Table[itemId]?.icon ?? PlainReward);
        m_RewardCount.SetAmount(count);
        m_RewardMineralCount.SetAmount(minerals);
        m_TargetCountText.SetAmount(heap.Gears.Count);
        txt_Capacity.Text = $"/{heap.Capacity}";
        m_DecompositionButton.SetActive(heap.Gears.Count > 0);
        m_DisabledDecompositionButton.SetActive(heap.Gears.Count == 0);

        Template.Repeat(m_GearEquipCellPrefab, Enumerable.Range(0, heap.Capacity).Select(heap.Gears.ElementAtOrDefault), (slot, gear) =>
        {
            var cell = slot.InChildren<CHeroGearEquippedCellView>(includeInactive: true)!;

            cell.ClearDisposable();
            cell.SetActive(gear is not null);

            if (gear is null)
                return;

            cell.Show(gear);
            cell.RemoveIcon = true;
            cell.OnClickRemoveAsObservable().Subscribe(_ => _targetClicked.OnNext(cell.GearIdx)).AddTo(cell);
        });
    }
}
