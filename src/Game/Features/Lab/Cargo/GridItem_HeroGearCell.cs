using Kav.Features.Lab.Rules;
using Kav.Sound;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Lab.Cargo;

/// <summary>Which owned gear a gear cell shows, and with which marks.</summary>
public sealed class GridModel_HeroGearCell : IGridCellModel, IGridListModel
{
    public int hGear_id;
    public long hGear_idx;
    public bool isSelected;

    /// <summary>Veiled, as it cannot be broken down.</summary>
    public bool isDisabled;

    /// <summary>Marked to be broken down.</summary>
    public bool isCargoSelected;

    public CargoMenuType cargo_menu = CargoMenuType.GEARS;
}

/// <summary>One owned gear with its grade, level and wearer's mark, and a lock that the player can switch.</summary>
public sealed class GridItem_HeroGearCell : GradedCell, IModelCell<GridModel_HeroGearCell>
{
    private readonly Subject<GridItem_HeroGearCell> m_OnClickCell = new();
    private readonly Subject<bool> _lockSwitched = new();
    private CargoMenuType m_CargoMenu;

    private Label txt_Level = null!;
    private SceneObject sp_Equip = null!;
    private SceneObject sp_OnlySelect = null!;
    private SceneObject sp_Lock_Cover = null!;
    private SceneObject trs_CargoSelect = null!;
    private Button btn_Remove = null!;
    private Button btn_Lcok = null!;
    private Button btn_Unlcok = null!;

    public CUserHeroGearVO? HeroGearVO { get; private set; }

    public bool IsOnlySelected { get => sp_OnlySelect.ActiveSelf; set => sp_OnlySelect.SetActive(value); }

    public bool IsCargoSelected { get => trs_CargoSelect.ActiveSelf; set => trs_CargoSelect.SetActive(value); }

    public bool DisabledSelect { get => sp_Lock_Cover.ActiveSelf; set => sp_Lock_Cover.SetActive(value); }

    public bool VisibleLock
    {
        set
        {
            btn_Lcok.SetActive(value);
            btn_Unlcok.SetActive(!value);
        }
    }

    /// <summary>While gear is being chosen for breaking down, a tap on a protected one is refused and not reported.</summary>
    public Observable<GridItem_HeroGearCell> ObserveClickCell()
    {
        Object.Get<Button>()!.Waken();
        return m_OnClickCell;
    }

    public Observable<Unit> ObserveClickRemove() => btn_Remove.Clicked;

    /// <summary>Whether the gear is locked, each time that the server has agreed to a tap on this cell's lock.</summary>
    public Observable<bool> ObserveLockSwitched() => _lockSwitched;

    public void OnCellActive(GridModel_HeroGearCell model) => SetData(model);

    public void SetData(GridModel_HeroGearCell model)
    {
        if (ItemLook.RowOf(model.hGear_id) is null || CUserInfo.Instance.GetUserHeroGear(model.hGear_idx) is not { } gear)
            return;

        m_CargoMenu = model.cargo_menu;
        UpdateData(gear, model.isSelected, model.isCargoSelected, model.isDisabled);
    }

    public void UpdateData(CUserHeroGearVO gear, bool isSelected, bool isCargoSelected, bool isDisabled)
    {
        HeroGearVO = gear;
        ShowItem(gear.HeroItemData);
        txt_Level.SetAmount(gear.Level);
        sp_Equip.SetActive(gear.HeroIdx != CUserInfo.NoHero);
        (IsOnlySelected, IsCargoSelected, DisabledSelect, VisibleLock) = (isSelected, isCargoSelected, isDisabled, gear.Locked);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.Get<Button>()!.Action = OnClick;
        btn_Lcok.Action = () => SendLock(false).Forget();
        btn_Unlcok.Action = () => SendLock(true).Forget();
    }

    private void OnClick()
    {
        if (HeroGearVO is not { } gear)
            return;

        var obstacle = m_CargoMenu == CargoMenuType.DECOMPOSITION ? BreakdownHeap.ObstacleOf(gear) : DISABLED_TYPE.None;

        if (obstacle == DISABLED_TYPE.None)
        {
            m_OnClickCell.OnNext(this);
            return;
        }

        Refusal.Toast(obstacle switch
        {
            DISABLED_TYPE.Equipped => Words.Of("DECOMPOSITION_SYSMSG_CANNOTSELECT_EQUIPED"),
            DISABLED_TYPE.Locked => Words.Of("DECOMPOSITION_SYSMSG_CANNOTSELECT_LOCKED"),
            _ => Words.Of("SERVER_GEAR_UNBREAKABLE"),
        });
    }

    // The lock switches at once, and goes back if the server does not agree.
    private async Task SendLock(bool isLock)
    {
        if (HeroGearVO is not { } gear)
            return;

        using var busy = EventSystemScope.Lock();
        ShowLock(gear, isLock);

        if (await this.Send(new CApplyLockHeroGearProtocolParameter { hgear_idx = gear.HgearIdx, is_lock = isLock }) is null)
        {
            ShowLock(HeroGearVO, HeroGearVO.Locked);
            return;
        }

        Sounds.Play(isLock ? "grow.equip" : "grow.unequip");
        _lockSwitched.OnNext(isLock);
    }

    private void ShowLock(CUserHeroGearVO gear, bool isLocked)
    {
        VisibleLock = isLocked;

        if (m_CargoMenu == CargoMenuType.DECOMPOSITION)
            DisabledSelect = isLocked || BreakdownHeap.ObstacleOf(gear) is DISABLED_TYPE.Equipped or DISABLED_TYPE.Unbreakable;
    }
}
