using Kav.Features.Lobby;

namespace Kav.DevTools.Samples;

/// <summary>The lobby of a player who has just earned the scanner, with its card in the middle.</summary>
internal sealed class ScannerLessonSample : IScreenSample
{
    public string Key => "tutorial_scanner";

    public Task Open()
    {
        OfflineSession.WinUpTo(Tables.ContentOpenTable.FindByContentType(CONTENT_OPEN_TYPE.SCANNER)!.condition_value);

        // With today's gift taken and counted, no card covers the lobby.
        OfflineSession.Cheat(server => server.Attend());
        CSceneModel.Current.SetNextScene(SceneType.Lobby, new CLobbySceneData { openContent = ContentType.Scanner });
        return CSceneModel.Current.Switching;
    }
}
