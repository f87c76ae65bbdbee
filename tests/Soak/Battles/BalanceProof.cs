using Kav.Battle.Scene;
using Kav.DevTools.Battles;

namespace Soak.Battles;

/// <summary>Fights every stage but the last with the squad that it is balanced for. That one asks for more: see <see cref="BossesProof"/>.</summary>
public sealed class BalanceProof : IProof
{
    private const double LeastWins = 0.95;
    private const double MostOfLimit = 1 / 3.0;

    /// <summary>Every stage that is one battle.</summary>
    internal static IEnumerable<CampaignStage13Data> Stages => Tables.CampaignStageTable13.Values.Where(IsFought);

    public string Name => "balance";

    public string Summary => "[FIGHTS] [STAGE…]  Every stage but the last is won 95 times in 100 by its squad, within a third of its time.";

    public bool Run(string[] arguments)
    {
        Tables.LoadPackaged();
        var fights = arguments.Length > 0 ? int.Parse(arguments[0]) : 100;
        var squads = ExpectedSquads.Load();
        var held = true;

        Console.WriteLine("stage  level   win  3 stars  seconds  shown  limit  damage by slot");

        foreach (var stage in Stages.Where(IsAskedFor))
        {
            var outcomes = Enumerable.Range(1, fights).Select(seed => Fight(stage, squads, seed)).ToList();
            var wins = outcomes.FindAll(outcome => outcome.IsWon);
            var seconds = wins.Count == 0 ? 0 : wins.Average(outcome => outcome.Seconds);
            var isFine = stage.title3 == BossesProof.LastStage
                || (wins.Count >= LeastWins * fights && seconds <= MostOfLimit * stage.limit_time);
            held &= isFine;

            Console.WriteLine(
                $"{stage.title3,-7}{squads.ByStage[stage.stage_id].Level,5}{100 * wins.Count / fights,5}%"
                + $"{100 * wins.Count(win => win.Stars == 3) / fights,8}%{seconds,9:F0}"
                + $"{outcomes.Average(outcome => outcome.ShownSeconds),7:F0}{stage.limit_time,7}  {Shares(outcomes),-16}"
                + (isFine ? "" : "OFF"));
        }

        return held;

        bool IsAskedFor(CampaignStage13Data stage) => arguments.Length < 2 || arguments.Contains(stage.title3);
    }

    private static bool IsFought(CampaignStage13Data stage) =>
        Tables.CampaignAdvStageTable13.FindByStageId(stage.stage_id).Length == 0
        && Tables.CampaignStageBattleMapTable15.Require(stage.stage_id).stage_victory_condition != VictoryCondition.CutEvent;

    private static BattleOutcome Fight(CampaignStage13Data stage, ExpectedSquads squads, int seed)
    {
        using var loop = new GameLoop();
        var config = new CBattleSceneConfig { StageId = stage.stage_id, heroesInfoArr = squads.For(stage.stage_id), Seed = seed };
        return new BareBattle(config).Finish();
    }

    private static string Shares(List<BattleOutcome> outcomes)
    {
        var damage = outcomes.SelectMany(outcome => outcome.Heroes)
            .GroupBy(hero => hero.heroId, (_, fights) => fights.Sum(hero => (long)hero.givDmgSum)).ToList();
        return string.Join('/', damage.Select(own => 100 * own / Math.Max(damage.Sum(), 1)));
    }
}
