using Kav.Battle.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.Framework.Json;

namespace Game.Tests.GrowthGoals;

public sealed class GoalCalculationTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private List<GrowthGoalLevelUpInfo> _heroes = [];
    private List<GrowthGoalLevelUpInfo> _personas = [];

    public GoalCalculationTests()
    {
        Goals.UpdateLevelUpHeroAsObservable.Subscribe(list => _heroes = list);
        Goals.UpdateLevelUpPersonaAsObservable.Subscribe(list => _personas = list);
    }

    private static CGrowthGoalManager Goals => CGrowthGoalManager.Instance;

    private static GrowthGoalLevelUpInfo? Stored =>
        GameJson.Deserialize<GrowthGoalLevelUpInfo>(Preferences.GetValue(GrowthGoalLevelUpInfo.SettingsKey, "null"));

    private CUserInfo User => _game.User;

    public void Dispose()
    {
        Tables.LoadPackaged(fresh: true);
        _game.Dispose();
    }

    [Theory]
    [InlineData(100, 10, 0)]
    [InlineData(40, 10, 40)]
    [InlineData(100, 3, 30)]
    [InlineData(50, 5, 50)]
    public void Progress_counts_only_what_is_lacking(int minerals, int dna, float progress)
    {
        OwnHeroes([], (100, 10));
        Hold(minerals, dna);

        Goals.UpdateActorSort();

        Assert.Equal((progress == 0, progress), (_heroes[0].isAvailable, MathF.Round(_heroes[0].progress)));
    }

    [Fact]
    public void The_formation_reserves_first_and_the_list_runs_from_what_is_paid_to_what_is_not()
    {
        OwnHeroes([3, 4, 7, 8], (10, 0), (20, 0), (300, 0), (200, 0), (50, 0), (60, 0), (900, 0), (800, 0), (1, 0));
        User.GetUserHero(9)!.Level = User.GetUserHero(9)!.MaxLevel;
        Hold(minerals: 555, dna: 0);

        Goals.UpdateActorSort();

        Assert.Equal([4, 3, 2, 1, 8, 7, 6, 5], _heroes.Select(goal => goal.idx));
        Assert.Equal(4, _heroes.Count(goal => goal.isAvailable));
        Assert.Equal(50, _heroes[^1].progress);
        Assert.Equal(
            """{"actor":1,"category":0,"idx":4,"isAvailable":true,"isDeploied":true,"goalTotalRes":200,"progress":0}""",
            Preferences.GetValue(GrowthGoalLevelUpInfo.SettingsKey, ""));
    }

    [Fact]
    public void A_rank_up_is_a_goal_only_once_its_material_is_there()
    {
        var (persona, step) = (User.UserPersonas[0], Tables.PersonaLevelUpTable.Values.First(row => row.rank_up_link > 0));
        var rankUp = Tables.PersonaRankUpTable.Values.First(row => row.group_id == persona.PersonaId && row.rank == step.rank_up_link);
        persona.Level = step.level;
        Hold(minerals: 10_000_000, dna: 0);
        EnterLobby();
        Assert.DoesNotContain(_personas, goal => goal.idx == persona.PersonaIdx);

        User.SetMaterialQuantity(rankUp.price_id, rankUp.price_value);

        var goal = _personas.Single(goal => goal.idx == persona.PersonaIdx);
        Assert.Equal((true, step.mineral + rankUp.price_value), (goal.isAvailable, goal.goalTotalRes));
    }

    [Fact]
    public void The_stored_goal_is_a_heros_before_a_personas_until_new_skill_books_put_a_skill_there()
    {
        OwnHeroes([], (2_000_000, 0));
        User.UserPersonas[0].Level = 1;
        Hold(minerals: 0, dna: 0);
        User.SetSkillBooks(1000);
        EnterLobby();
        Assert.Null(Stored);

        User.SetMinerals(1_000_000);
        Assert.Equal(LAB_CATEGORY.LEVEL, Stored!.category);

        User.SetMinerals(2_000_000);
        User.SetSkillBooks(1000);
        Assert.Equal(ACTOR_TYPE.HERO, Stored.actor);

        User.SetSkillBooks(1001);
        Assert.Equal(LAB_CATEGORY.SKILL, Stored.category);
        Assert.NotNull(Stored.FindActor());
    }

    [Fact]
    public void Draws_are_stored_only_at_a_known_price_and_two_quick_lobby_entries_follow_resources_once()
    {
        List<GrowthGoalProduceInfo> told = [];
        Goals.UpdateProduceSoulAsObservable.Subscribe(told.AddRange);
        User.SetSpecialPieces(0);
        User.SetEquipBoxes(0);
        _game.Loop.ClaimThread();
        Goals.CalculateProduceSoul();
        Goals.SetData();
        EnterLobby();
        Assert.False(Preferences.HasKey(GrowthGoalProduceInfo.SettingsKey));
        told.Clear();

        User.SetSpecialPieces(Goals.PersonaQty * 3 - 1);

        Assert.Equal(Goals.PersonaQty * 2, Assert.Single(told).res_info[0].res_requiredQty);
        Assert.Equal("""{"type":6,"qty":2,"isAvailable":true,"progress":0}""", Preferences.GetValue(GrowthGoalProduceInfo.SettingsKey, ""));
    }

    private void EnterLobby()
    {
        _game.Loop.ClaimThread();
        Goals.SetData();
        _game.Pilot.Frames(5);
    }

    private void Hold(long minerals, long dna)
    {
        User.SetMinerals(minerals);
        User.SetDNAs(dna);
    }

    /// <summary>Hero n stands at level n, which costs what the n-th price says.</summary>
    private void OwnHeroes(long[] formation, params (int Minerals, int Dna)[] prices)
    {
        var heroId = User.UserHeroes[0].HeroId;
        User.UserHeroes.Clear();
        User.GetUserFormation(User.CurrentFormationIdx)!.HeroesIdx = [.. formation, -1];

        foreach (var (level, price) in Enumerable.Range(1, prices.Length).Zip(prices))
        {
            User.AddUserHero(CUserHeroVO.Create(level, heroId, level, 1));
            (Tables.HeroLevelUpTable[level]!.mineral, Tables.HeroLevelUpTable[level]!.asset_dna) = price;
        }
    }
}
