using Kav.Features.Lobby;

namespace Kav.Features.Scanner;

/// <summary>The lobby's way to the scanners, which leads over the collection map.</summary>
public sealed class ScannerDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Scanner;

    public string Note => Words.Of("LOBBY_NOTE_SCANNER");

    /// <summary>Leads back to the scanner from a room that was opened there.</summary>
    public static void Return()
    {
        CBelowHudPanelModel.Current.CloseAll();
        CSceneModel.Current.SetNextScene(
            SceneType.Scan, new CScanSceneConfig { scannerId = CUserInfo.Instance.CurrentScannerIdx, collectionFromLobby = true });
    }

    public Task Enter(Data_PanelLobbyNew? wish)
    {
        CBelowHudPanelModel.Current.CloseAll();
        CUserInfo.Instance.collectionFromLobby = true;
        CSceneModel.Current.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });

        return Task.CompletedTask;
    }
}
