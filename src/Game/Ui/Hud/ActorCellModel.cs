using Kav.Battle.Rules;
using Ondrel;

namespace Kav.Ui.Hud;

/// <summary>How a hero or persona is to be shown in its cell.</summary>
public abstract class ActorCellModel : IGridCellModel, IGridListModel
{
    /// <summary>A mark for whoever holds the cell: the cell does not read it.</summary>
    public bool isDimmed;

    public bool isSelected;
    public bool isHideAttribute;

    /// <summary>Shown in place of the actor's own level, unless it is 0.</summary>
    public int squadLevel;
}

/// <summary>A hero or persona as it was before it gained many levels at once.</summary>
public sealed class SelectedActorInfo
{
    public long index;
    public int level;
    public GameStatForUI? before_stat;
}
