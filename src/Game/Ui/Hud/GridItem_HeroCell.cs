using Kav.Battle.Units;

namespace Kav.Ui.Hud;

/// <summary>A hero in a list or a slot.</summary>
public sealed class GridItem_HeroCell : ActorCell, IModelCell<GridModel_HeroCell>
{
    public long HeroIdx { get; set; }

    public Observable<GridItem_HeroCell> ObserveClickCell() => Clicks.Select(_ => this);

    public void SetData(GridModel_HeroCell model)
    {
        if (!Take(model))
            return;

        if (model.heroVO is not { } hero)
        {
            ShowEmpty(EntityType.Hero);
            return;
        }

        HeroIdx = hero.HeroIdx;
        ShowActor(EntityType.Hero, hero.ShownName, hero.ActorData, hero.Level, hero.Zodiac, model.bulkupLevelUpHeroInfo);
    }

    public void OnCellActive(GridModel_HeroCell model) => SetData(model);
}

/// <summary>A hero as a cell shows it; without one, the cell is an empty slot.</summary>
public sealed class GridModel_HeroCell : ActorCellModel
{
    public GridItem_HeroCell? baseCell;
    public CUserHeroVO? heroVO;
    public SelectedActorInfo? bulkupLevelUpHeroInfo;
}
