using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public sealed class CLabHeroDetailPanelConfig : CBelowHudPanelConfig
{
    public long heroIdx;

    /// <summary>The heroes that the arrows step through, in that order.</summary>
    public IEnumerable<CUserHeroVO> heroes = [];
}

/// <summary>The page of one hero: skills, the next level, and four gear slots with the list that fills them.</summary>
public sealed class CLabHeroDetailPanelPresenter : LabDetailPanelPresenter<ILabHeroDetailPanelView, LabDetailMenuType>
{
    /// <inheritdoc cref="ILabHeroDetailPanelView.SwitchRightInfoUI"/>
    public bool SwitchRightInfoUI { set => View.SwitchRightInfoUI = value; }

    protected override LabDetailMenuType InfoMenu => LabDetailMenuType.INFO;

    protected override string LevelupRefusal => "SYSMSG_HERO_DONT_LEVELUP";

    private CUserHeroVO m_CurrentVO => User.GetUserHero(Actor.Idx)!;

    public static CLabHeroDetailPanelPresenter Open(CLabHeroDetailPanelConfig config)
    {
        var page = LabScreens.Instantiate<CLabHeroDetailPanelPresenter>("UI_LabHeroDetail");

        page.Setup(config);
        return page;
    }

    public void Setup(CLabHeroDetailPanelConfig config)
    {
        LabScreens.Stack(BelowHudPanelTag.LabHeroDetail, Object, CSceneBase.UseNewUiSystem ? "Heroes" : "HEROES");
        Browse(ACTOR_TYPE.HERO, config.heroIdx, config.heroes.Indexes());

        User.ObserveUpdateUserHero.Where(hero => hero.HeroIdx == Actor.Idx).Subscribe(_ => UpdateData()).AddTo(this);
        View.OnClickRenameAsObservable().Subscribe(_ => CChangeHeroNamePopupPresenter.Open(Actor.Idx)).AddTo(this);
        View.OnClickRankupAsObservable().Subscribe(_ => UpdateRankup().Forget()).AddTo(this);
        View.OnClickDisabledRankupAsObservable().Subscribe(_ => CSystemMessagePopupPresenter.Open("SYSMSG_HERO_DONT_RANKUP")).AddTo(this);
        InitGear();
    }

    public CHeroGearInfoPanelPresenter ObserveGetGeatDetailUI() => View.GetGeatDetail;

    public override void UpdateDataGear()
    {
        View.ResetHeroGears();

        foreach (var gear in User.GetUserHeroGearsByHeroIdx(Actor.Idx))
        {
            if (View.GetHeroGearEquippedCellView(gear.Category) is not { } cell)
                continue;

            cell.SetActive(true);
            cell.Show(gear);
            cell.ShowIds($"[{gear.HgearIdx}] {gear.HgearId}");
        }
    }

    protected override async Task<LevelUpResponse?> SendLevelup() =>
        await this.Spend(new CApplyLevelupHeroProtocolParameter { hero_idx = Actor.Idx, amount = 1 });

    // The command for a level serves for a rank too. No level of a hero waits for one so far, so the page itself never offers it.
    private async Task UpdateRankup()
    {
        if (await SendLevelup() is not null)
            View.RankUp = false;
    }

    private void InitGear()
    {
        View.OnSelectGearSlotAsObservable().Subscribe(OpenGearList).AddTo(this);
        View.OnClickAutoEquipGearAsObservable().Subscribe(_ => PutOnBest().Forget()).AddTo(this);
        User.ObserveUpdateUserHeroGearAll.Subscribe(_ => UpdateData()).AddTo(this);

        // A level of worn gear changes the hero's stats without an update of the hero.
        User.ObserveUpdateUserHeroGear.Where(gear => gear.HeroIdx == Actor.Idx).Subscribe(_ => UpdateData()).AddTo(this);
    }

    private void OpenGearList(ITEM_MOUNT_CATEGORY_TYPE category)
    {
        View.OpenedGearListWindow = true;
        View.HeroGearListWindowlView.Setup(this, m_CurrentVO, category);
    }

    private async Task PutOnBest()
    {
        if (await this.EquipBest(Actor.Idx) is not [])
            View.Cheer();
    }
}
