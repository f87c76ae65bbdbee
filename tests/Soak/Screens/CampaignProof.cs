using Game.Tests.Campaign;
using Kav.DevTools;

namespace Soak.Screens;

/// <summary>Walks the whole campaign on its screens, and ends the game at every moment of an adventure's leg.</summary>
public sealed class CampaignProof : IProof
{
    public string Name => "campaign";

    public string Summary =>
        "[step=6]  Every stage and node can be reached from the lobby, and an adventure outlives a kill every STEP frames.";

    public bool Run(string[] arguments)
    {
        var isWhole = Walk();
        var step = int.Parse(arguments.ElementAtOrDefault(0) ?? "6");
        var (kills, kept) = (0, 0);

        for (var frames = 0; frames < CampaignPlayer.FramesOfALeg; frames += step, kills++)
        {
            using var player = new CampaignPlayer();
            OfflineSession.WinUpTo(CampaignPlayer.Stage("3-4"));
            kept += player.KillAfterSecondWin(CampaignPlayer.Stage("3-5"), frames) ? 1 : 0;
        }

        Console.WriteLine($"{kills} kills: {kept} went on after the win just made, {kills - kept} after the one before.");
        return isWhole;
    }

    private static bool Walk()
    {
        using var player = new CampaignPlayer(skipTutorial: false);
        player.OpenMap();
        player.WatchMap();
        player.PlayPlanet();

        for (var warps = 1; warps < Tables.CampaignSpaceTable13.Count; warps++)
        {
            player.WarpOn();
            player.PlayPlanet();
        }

        var missed = Tables.CampaignStageBattleMapTable15.Keys.Except(player.Won).ToList();
        Console.WriteLine($"{player.Won.Count} battles won, {player.User.UserClearedStages.Count} stages cleared, {missed.Count} missed.");
        missed.ForEach(Console.WriteLine);
        return missed.Count == 0;
    }
}
