using Kav.Features.Lobby;
using Kav.Features.Scanner;

namespace Kav.Features.GrowthGoals;

/// <summary>The ways on which a goal leads out of the scanner.</summary>
internal static class ScannerExits
{
    public static bool IsOpen(ContentType place) => ContentManager.Instance.IsExposedByLobbyContentType(place);

    public static void ToLobby(CLobbySceneData wish) => Leave(SceneType.Lobby, wish);

    public static void ToCollection(bool hasNewTicket) => Leave(SceneType.Collection, CCollectionSceneConfig.OnTheWayBack(hasNewTicket));

    public static void ToEventBoard(DateTimeOffset endsAt) => Leave(SceneType.ScannerEventGame, new ScannerEventSceneConfig(endsAt));

    private static void Leave<T>(SceneType scene, T entry)
    {
        MascotAnnouncer.Dismiss();
        UiManager.Instance.HideScanHUD();
        CSceneModel.Current.SetNextScene(scene, entry);
    }
}
