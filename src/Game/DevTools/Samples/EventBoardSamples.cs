using Kav.Features.Scanner;
using Kav.MockServer.Records;

namespace Kav.DevTools.Samples;

/// <summary>The board of a running event, with so many shots and so many walls already paid.</summary>
public abstract class EventBoardVisit(string key, int shots, int wallsDone = 0) : IScreenSample
{
    public string Key => key;

    public static Task Enter(int shots, int wallsDone = 0)
    {
        CollectionSample.Visited(CONTENT_BASE_TYPE.CARGO);
        CollectionSample.Visited(CONTENT_BASE_TYPE.COLLECTION_MAP);
        var info = OfflineSession.SendAtOnce(new CGetScannerListProtocolParameter()).event_info;

        OfflineSession.Cheat(server =>
        {
            var run = server.SelectUserScannerEvent()!;
            (run.point, run.current_board_idx) = (shots, Math.Min(wallsDone + 1, MockUserScannerEvent.BoardCount));

            foreach (var wall in run.boards.Values.Take(wallsDone))
                (wall.is_completed, wall.is_collected) = (true, true);
        });

        CUserInfo.Instance.scannerEventId = info.event_id;
        CSceneModel.Current.SetNextScene(SceneType.ScannerEventGame, new ScannerEventSceneConfig(Time.UtcNow.AddSeconds(info.remain_time)));
        return CSceneModel.Current.Switching;
    }

    public Task Open() => Enter(shots, wallsDone);
}

internal sealed class EventBoardSample() : EventBoardVisit("Panel_EventBoard", shots: 8);

internal sealed class LastEventWallSample() : EventBoardVisit("event_last_wall", shots: 40, wallsDone: 4);

/// <summary>All five walls, played without a server.</summary>
internal sealed class EventBoardTestSample()
    : ScreenSample("ScannerEventGameTest", () => Template.LoadScene("scenes/ScannerEventGameTest"));
