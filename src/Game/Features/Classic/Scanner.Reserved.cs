namespace Kav.Features.Classic.Scanner;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CScanHudPresenter
{
    public static void OnBackToLobby() => CSceneModel.Current.SetNextScene(SceneType.Lobby);
}
