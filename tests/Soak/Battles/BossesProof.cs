using Kav.Battle.Scene;
using Kav.DevTools.Battles;

namespace Soak.Battles;

/// <summary>Fights the last bosses with the squads that they are balanced for: left to itself, and led by somebody who watches.</summary>
public sealed class BossesProof : IProof
{
    public const string LastStage = "4-9";

    private const double MostlyWhole = 0.8;

    // A quick eye, and one that first has to find the button.
    private static readonly float[] Reactions = [0.3f, 2];

    public string Name => "bosses";

    public string Summary =>
        "[FIGHTS]  Left to itself a squad wins fewer stars from each boss and mostly loses to the last; led well it keeps everybody.";

    public bool Run(string[] arguments)
    {
        Tables.LoadPackaged();
        var fights = arguments.Length > 0 ? int.Parse(arguments[0]) : 40;
        var squads = ExpectedSquads.Load();
        var (before, held) = (double.MaxValue, true);

        Console.WriteLine("stage   alone: stars  3 stars   led: stars  3 stars, by seconds of reaction");

        foreach (var number in (string[])["2-8", LastStage])
        {
            var stage = Tables.CampaignStageTable13.Values.First(row => row.title3 == number).stage_id;
            var alone = Fight(null);
            var led = Array.ConvertAll(Reactions, reaction => Fight(reaction));

            var table = Reactions.Zip(led, (seconds, stars) => $"   {seconds} s:{Describe(stars)}");

            Console.WriteLine($"{number,-7}{Describe(alone)}{string.Concat(table)}");
            held &= alone.Average() < before && led.All(stars => stars.Count(count => count == 3) >= MostlyWhole * fights);
            held &= number != LastStage || 2 * alone.Count(stars => stars > 0) < fights;
            before = alone.Average();

            List<int> Fight(float? reaction) => [.. Enumerable.Range(1, fights).Select(seed =>
            {
                using var loop = new GameLoop();
                var battle = new BareBattle(new CBattleSceneConfig { StageId = stage, heroesInfoArr = squads.For(stage), Seed = seed });

                if (reaction is not { } seconds)
                    return battle.Finish().Stars;

                CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(false);
                return battle.Finish(afterFrame: new AttentivePlayer(seconds).Play).Stars;
            })];
        }

        return held;
    }

    private static string Describe(List<int> stars) => $"{stars.Average(),12:F2}{100 * stars.Count(count => count == 3) / stars.Count,8}%";
}
