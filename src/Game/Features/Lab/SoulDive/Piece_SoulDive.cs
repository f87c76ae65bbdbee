using Kav.Battle.Rules;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Lab;

/// <summary>The player's heroes with their personas, filtered and sorted by the bar above them. A tap opens the soul dive.</summary>
public sealed class Piece_SoulDive : UiPiece
{
    public readonly List<GridModel_SoulDiveCell> models = [];

    private GenericRecyclingGrid svg_SoulDiveList = null!;
    private SceneObject trs_NoList = null!;
    private ActorFilter trs_FilterBar = null!;

    private static CUserInfo User => CUserInfo.Instance;

    protected override void OnStarted()
    {
        base.OnStarted();
        trs_FilterBar.trs_ActorSort.Value = new(SortType.COMBAT_POWER, OrderType.DESC);
        svg_SoulDiveList.Init<GridItem_SoulDiveCell>(index => models[index]);
        trs_FilterBar.Changed.Merge(trs_FilterBar.trs_ActorSort.Changed).Subscribe(_ => UpdateList(resetScroll: true)).AddTo(this);

        User.ObserveUpdateUserHero.AsUnitObservable().Merge(User.ObserveUpdateUserPersona.AsUnitObservable())
            .Subscribe(_ => UpdateList(resetScroll: false)).AddTo(this);

        UpdateList(resetScroll: true);
    }

    private static void OpenSoulDive(CUserHeroVO hero) => UiManager.Instance.OpenPanel<Panel_SoulDive>(
        new Data_PanelSoulDive { actor = ACTOR_TYPE.HERO, actor_index = hero.HeroIdx });

    private void UpdateList(bool resetScroll)
    {
        var heroes = trs_FilterBar.trs_ActorSort.Value.Pairs(trs_FilterBar.Element, trs_FilterBar.Weapon, trs_FilterBar.Link);

        models.Clear();
        models.AddRange(heroes.Select(hero => new GridModel_SoulDiveCell { heroVO = hero, action = () => OpenSoulDive(hero) }));
        trs_NoList.SetActive(models.Count == 0);
        svg_SoulDiveList.Refresh(models.Count, resetScroll);
    }
}
