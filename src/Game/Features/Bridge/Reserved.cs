using Kav.Framework.Json;
using Kav.Ui.Hud;

namespace Kav.Features.Bridge;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed class GridItem_BridgeCell_GridViewsHolder : GridViewsHolder<GridItem_BridgeCell>;

public sealed class GridItem_BridgeRewardCell_GridViewsHolder : GridViewsHolder<GridItem_BridgeRewardCell>;

public sealed class GridItem_BridgeRewardCell_ListViewsHolder : ListViewsHolder<GridItem_BridgeRewardCell>;

public sealed class GridItem_SquadCell_GridViewsHolder : GridViewsHolder<GridItem_SquadCell>;

public sealed class GridItem_SquadCell_ListViewsHolder : ListViewsHolder<GridItem_SquadCell>;

public sealed class GridModel_BridgeRewardCell;

public sealed partial class Panel_Bridge
{
    public void SaveLastTeam() =>
        Settings.Current.Set(LastTeamKey, GameJson.Serialize(list_DeploySlot.Select(slot => slot.bridgeOriginModel?.Hero?.HeroId ?? -1)));

    private const string LastTeamKey = "BRIDGE_LASTTEAM";
}
