using Kav.Features.Classic.Cargo;

namespace Kav.Features.Classic.Lab;

/// <summary>One owned gear in a list or on a card. It follows its gear's record, and tells the player when its lock was switched.</summary>
public sealed partial class CHeroGearCellPresenter : Presenter<IHeroGearCellView>, ILabListCell, ICargoGear
{
    private const int LockNoticeMilliseconds = 1000;

    private LabListType m_CurrentLabMenu;

    public CUserHeroGearVO HeroGearVO { get; private set; } = null!;

    public ELEMENT_TYPE_12 ElementType => ELEMENT_TYPE_12.ALL;

    public SceneObject CellObject => Object;

    public int NewWeight { get; set; }

    public long Idx => HeroGearVO.HgearIdx;

    public bool ShowMenu { set => View.ShowMenu = value; }

    public bool IsUseLock { set => View.IsUseLockUI = value; }

    /// <summary>Marked as one of several; a tap then reports a removal.</summary>
    public bool IsSelected { get => View.Face.IsCargoSelected; set => View.Face.IsCargoSelected = value; }

    public bool IsOnlySelected { get => View.Face.IsOnlySelected; set => View.Face.IsOnlySelected = value; }

    /// <summary>Veiled, and deaf to taps.</summary>
    public bool IsDisabledSelected
    {
        get => View.Face.DisabledSelect;
        private set => (View.Face.DisabledSelect, View.Face.Object.Get<Button>()!.TakesTouches) = (value, !value);
    }

    /// <summary>Takes off all marks, and ends what was subscribed on the cell's behalf.</summary>
    public void Setup(CUserHeroGearVO vo, HeroGearCellMenuMask menuMask = HeroGearCellMenuMask.Info, LabListType labMenu = LabListType.NONE)
    {
        ClearDisposable();
        (HeroGearVO, m_CurrentLabMenu, View.MenuMask, ShowMenu) = (vo, labMenu, menuMask, false);

        if (ItemLook.RowOf(vo.HgearId) is null)
            return;

        (IsSelected, IsOnlySelected, IsDisabledSelected) = (false, false, false);
        UpdateData(vo);
        View.Face.ObserveLockSwitched().Subscribe(isLocked => Announce(isLocked).Forget()).AddTo(this);
        CUserInfo.Instance.ObserveUpdateUserHeroGear.Where(gear => gear.HgearIdx == Idx).Subscribe(UpdateData).AddTo(this);
        this.ShowIds($"[{Idx}] {vo.HgearId}");
    }

    public void UpdateData(CUserHeroGearVO gear)
    {
        IsDisabledSelected = m_CurrentLabMenu == LabListType.DECOMPOSITION ? gear.Locked : IsDisabledSelected;
        View.Face.UpdateData(HeroGearVO = gear, IsOnlySelected, IsSelected, IsDisabledSelected);
    }

    /// <summary>Veils the cell of a gear that is locked or worn.</summary>
    public void UpdateDisabledItem() => IsDisabledSelected |= HeroGearVO.Locked || HeroGearVO.HeroIdx != CUserInfo.NoHero;

    public Observable<CHeroGearCellPresenter> ObserveClickCell() => View.Face.ObserveClickCell().Select(_ => this);

    public Observable<Unit> ObserveClickRemove() => View.Face.ObserveClickRemove();

    public Observable<long> ObserveClickInfo() => ObserveMenu(HeroGearCellMenuMask.Info);

    private Observable<long> ObserveMenu(HeroGearCellMenuMask entry) => View.OnClickMenuAsObservable(entry).Select(_ => Idx);

    private async Task Announce(bool isLocked)
    {
        using var busy = EventSystemScope.Lock();

        CSystemMessagePopupPresenter.Open(isLocked ? "SYSMSG_ITEM_LOCK" : "SYSMSG_ITEM_UNLOCK");

        if (isLocked)
            await this.Delay(LockNoticeMilliseconds, Clock.Scaled);
    }
}
