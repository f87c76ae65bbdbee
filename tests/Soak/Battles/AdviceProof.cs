using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.DevTools.Battles;

namespace Soak.Battles;

/// <summary>Comes to each stage too early or with neglected personas, and after a defeat does what the result page advises.</summary>
public sealed class AdviceProof : IProof
{
    private const int Tries = 2;
    private const double LeastHelped = 0.8;

    /// <summary>How many levels too early the squad comes.</summary>
    private static readonly int[] Shortages = [1, 3, 5, 7];

    public string Name => "advice";

    public string Summary => "[SEEDS=3]  Four beaten squads in five win the same stage within two tries, if they do as the result page advises.";

    public bool Run(string[] arguments)
    {
        Tables.LoadPackaged();
        var (squads, seeds) = (ExpectedSquads.Load(), int.Parse(arguments.ElementAtOrDefault(0) ?? "3"));
        var (beaten, helped) = (0, 0);

        Console.WriteLine("stage  beaten  helped by the first try, and by the second");

        foreach (var stage in BalanceProof.Stages.Where(IsHelpedByGrowth))
        {
            var cases =
                from shortage in Shortages
                from isNeglected in (bool[])[false, true]
                from seed in Enumerable.Range(1, seeds)
                select TriesToWin(stage.stage_id, SquadOf(squads, stage.stage_id, shortage, isNeglected), seed);

            var tries = cases.Where(tries => tries > 0).ToList();
            var wins = Enumerable.Range(1, Tries).Select(number => tries.Count(needed => needed == number)).ToList();

            (beaten, helped) = (beaten + tries.Count, helped + wins.Sum());
            Console.WriteLine($"{stage.title3,-7}{tries.Count,6}  {string.Join(", ", wins)}");
        }

        Console.WriteLine($"{helped} of {beaten} beaten squads were helped.");
        return helped >= LeastHelped * beaten;
    }

    // Against the last boss the page also advises tactics, and nobody gives orders here.
    private static bool IsHelpedByGrowth(CampaignStage13Data stage) =>
        stage.title3 != BossesProof.LastStage && !Tables.ConfigTable12.Data.tutorial_stage_list.Contains(stage.stage_id);

    private static SpawnHeroInfo?[] SquadOf(ExpectedSquads squads, int stageId, int shortage, bool isNeglected)
    {
        var squad = squads.For(stageId, level: squads.ByStage[stageId].Level - shortage);

        // Newcomers start at level 1, and ranks cost Echoes.
        foreach (var hero in squad.OfType<SpawnHeroInfo>().Skip(isNeglected ? 3 : squad.Length))
            hero.personaLevel = 1;

        return squad;
    }

    /// <summary>0 if there was no defeat at all, and more than the tries if they did not help.</summary>
    private static int TriesToWin(int stageId, SpawnHeroInfo?[] squad, int seed)
    {
        for (var tries = 0; tries <= Tries; tries++)
        {
            using var loop = new GameLoop();
            var fight = new BareBattle(new() { StageId = stageId, heroesInfoArr = squad, Seed = seed * (Tries + 1) + tries });

            if (fight.Finish().IsWon)
                return tries;

            Heed(squad);
        }

        return Tries + 1;
    }

    private static void Heed(SpawnHeroInfo?[] squad)
    {
        var heroes = squad.OfType<SpawnHeroInfo>().ToList();

        if (heroes.Exists(IsPersonaSlow))
        {
            foreach (var hero in heroes)
            {
                while (hero.personaLevel < hero.heroLevel && Tables.PersonaLevelUpTable.Require(hero.personaLevel).rank_up_link == 0)
                    hero.personaLevel++;
            }

            return;
        }

        var grading = new BattleFormulaDataPackage();

        grading.Grade(
            BattleScoreInput.GetDataFromRuntime(), BattleHeroFormationInput.GetDataFromRuntime(), BattleResultInput.GetDataFromRuntime());
        heroes.ForEach(hero => hero.heroLevel += grading.data3.LevelsForNextTry);

        static bool IsPersonaSlow(SpawnHeroInfo hero) => DefeatAdvice.IsPersonaSlow(hero.heroLevel, hero.personaLevel);
    }
}
