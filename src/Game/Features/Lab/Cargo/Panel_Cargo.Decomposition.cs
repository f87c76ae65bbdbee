using Engine.Animation;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab.Cargo;

// The break-down tab: the chosen gear, what it will leave, the question and the command.
public sealed partial class Panel_Cargo
{
    private static readonly Vector2 QuestionSize = new(875, 671);

    private SceneObject trs_Decomposition = null!;
    private SceneObject stm_Target = null!;
    private Label txt_Count_SelectedEquip = null!;
    private Label txt_Count = null!;
    private Label txt_ShardAmount = null!;
    private SceneObject trs_ItemBg_2 = null!;
    private Label txt_MineralAmount = null!;
    private Button btn_AutoSelect = null!;
    private Button btn_Decomposition = null!;
    private Button btn_Decomposition_Off = null!;

    /// <summary>The gear chosen for breaking down.</summary>
    public BreakdownHeap Heap => field ??= new(Tables.ConfigTable12.Data.decomposition_max_capacity);

    public long[] TargetGears => [.. Heap.Gears.Select(gear => gear.HgearIdx)];

    private Animator m_DecompositionAnimator => trs_Decomposition.Get<Animator>()!;

    /// <summary>Puts a gear on the heap, or takes it back.</summary>
    public void UpdateTargetList(CUserHeroGearVO gear, DECOMPOSITION_TYPE type)
    {
        if (type == DECOMPOSITION_TYPE.REMOVE)
            Heap.Remove(gear);
        else if (Heap.IsFull)
            Refusal.Toast(Words.Of("DECOMPOSITION_SYSMSG_CANNOTSELECT_MAX_COUNT", Heap.Capacity));
        else
            Heap.Add(gear);

        ShowHeap();
        m_CargoStorage.Redraw();
    }

    public void ClearTargetList()
    {
        Heap.Clear();
        ShowHeap();
    }

    private void InitDeposition()
    {
        txt_Count.Text = $"/{Heap.Capacity}";
        btn_AutoSelect.Action = ChooseSpares;
        btn_Decomposition.Action = AskToBreakDown;
        btn_Decomposition_Off.Action = () => Refusal.Toast(Words.Of("SYSMSG_DECOMPOSITION_NOITEM"));

        // The yield stays on the screen while it flies to the HUD.
        User.ObserveUpdateUserHeroGearAll.Subscribe(_ =>
        {
            Heap.Clear();
            ShowTargets();
        }).AddTo(this);

        User.ObserveUpdateUserHeroGear.Where(Heap.Contains).Subscribe(_ =>
        {
            Heap.DropProtected();
            ShowHeap();
        }).AddTo(this);
    }

    private void ChooseSpares()
    {
        if (Heap.AddSpares(m_CargoStorage.CurrentModels.Select(entry => entry.hGearVO!)) == 0)
        {
            Refusal.Toast(Heap.NoSparesText);
            return;
        }

        Sounds.Play("grow.unequip");
        ShowHeap();
        m_CargoStorage.Redraw();
    }

    private void ShowHeap()
    {
        var (minerals, items) = Heap.Yield();

        ShowTargets();
        txt_ShardAmount.SetAmount(items.Values.LastOrDefault());
        txt_MineralAmount.SetAmount(minerals);
        trs_ItemBg_2.SetActive(minerals > 0 || Heap.Gears.Count == 0);
    }

    private void ShowTargets()
    {
        txt_Count_SelectedEquip.SetAmount(Heap.Gears.Count);
        btn_Decomposition.SetActive(Heap.Gears.Count > 0);
        btn_Decomposition_Off.SetActive(Heap.Gears.Count == 0);

        Template.Repeat(stm_Target, Enumerable.Range(0, Heap.Capacity).Select(Heap.Gears.ElementAtOrDefault), (slot, gear) =>
        {
            var cell = slot.InChildren<GridItem_DecompMaterial>(includeInactive: true)!;

            cell.SetActive(gear is not null);

            if (gear is not null)
                cell.SetData(new GridModel_DecompMaterial { icon = gear.HeroItemData!.icon, hGear_idx = gear.HgearIdx });
        });
    }

    private void AskToBreakDown()
    {
        var chosen = TargetGears;

        Ui.DisplayDialog(new MessageBoxInfo(
            Words.Of("CARGO_TAB_BREAK"),
            BreakdownHeap.QuestionFor(Heap.Yield()),
            QuestionSize,
            new ButtonInfo(Words.Of("DECOMPOSITION_POPUP_BUTTON_01"), () => BreakDown(chosen).Forget()) { isLoss = true },
            new ButtonInfo(Words.Of("DECOMPOSITION_POPUP_BUTTON_02"))));
    }

    private async Task BreakDown(long[] chosen)
    {
        using var busy = EventSystemScope.Lock();
        var (remains, pieces) = (Heap.Yield(), PiecesOnTheTable());

        // Not tied to this panel: what the server has granted is credited even if the panel goes meanwhile.
        if (await CGameNetwork.Instance.Send(new CApplyDecompositionHeroGearProtocolParameter { hgears_idx = chosen }) is not { } reply)
            return;

        try
        {
            await this.NextFrame();
            await UpdateResourceEffect(pieces, remains);
        }
        finally
        {
            reply.Credit(User);
        }

        ShowHeap();
    }
}
