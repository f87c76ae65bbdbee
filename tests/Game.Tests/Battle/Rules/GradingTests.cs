using Kav.Battle.Rules;

namespace Game.Tests.Battle.Rules;

public sealed class GradingTests
{
    public GradingTests() => Tables.LoadPackaged();

    [Theory]
    [InlineData(1000, 0, 500, 50000)]
    [InlineData(0, 100, 500, 400)]
    [InlineData(500, 0, 500, 1000)]
    [InlineData(1000, 0, int.MaxValue, int.MaxValue)]
    public void The_score_is_enemy_health_taken_for_own_health_lost(int ownLeft, int enemyLeft, int enemyHealth, int score) =>
        Assert.Equal(score, BattleFormula.CalculateBattleScore(new BattleScoreInput(ownLeft, 1000, enemyLeft, enemyHealth)));

    [Theory]
    [InlineData(102, 100, STAGE_DIFFICULTY.EASY)]
    [InlineData(98, 100, STAGE_DIFFICULTY.NORMAL)]
    [InlineData(97, 100, STAGE_DIFFICULTY.HARD)]
    [InlineData(0, 0, STAGE_DIFFICULTY.NORMAL)]
    public void Difficulty_by_score_against_health(int score, float health, STAGE_DIFFICULTY difficulty) =>
        Assert.Equal(difficulty, BattleFormula.CalculateDifficulty(score, 1, health));

    [Fact]
    public void The_score_that_just_clears_a_stage_is_even_there_and_too_little_for_the_last_planet()
    {
        const int Early = 18100004;
        var score = BattleFormula.GetTotalSumOfMonsterHPFromStageID(Early);
        var late = Tables.CampaignStageBattleMapTable15.Keys.Where(Tables.CampaignStageTable13.ContainsKey).Max();

        var pivot = new CBattlePivotDataParameterPacket
        {
            stage_id = Early, pivot_row_atk = 1, pivot_row_def = 1, pivot_row_acc = 1, pivot_row_eva = 1,
        };

        Assert.Equal(STAGE_DIFFICULTY.NORMAL, new BattleFormulaDataPackage().PredictDifficulty(Early, score, pivot));
        Assert.Equal(STAGE_DIFFICULTY.HARD, new BattleFormulaDataPackage().PredictDifficulty(late, score * 3, pivot));
    }

    [Theory]
    [InlineData(1000, 50, 50, 0)]
    [InlineData(800, 26, 6, 0.2f)]
    [InlineData(400, 4, 2, 0.6f)]
    [InlineData(50, 1, 1, 0.95f)]
    public void The_worse_a_defeat_the_more_levels_are_short_but_never_more_than_are_left(
        int enemyLeft, int levelsShort, int levelsAdvised, float shareTaken)
    {
        var squad = new BattleHeroFormationInput
        {
            heroIDArr = [BattleHeroFormationInput.EmptySlot, 11010014],
            heroLvArr = [BattleHeroFormationInput.EmptySlot, 10],
            personaIDArr = [BattleHeroFormationInput.EmptySlot, 12010036],
            personaLvArr = [BattleHeroFormationInput.EmptySlot, 10],
            synergyFactorArr = [null, [1, 1, 1, 1, 1, 1]],
            itemFFactorDicArr = [null, null],
        };

        var result = new BattleResultInput
        {
            totalMonsterMaxHP = 1000,
            totalMonsterCurrentHP = enemyLeft,
            totalMonsterAtkSum = 300,
            totalMonsterDefSum = 100,
            totalMonsterAccSum = 200,
            totalMonsterEvaSum = 200,
        };

        var first = BattleFormula.GetCombatPointData_1(squad, result);
        var last = BattleFormula.GetCombatPointData_3(first, BattleFormula.GetCombatPointData_2(first));

        Assert.Equal((10, levelsShort, shareTaken), (first.avgHeroLv, (int)last.redundantLv, last.redundantScorePerc));
        Assert.Equal(levelsAdvised, last.LevelsForNextTry);
    }

    [Fact]
    public void Screens_count_a_hero_with_its_gear_and_persona()
    {
        using var game = new HeadlessGame();
        var gear = game.User.UserHeroGears.First(each => each.MainOption.ContainsKey("atk_power_int"));
        var hero = game.User.UserHeroes[0];
        game.User.UserHeroGears.ToList().ForEach(each => each.HeroIdx = each == gear ? hero.HeroIdx : CUserInfo.NoHero);
        var persona = game.User.GetUserPersonaByHeroIdx(hero.HeroIdx)!;

        var alone = GameStatForUI.CreateWithHeroIdx(hero.HeroIdx, withPersona: false);
        var linked = GameStatForUI.CreateWithHeroIdx(hero.HeroIdx, withPersona: true);

        Assert.Equal(
            alone.GetStat(StatType.atk_power, StatGroup.Base) + gear.MainOption["atk_power_int"], alone.GetStat(StatType.atk_power));
        Assert.True(linked.GetCombatPower() > alone.GetCombatPower());
        Assert.Equal(
            CombatPowerUtil.GetByHeroIdx(hero.HeroIdx, includeEquipment: false) + CombatPowerUtil.GetByHeroGearIdx(gear.HgearIdx)
            + CombatPowerUtil.GetByPersonaIdx(persona.PersonaIdx),
            CombatPowerUtil.GetCompleteValueByHeroIdx(hero.HeroIdx));

        // Of the six lines of a persona's gear, each grade opens one.
        persona.PersonaGear!.Grade = 2;
        var shade = GameStatForUI.CreateWithOnlyPersonaGear(persona.PersonaIdx);
        Assert.Equal(2, Enum.GetValues<FunctionFactorType>().Count(factor => shade.GetFactorInt(factor) > 0));
    }
}
