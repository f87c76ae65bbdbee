using Kav.Battle.Units;

namespace Kav.Ui.Hud;

/// <summary>A persona in a list or a slot.</summary>
public sealed class GridItem_PersonaCell : ActorCell, IModelCell<GridModel_PersonaCell>
{
    public long PersonaIdx { get; set; }

    public Observable<GridItem_PersonaCell> ObserveClickCell() => Clicks.Select(_ => this);

    public void SetData(GridModel_PersonaCell model)
    {
        if (!Take(model))
            return;

        if (model.personaVO is not { } persona)
        {
            ShowEmpty(EntityType.Persona);
            return;
        }

        PersonaIdx = persona.PersonaIdx;
        var row = persona.ActorData;
        ShowActor(EntityType.Persona, row?.name ?? "", row, persona.Level, persona.Zodiac, model.bulkupLevelUpPersonaInfo);
    }

    public void OnCellActive(GridModel_PersonaCell model) => SetData(model);
}

/// <summary>A persona as a cell shows it; without one, the cell is an empty slot.</summary>
public sealed class GridModel_PersonaCell : ActorCellModel
{
    public CUserPersonaVO? personaVO;
    public SelectedActorInfo? bulkupLevelUpPersonaInfo;
}
