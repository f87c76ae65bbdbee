using Kav.DevTools;
using Kav.MockServer;
using Kav.ScanRules;

namespace Game.Tests.Screens;

/// <summary>A sample save with the fuel, tickets and shots that lead behind every door which it has open.</summary>
internal static class StockedSave
{
    /// <summary>Leaves a save alone that is there already, so that a restart finds the player's own.</summary>
    public static void Write(SampleSave save)
    {
        if (!File.Exists(DataFolder.Current.PathOf(MockDatabase.USERREPOSITORY_FILENAME)))
            SampleSaves.Write(save, save == SampleSave.Early ? null : Stock);
    }

    private static void Stock(MockCommonServer server)
    {
        server.User.fuels = 2000;
        server.CheckScannerEventInfo();
        server.SelectUserScannerEvent()!.point = 60;

        foreach (var scanner in Tables.ScannerTable.Keys.Select(server.InsertUserScanner))
            (scanner.is_enabled, scanner.ticket_count) = ((int)CScanConstans.ScannerStatus.OPEN, 10);
    }
}
