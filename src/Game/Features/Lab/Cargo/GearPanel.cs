using Engine.Animation;
using Kav.Battle.Adventure;
using Kav.Battle.Units;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab.Cargo;

/// <summary>
/// A screen with the storage grid and the card of the gear picked in it, which can be levelled up there: the cargo, and the lab's gear
/// panel. Its template holds a trs_GearStats of the part GearCard inside a trs_ItemInfo.
/// </summary>
public abstract class GearPanel : UiBase
{
    protected SceneObject trs_GearStats = null!;

    private readonly Subject<long> m_UpdateTargetGear = new();
    private int m_BeforePower;
    private int m_Level;
    private bool _isLevelling;

    private SceneObject trs_ItemInfo = null!;
    private SceneObject trs_Basic = null!;
    private Porthole? trs_Porthole = null!;
    private Label txt_GearName = null!;
    private Label txt_Grade = null!;
    private Label txt_Type_Gear = null!;
    private Label txt_LvNumber_Gear = null!;
    private Label txt_LvMax_Gear = null!;
    private Label txt_Desc = null!;
    private Label txt_Cp = null!;
    private Label txt_Base_Cp = null!;
    private Piece_Stat_Info trs_Stat_01 = null!;
    private Piece_Stat_Info trs_Stat_02 = null!;
    private Button btn_EquipMark = null!;
    private Image tex_Thumb = null!;
    private Label txt_Wearer = null!;
    private SceneObject trs_Resources = null!;
    private Label txt_MaterialCnt_Gear = null!;
    private Image tex_ChargeItem = null!;
    private Label txt_ChargeItemCnt = null!;
    private Button btn_LevelUp_Gear = null!;
    private Button btn_LevelUp_Off_Gear = null!;
    private Label txt_LvUP_Off_Gear = null!;
    private Label txt_LvMax_Off_Gear = null!;

    [Child("GridItem_HeroGearCell")]
    private GridItem_HeroGearCell m_GearCell = null!;

    /// <summary>The gear on the card.</summary>
    public CUserHeroGearVO? m_CurrentVO { get; private set; }

    /// <summary>The storage hides the card while its list is empty.</summary>
    public bool VisibleInfoPanelUI
    {
        set => trs_ItemInfo.SetActive(value);
    }

    public bool VisibleMaxLevel => txt_LvMax_Off_Gear.Object.ActiveSelf;

    /// <summary>Has the storage list the gear anew with this one selected.</summary>
    public long UpdateTargetGear
    {
        set => m_UpdateTargetGear.OnNext(value);
    }

    protected static CUserInfo User => CUserInfo.Instance;

    /// <summary>The index of each gear that was levelled up here.</summary>
    public Observable<long> ObserveUpdateTargetGear() => m_UpdateTargetGear;

    /// <param name="isUpdate">The gear on the card has grown, and the card shows by how much.</param>
    /// <param name="isChange">The player has picked it.</param>
    public void UpdateGearInfo(CUserHeroGearVO gear, bool isUpdate, bool isChange)
    {
        // The list is built anew twice during a level-up, which must not wipe the gains off the card.
        if ((_isLevelling && !isUpdate) || ItemLook.RowOf(gear.HgearId) is not { } item)
            return;

        if (isChange || gear != m_CurrentVO)
            InitAnimation();

        var power = gear.GetPower();

        m_CurrentVO = gear;
        m_GearCell.SetData(new GridModel_HeroGearCell { hGear_id = gear.HgearId, hGear_idx = gear.HgearIdx });
        ShowTexts(gear, item);
        ShowWearer(User.GetUserHero(gear.HeroIdx));
        ShowStats(gear, isUpdate);
        txt_Cp.SetAmount(power);

        if (isUpdate)
            PlayStatAnimation(m_BeforePower, power);

        (m_BeforePower, m_Level) = (power, gear.Level);
        UpdateResourceStatus();
        ShowGear(gear);
    }

    /// <summary>Shows the price of the next level, and the button that fits it.</summary>
    public void UpdateResourceStatus()
    {
        if (m_CurrentVO is null)
            return;

        var price = GrowthPrices.NextLevel(m_CurrentVO);

        trs_Resources.SetActive(price is not null);
        btn_LevelUp_Gear.SetActive(price is { IsAffordable: true });
        btn_LevelUp_Off_Gear.SetActive(price is not { IsAffordable: true });
        txt_LvUP_Off_Gear.SetActive(price is not null);
        txt_LvMax_Off_Gear.SetActive(price is null);

        if (price is null)
            return;

        (txt_MaterialCnt_Gear.Text, txt_ChargeItemCnt.Text) = (price[0].Text, price[1].Text);
        txt_LvUP_Off_Gear.Text = price.IsAffordable ? "" : price.Shortfall;
        tex_ChargeItem.Picture = UiUtil.LoadItemThumbnail(MaterialRow(price[1].ItemId)?.icon);
    }

