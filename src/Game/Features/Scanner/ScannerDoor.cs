using Kav.Features.Lobby;

namespace Kav.Features.Scanner;

/// <summary>The lobby's way to the scanners, which leads over the collection map.</summary>
public sealed class ScannerDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Scanner;

    public Task Enter(Data_PanelLobbyNew? wish)
    {
        var (scenes, user) = (CSceneModel.Current, CUserInfo.Instance);
        CBelowHudPanelModel.Current.CloseAll();
        user.collectionFromLobby = true;

        if (scenes.CanEnter(SceneType.Collection))
            scenes.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });
        else
            scenes.SetNextScene(SceneType.Scan, new CScanSceneConfig { scannerId = user.CurrentScannerIdx, collectionFromLobby = true });

        return Task.CompletedTask;
    }
}
