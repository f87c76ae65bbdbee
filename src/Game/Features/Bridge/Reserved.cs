using Kav.Framework.Json;

namespace Kav.Features.Bridge;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class Panel_Bridge
{
    public void SaveLastTeam() =>
        Settings.Current.Set(LastTeamKey, GameJson.Serialize(list_DeploySlot.Select(slot => slot.bridgeOriginModel?.Hero?.HeroId ?? -1)));

    private const string LastTeamKey = "BRIDGE_LASTTEAM";
}
