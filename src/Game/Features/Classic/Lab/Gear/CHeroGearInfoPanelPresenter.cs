using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Classic.Lab;

/// <summary>The card of one gear, on which it is levelled up, put on or taken off: on a hero's page, in the cargo and in a popup.</summary>
public sealed class CHeroGearInfoPanelPresenter : Presenter<IHeroGearInfoPanelView>
{
    private readonly Subject<Unit> _levelled = new();

    private CUserHeroVO? m_CurrentHeroVO;

    /// <summary>The level that the card shows. A lock and a new wearer change the gear too, but are no gain.</summary>
    private int m_Level;

    public CUserHeroGearVO m_CurrentVO { get; private set; } = null!;

    private bool m_IsEquipped => m_CurrentVO.HeroIdx != CUserInfo.NoHero;

    /// <param name="heroVO">Whom the gear would be put on; without one there is no such button.</param>
    /// <param name="close">What the close button does; without it there is none.</param>
    public void Setup(CUserHeroGearVO vo, CUserHeroVO? heroVO = null, Action? close = null)
    {
        ClearDisposable();
        (m_CurrentHeroVO, m_Level, View.VisibleClose) = (heroVO, vo.Level, close is not null);
        View.HeroGearCell.Setup(vo);
        UpdateData(vo);

        View.Price.Buy.Action = () => LevelUp().Forget();
        View.Price.Short.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_EQUIPMENT_DONT_LEVELUP");
        View.Price.Done.Get<Button>()!.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_EQUIPMENT_MAXGRADE");
        View.OnClickCloseAsObservable().Subscribe(_ => close?.Invoke()).AddTo(this);
        View.OnClickEquipAsObservable().Subscribe(_ => Equip().Forget()).AddTo(this);

        CUserInfo.Instance.ObserveUpdateUserHeroGear.Where(gear => gear.HgearIdx == vo.HgearIdx).Subscribe(UpdateData).AddTo(this);
        Price.ObserveStores().Subscribe(_ => ShowPrice()).AddTo(this);
    }

    public Observable<Unit> ObserveLevelUp() => _levelled;

    public void UpdateData(CUserHeroGearVO gear)
    {
        m_CurrentVO = gear;

        if (gear.HeroItemData is not { } item)
            return;

        View.Show(gear, item, isUpdate: gear.Level != m_Level);
        m_Level = gear.Level;
        View.SetEquipBtnState = m_CurrentHeroVO is null ? null : m_IsEquipped;
        ShowPrice();
    }

    private void ShowPrice() => View.Price.Show(GrowthPrices.NextLevel(m_CurrentVO));

    private Task Equip() => this.ChangeGear(new()
    {
        hero_idx = m_IsEquipped ? m_CurrentVO.HeroIdx : m_CurrentHeroVO!.HeroIdx,
        hgear_idx = m_CurrentVO.HgearIdx,
        hgears_idx = [m_CurrentVO.HgearIdx],
        is_mount = !m_IsEquipped,
    });

    private async Task LevelUp()
    {
        CLogger.Log(" [Hero] Click Level up");

        if (await this.Spend(new CApplyLevelupHeroGearProtocolParameter { hgear_idx = m_CurrentVO.HgearIdx }) is null)
            return;

        Sounds.Play("grow.forge");
        View.PlayLevelUp();
        _levelled.OnNext(Unit.Default);
    }
}
