using Kav.Battle.Rules;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Bridge;

/// <summary>A hero with its persona, and where the pair stands on the screen that lists it.</summary>
public sealed class GridModel_BridgeCell : IGridCellModel, IGridListModel
{
    public const int NoSlot = -1;

    /// <summary>Taps go to the adventure's team change, not to the bridge.</summary>
    public bool isReplaceWindow;

    /// <summary>The persona stands in front of the hero.</summary>
    public bool isPersonaView;

    /// <summary>The pair is picked, and waits for a place.</summary>
    public bool isDeployReady;
    public bool isSelected;
    public bool isSlotModel;

    /// <summary>Whether the hero is in the current formation. Only the lab sets it.</summary>
    public bool isDeploied;
    public int slotIdx = NoSlot;
    public GridModel_HeroCell? heroModel;
    public GridModel_PersonaCell? personaModel;
    public float currentHP;
    public float maxHP;

    /// <summary>The cell that showed this model last. A recycled cell may show another by now.</summary>
    public GridItem_BridgeCell? cell;
    public bool isLab;

    /// <summary>Whether the lab's list is one of heroes or of personas.</summary>
    public ACTOR_TYPE actor;

    public CUserHeroVO? Hero => heroModel?.heroVO;

    public CUserPersonaVO? Persona => personaModel?.personaVO;

    /// <summary>One model for each of the player's heroes that has a persona, the strongest first.</summary>
    public static List<GridModel_BridgeCell> OfLinkedHeroes() =>
    [
        .. CUserInfo.Instance.UserHeroes.Where(hero => hero.HasPersona).OrderByDescending(hero => hero.GetPower())
            .Select(hero => new GridModel_BridgeCell
            {
                heroModel = new() { heroVO = hero },
                personaModel = new() { personaVO = CUserInfo.Instance.GetUserPersonaByHeroIdx(hero.HeroIdx) },
            }),
    ];

    /// <summary>Shows changed flags in the cell, unless that has gone on to another model.</summary>
    public void RefreshCell()
    {
        if (cell != null && cell.Model == this)
            cell.OnCellActive(this);
    }
}

public sealed class Data_GridItemBridgeCell : ISetData;
