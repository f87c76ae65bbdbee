namespace Kav.Features.Lobby;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class LobbySceneHandler
{
    public void SetCargoUI() => Cargo?.ActiveDecompositionUI = false;
}
