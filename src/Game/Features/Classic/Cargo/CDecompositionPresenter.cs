using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Cargo;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Cargo;

/// <summary>The page on which gear is chosen to be broken down. Worn gear can be chosen here, but only by hand.</summary>
public sealed class CDecompositionPresenter : CBelowHudPanelPresenter<IDecompositionView>
{
    private BreakdownHeap _heap = null!;

    private static CUserInfo User => CUserInfo.Instance;

    public static CDecompositionPresenter Open()
    {
        var page = LabScreens.Instantiate<CDecompositionPresenter>("UI_Decomposition");

        page.Setup(ITEM_MOUNT_CATEGORY_TYPE.NONE);
        return page;
    }

    public void Setup(ITEM_MOUNT_CATEGORY_TYPE type)
    {
        LabScreens.Stack(BelowHudPanelTag.Decomposition, Object, "Decomposition");
        ClearDisposable();
        View.Grid.GearTabMenu = type;

        View.Grid.Changed.Subscribe(_ => OnLoadDecompositionList()).AddTo(this);
        View.OnClickAutoSelectAsObservable().Subscribe(_ => ChooseSpares()).AddTo(this);
        View.OnClickDecompositionAsObservable().Subscribe(_ => Confirm()).AddTo(this);
        View.OnClickDisabledDecompositionAsObservable()
            .Subscribe(_ => CSystemMessagePopupPresenter.Open("DECOMPOSITION_DESC_TEXT")).AddTo(this);
        View.OnClickTargetAsObservable()
            .Subscribe(idx => UpdateTargetList(User.GetUserHeroGear(idx)!, DECOMPOSITION_TYPE.REMOVE)).AddTo(this);
        User.ObserveUpdateUserHeroGearAll.Subscribe(_ => InitTargetUI()).AddTo(this);
        InitTargetUI();
    }

    public void OnLoadDecompositionList()
    {
        var gears = View.Grid.Order.Breakable(View.Grid.GearTabMenu);

        View.TotalItemCount = gears.Count;

        View.Grid.Show(gears, (cell, gear) =>
        {
            cell.Setup(gear, labMenu: LabListType.DECOMPOSITION);
            (cell.IsUseLock, cell.IsSelected) = (false, _heap.Contains(gear));
            cell.ObserveClickCell().Subscribe(_ => UpdateTargetList(gear, DECOMPOSITION_TYPE.ADD)).AddTo(cell);
            cell.ObserveClickRemove().Subscribe(_ => UpdateTargetList(gear, DECOMPOSITION_TYPE.REMOVE)).AddTo(cell);
        });
    }

    /// <summary>Locked gear is passed over in silence.</summary>
    public void UpdateTargetList(CUserHeroGearVO hgearVO, DECOMPOSITION_TYPE type)
    {
        var isChanged = type == DECOMPOSITION_TYPE.REMOVE ? _heap.Remove(hgearVO) : _heap.Add(hgearVO);

        if (!isChanged && _heap.IsFull)
            Refusal.Toast(_heap.NoSparesText);

        ShowTargets();
    }

    /// <summary>Begins anew with nothing chosen.</summary>
    public void InitTargetUI()
    {
        _heap = new(Tables.ConfigTable12.Data.decomposition_max_capacity, takesWorn: true);
        OnLoadDecompositionList();
        ShowTargets();
    }

    public bool GetIsSelectedItem(long hgearIdx) => _heap.Gears.Any(gear => gear.HgearIdx == hgearIdx);

    protected override void OnDestroyed()
    {
        if (SceneManager.Current.FindFirst<CCargoListPresenter>() != null)
            LabScreens.SetTitle("Cargo");
    }

    private void ChooseSpares()
    {
        if (_heap.AddSpares(View.Grid.Gears) > 0)
            Sounds.Play("grow.unequip");
        else
            Refusal.Toast(_heap.NoSparesText);

        ShowTargets();
    }

    private void ShowTargets()
    {
        View.Grid.Cells.ForEach(cell => cell.IsSelected = GetIsSelectedItem(cell.Idx));
        View.ShowTargets(_heap);
    }

    private void Confirm() =>
        CCargoConfirmPopupPresenter.Open(new() { hgears_idx = [.. _heap.Gears.Select(gear => gear.HgearIdx)], rewards = _heap.Yield() });
}
