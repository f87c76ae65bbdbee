using Kav.Features.Lobby;

namespace Kav.Features.Classic.Lobby;

/// <summary>Shows the lobby's cards in a scene that has no entry script, as when a scene is tried out alone.</summary>
public sealed class LobbyScene : Component
{
    protected override void OnStarted() =>
        UiManager.Instance.OpenPanelAsync(nameof(Panel_LobbyNew), data: new Data_PanelLobby()).Forget();
}