    /// <summary>Takes the signs of the last level-up off the card.</summary>
    public void InitAnimation()
    {
        trs_GearStats.Get<Animator>()!.Play("idle", 0);
        trs_Basic.Get<Animator>()!.Play("idle", 0);
    }

    protected static ItemData2TableData? MaterialRow(int itemId)
    {
        var item = Tables.ItemData2Table[itemId];

        if (item is null)
            CLogger.LogError($"ItemDataTable 에 아이템 id {itemId} 의 데이터가 없습니다.");

        return item;
    }

    /// <summary>Drops the panel's subscriptions, and has the card follow the player's data anew. Call it first in SetData.</summary>
    protected void InitPanelUI()
    {
        ClearDisposable();
        m_CurrentVO = null;
        btn_EquipMark.Action = () => OpenWearer(m_CurrentVO!);
        btn_LevelUp_Gear.Action = () => LevelUp().Forget();
        btn_LevelUp_Off_Gear.Action = ExplainLevelUp;
        CLabUtils.CheckBattlePlayData(btn_LevelUp_Gear);

        // A lock and a new wearer are changes too, but no growth.
        User.ObserveUpdateUserHeroGear.Where(gear => gear == m_CurrentVO)
            .Subscribe(gear => UpdateGearInfo(gear, gear.Level != m_Level, false)).AddTo(this);
        Price.ObserveStores().Subscribe(_ => UpdateResourceStatus()).AddTo(this);
        CAdventureSaveManager.Instance.NotifyLoadedStatus.Subscribe(_ => CLabUtils.CheckBattlePlayData(btn_LevelUp_Gear)).AddTo(this);
    }

    /// <summary>Leads to the hero who wears a gear.</summary>
    protected abstract void OpenWearer(CUserHeroGearVO gear);

    /// <summary>Draws what a screen adds to the card.</summary>
    protected virtual void ShowGear(CUserHeroGearVO gear)
    {
    }

    private void ShowTexts(CUserHeroGearVO gear, ItemData2TableData item)
    {
        var look = ItemLook.Of(item);

        txt_GearName.Text = $"<color={CLabUtils.GetGradeColor(item.grade)}>{item.name}</color>";
        (txt_Grade.Text, txt_Type_Gear.Text) = (CLabUtils.GetGradeColorText(item.grade), CLabUtils.GetItemKindString(gear.Category));
        (txt_LvMax_Gear.Text, txt_Desc.Text) = ($"/{gear.MaxLevel}", item.description);
        txt_LvNumber_Gear.SetAmount(gear.Level);

        if (trs_Porthole != null)
            trs_Porthole.Show(look.Icon, look.Color);
    }

    private void ShowWearer(CUserHeroVO? hero)
    {
        btn_EquipMark.SetActive(hero is not null);

        if (hero is null)
            return;

        tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, hero.ActorData?.icon);
        txt_Wearer.Text = Words.Of("CARGO_WORN_BY", hero.ShownName);
    }

    private void ShowStats(CUserHeroGearVO gear, bool isUpdate)
    {
        foreach (var (index, row) in new[] { trs_Stat_01, trs_Stat_02 }.Index())
        {
            row.SetActive(index < gear.MainOption.Count);

            if (index >= gear.MainOption.Count)
                continue;

            var option = gear.MainOption.ElementAt(index);
            row.SetData(new Data_PieceStatInfo { type = GearStatType.MAIN, stat = option, hgearVO = gear, isUpdate = isUpdate });
        }
    }

    private void PlayStatAnimation(int before, int after)
    {
        txt_Base_Cp.Text = StatChange.Text(before, after);
        trs_GearStats.Get<Animator>()!.Play("LevelUp", 0);
        trs_Basic.Get<Animator>()!.Play("Pow_LevelUp", 0);
    }

    private async Task LevelUp()
    {
        _isLevelling = true;

        try
        {
            if (await this.Buy(new CApplyLevelupHeroGearProtocolParameter { hgear_idx = m_CurrentVO!.HgearIdx }) is not { } reply)
                return;

            UpdateTargetGear = reply.hgear_idx;
            Sounds.Play("grow.forge");

            if (trs_Porthole != null)
                trs_Porthole.Celebrate();
        }
        finally
        {
            _isLevelling = false;
        }
    }

    private void ExplainLevelUp() =>
        Refusal.Toast(Words.Of(VisibleMaxLevel ? "SYSMSG_EQUIPMENT_MAXGRADE" : "SYSMSG_EQUIPMENT_DONT_LEVELUP"));
}
