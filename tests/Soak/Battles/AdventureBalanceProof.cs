using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.DevTools.Battles;

namespace Soak.Battles;

/// <summary>Fights every route of every adventure with the squad that it is balanced for, carrying wounds, buffs and the clock.</summary>
public sealed class AdventureBalanceProof : IProof
{
    // Lower than an ordinary stage's: a player can change the squad between two fights, and this one never does.
    private const double LeastWins = 0.8;

    public string Name => "adventure-balance";

    public string Summary => "[RUNS]  Every route of every adventure is won 80 times in 100 by its squad.";

    public bool Run(string[] arguments)
    {
        Tables.LoadPackaged();
        var runs = arguments.Length > 0 ? int.Parse(arguments[0]) : 50;
        var squads = ExpectedSquads.Load();
        var starts = Tables.CampaignAdvStageTable13.Values.Where(node => node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.START).ToList();
        var held = true;

        Console.WriteLine("stage    win  seconds  route");

        foreach (var route in starts.SelectMany(RoutesFrom).ToList())
        {
            var wins = Enumerable.Range(1, runs).Select(seed => SecondsToWin(route, squads, seed)).OfType<float>().ToList();
            var isFine = wins.Count >= LeastWins * runs;
            held &= isFine;

            Console.WriteLine(
                $"{Tables.CampaignStageTable13.Require(route[0].stage_id).title3,-7}{100 * wins.Count / runs,4}%"
                + $"{wins.DefaultIfEmpty().Average(),9:F0}  {string.Join(", ", route.Select(node => node.display_name))}"
                + (isFine ? "" : "  OFF"));
        }

        return held;
    }

    private static IEnumerable<CampaignAdvStage13Data[]> RoutesFrom(CampaignAdvStage13Data node) => node.next_id
        .Where(id => id >= 0).Select(AdventureStageModel.RowOf).SelectMany(RoutesFrom).DefaultIfEmpty([])
        .Select(rest => rest.Prepend(node).ToArray());

    /// <summary>Null if a fight on the route is lost.</summary>
    private static float? SecondsToWin(CampaignAdvStage13Data[] route, ExpectedSquads squads, int seed)
    {
        var squad = new CBattleSceneConfig { heroesInfoArr = squads.For(route[0].stage_id) };
        var (adventure, seconds) = (new AdventureStageModel(), 0f);

        using (new GameLoop())
            adventure.SetupAdventure(route[0].stage_id);

        foreach (var node in route)
        {
            using var loop = new GameLoop();
            (squad.StageId, squad.Seed) = (node.adv_stage_id, seed);
            var fight = new BareBattle(squad, adventure);

            if (fight.Finish() is not { IsWon: true } outcome)
                return null;

            seconds += outcome.Seconds;
            adventure.TakeBattleTime();
            fight.Field.Battle.RemoveStageBuffsThatNotLastingToNextStage();
            squad = CBattleSceneConfig.CreateFromCurrentState();
        }

        return seconds;
    }
}
