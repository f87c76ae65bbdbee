using static Kav.ScanRules.ScanSimulatorBase;
using static Kav.ScanRules.ScanSpaceSimulator;

namespace Kav.Features.Scanner;

/// <summary>Developer settings that ask the server for a certain scan. One that does not fit the reels is ignored.</summary>
public static class DeveloperReels
{
    /// <summary>From a stop for each reel: <c>0,4,12,7,3</c>.</summary>
    public static int[]? Stops() => Numbers(CUserInfo.Instance.PrefDebugReelSet) is { Length: ReelCount } stops ? stops : null;

    /// <summary>From 1 for each cell with an event mark, reel by reel: <c>1,0,0/0,1,0</c>.</summary>
    public static int[,]? Marks()
    {
        if (CUserInfo.Instance.PrefDebugEventReelSet is not { Length: > 0 } text)
            return null;

        var reels = Array.ConvertAll(text.Split('/'), Numbers);

        if (reels.Length > ReelCount || reels.Any(reel => reel.Length > RowCount))
            return null;

        var marks = new int[ReelCount, RowCount];

        foreach (var (reel, rows) in reels.Index())
        {
            foreach (var (row, mark) in rows.Index())
                marks[reel, row] = mark;
        }

        return marks;
    }

    private static int[] Numbers(string text) => Array.ConvertAll(text.Split(','), part => int.TryParse(part, out var number) ? number : 0);
}
