using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Features.Lab.Wizard;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

public sealed class Data_PanelLabHero : ISetData
{
    /// <summary>The heroes that the arrows step through, in that order.</summary>
    public IEnumerable<CUserHeroVO> heroes = [];

    /// <summary>The hero that is shown first; 0 for the first of them.</summary>
    public long hero_idx;
}

/// <summary>The lab's page of one hero: levels on one tab, worn gear on the other.</summary>
public sealed partial class Panel_Lab_Hero : LabPage
{
    private const int DebugFontSize = 30;

    private readonly Subject<ITEM_MOUNT_CATEGORY_TYPE> m_OnClickEquippedGear = new();
    private List<SceneObject> m_LabCargoHideUI = [];

    [Child("grp_Slot")]
    private Dictionary<ITEM_MOUNT_CATEGORY_TYPE, GearSlot> _slots = null!;

    private Button btn_AutoEquipGear = null!;

    public LAB_CATEGORY ChangeHeroInfo
    {
        set => ChangeTab(value);
    }

    public LAB_CATEGORY LabHeroMenu { get => TabMenu; set => TabMenu = value; }

    /// <summary>Whether the page is to be seen, which it is not while the gear panel covers it.</summary>
    public bool ActiveHideUIForLabCargo
    {
        set
        {
            CLabUtils.InitAnimation().Forget();
            m_LabCargoHideUI.ForEach(part => part.SetActive(value));
        }
    }

    public Observable<LAB_CATEGORY> OnClickHeroMenuAsObservable => TabClicked;

    public Observable<ITEM_MOUNT_CATEGORY_TYPE> OnClickGearSlotAsObservable => m_OnClickEquippedGear;

    protected override ACTOR_TYPE Kind => ACTOR_TYPE.HERO;

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelLabHero)data;
        Browse(wish.heroes.Indexes(), wish.hero_idx);
    }

    /// <summary>Puts gear on or takes it off, and greets each piece in its slot.</summary>
    public async Task Mount(CApplyMountHeroGearProtocolParameter request)
    {
        if (await this.ChangeGear(request) && request.is_mount)
            Greet(request.hgears_idx);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_AutoEquipGear.Action = () => PutOnBest().Forget();

        foreach (var (category, slot) in _slots)
            slot.btn_Gear.Action = () => m_OnClickEquippedGear.OnNext(category);

        m_OnClickEquippedGear.Subscribe(OpenGearPanel).AddTo(this);
        User.ObserveUpdateUserHero.Where(hero => hero.HeroIdx == CurrentActorIdx).Subscribe(_ => UpdateData(isUpdate: true)).AddTo(this);

        // Putting gear on is followed by an update of the hero, which shows the difference.
        User.ObserveUpdateUserHeroGear.Subscribe(gear => UpdateData(gear.HeroIdx == CurrentActorIdx && !gear.IsMount)).AddTo(this);
        User.ObserveUpdateUserHeroGearAll.Subscribe(_ => UpdateData(isUpdate: false)).AddTo(this);
    }

    protected override IReadOnlyList<HUD_RESOURCE_TYPE> CountersOf(LAB_CATEGORY tab) =>
        tab == LAB_CATEGORY.GEARS ? LabCounters.HeroGear : LabCounters.Heroes;

    protected override void UpdateOwnTabs(bool isUpdate)
    {
        foreach (var (category, slot) in _slots)
            slot.Show(User.GetUserHeroGearByHeroIdxAndCategory(CurrentActorIdx, category));
    }

    protected override void UpdatePrices()
    {
        base.UpdatePrices();
        CLabUtils.CheckBattlePlayData(btn_AutoEquipGear);
    }

    protected override async Task<LevelUpResponse?> SendLevelUp() =>
        await this.Buy(new CApplyLevelupHeroProtocolParameter { hero_idx = CurrentActorIdx, amount = 1 });

    protected override void RefuseLevelUp() => Refusal.Toast(Words.Of("SYSMSG_HERO_DONT_LEVELUP"));

    protected override void OpenWizard() => Piece_EasyUp_Hero.Open().Forget();

    protected override void ClearSubPanel()
    {
        ActiveHideUIForLabCargo = true;
        base.ClearSubPanel();
    }

    private void OpenGearPanel(ITEM_MOUNT_CATEGORY_TYPE category)
    {
        if (LabCommands.StopsForAdventure())
            return;

        ActiveHideUIForLabCargo = false;
        Ui.OpenPanel<Panel_Lab_Cargo>(new Data_PanelLabCargo { category = category, heroVO = User.GetUserHero(CurrentActorIdx)! });
    }

    private async Task PutOnBest()
    {
        if (AutoEquip.Choose(CurrentActorIdx).Count == 0 || !LabCommands.StopsForAdventure())
            Greet(await this.EquipBest(CurrentActorIdx));
    }

    private void Greet(long[] newlyWorn)
    {
        if (newlyWorn.Length > 0)
            trs_Showcase.Cheer();

        foreach (var gear in newlyWorn.Select(idx => User.GetUserHeroGear(idx)).OfType<CUserHeroGearVO>())
            _slots.GetValueOrDefault(gear.Category)?.Greet();
    }

    private sealed class GearSlot
    {
        public Button btn_Gear = null!;
        public Piece_HeroGearCell_Equipped trs_Cell = null!;

        private Label txt_GearName = null!;
        private Label txt_GearStat = null!;

        public void Show(CUserHeroGearVO? gear)
        {
            trs_Cell.SetActive(gear is not null);
            txt_GearName.Text = gear?.HeroItemData?.name ?? Words.Of("LAB_SLOT_EMPTY");
            txt_GearStat.Text = string.Join("   ", gear?.MainOption.Select(Describe) ?? []);

            if (gear is null)
                return;

            trs_Cell.SetData(new Data_PieceHeroGearCellEquipped { heroGearVO = gear });

            if (User.PrefDebugShowCharId)
                CUIFunc.AddDebugText(trs_Cell.Object, $"[{gear.HgearIdx}] {gear.HgearId}", 0, DebugFontSize);
        }

        public void Greet() => CLabUtils.PlayEffect(btn_Gear.Object.Get<Animator>()!, "equip");

        private static string Describe(KeyValuePair<string, float> option) =>
            $"{RewardUtil.GetFunctionFactorNm(option.Key)} +{StatLines.Value(option.Key, (int)option.Value, "N0")}";
    }
}
