using System.Diagnostics;
using Game.Tests;
using Kav;

namespace Soak.Server;

/// <summary>Kills a process of its own again and again while that saves, and looks at what is left.</summary>
public sealed class KillProof : IProof
{
    private const string AsVictim = "victim";
    private const string CountKey = "COUNT";
    private const int GearCount = 600;

    public string Name => "kills";

    public string Summary => "[kills=200]  A game that is killed while it saves has lost no command, setting or confirmation.";

    public bool Run(string[] arguments)
    {
        if (arguments is [AsVictim, var victimFolder])
            CountForEver(victimFolder);

        var kills = int.Parse(arguments.ElementAtOrDefault(0) ?? "200");
        var folder = Directory.CreateTempSubdirectory("kills-").FullName;
        var dice = new Dice(1);
        var (losses, caughtWriting) = (0, 0);

        using (var game = new HeadlessGame(dataFolder: folder))
        {
            game.Give(USER_RESOURCE_TYPE_12.HeroGear, GearCount, game.User.UserHeroGears[0].HgearId);
            game.Send(new CBattlePlaySaveProtocolParameter { save_data = "0" });
        }

        for (var kill = 0; kill < kills; kill++)
        {
            var started = DateTime.UtcNow;
            var answered = RunAndKill(folder, TimeSpan.FromMilliseconds(dice.Range(0f, 40f)));
            caughtWriting += Directory.GetFiles(folder, "*.tmp").Count(file => File.GetLastWriteTimeUtc(file) >= started);

            using var game = new HeadlessGame(dataFolder: folder);

            if (game.User.UserHeroGears.Count < GearCount || SavedCount(game) < answered || KeptOnDevice() < answered)
                losses++;
        }

        var setAside = Directory.GetFiles(folder, "*.damaged*").Length;
        Directory.Delete(folder, recursive: true);
        Console.WriteLine(
            $"{kills} kills, {caughtWriting} of them in the middle of writing: {losses} lost progress, {setAside} files damaged");
        return losses + setAside == 0;
    }

    /// <summary>Answers the last count that the victim had heard back from its server.</summary>
    private int RunAndKill(string folder, TimeSpan after)
    {
        var program = Path.ChangeExtension(typeof(KillProof).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        using var victim = Process.Start(new ProcessStartInfo(program, [Name, AsVictim, folder]) { RedirectStandardOutput = true })!;
        var first = victim.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The game did not start.");

        Thread.Sleep(after);
        victim.Kill();
        victim.WaitForExit();
        return $"{first}\n{victim.StandardOutput.ReadToEnd()}".Split('\n', StringSplitOptions.RemoveEmptyEntries).Max(int.Parse);
    }

    private static void CountForEver(string folder)
    {
        using var game = new HeadlessGame(dataFolder: folder);

        for (var count = SavedCount(game) + 1; ; count++)
        {
            Preferences.SetValue(CountKey, count);
            CConfirmationManager.Instance.AddConfirmation($"{CountKey}_{count}");
            CConfirmationManager.Instance.RemoveConfirmation($"{CountKey}_{count - 1}");
            game.Pilot.Frames();
            Console.WriteLine(game.Send(new CBattlePlaySaveProtocolParameter { save_data = $"{count}" }).save_data);
        }
    }

    private static int KeptOnDevice() => Math.Min(
        Preferences.GetValue(CountKey, -1),
        CConfirmationManager.Instance.GetConfirmationValueListByType(CountKey).DefaultIfEmpty(-1).Max());

    private static int SavedCount(HeadlessGame game) =>
        int.TryParse(game.Send(new CBattlePlayLoadProtocolParameter()).save_data, out var count) ? count : -1;
}
