using Kav.Battle.Rules;
using Kav.Framework.Json;
using static Kav.Battle.Rules.FunctionFactorType;
using static Kav.Data.ELEMENT_TYPE_12;

namespace Game.Tests.Battle.Rules;

public sealed class FormulaTests : IDisposable
{
    private readonly GameLoop _loop = new(seed: 7);

    public FormulaTests() => Tables.LoadPackaged();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(StatGroup.All, 194.4f)]
    [InlineData(StatGroup.Base, 110)]
    [InlineData(StatGroup.Persona, 22)]
    [InlineData(StatGroup.Base | StatGroup.Persona | StatGroup.PermanentFunctionFactor, 162)]
    public void A_stat_is_made_of_the_groups_that_are_asked_for(StatGroup groups, float attack)
    {
        var stats = new StatContainer(new StatMap { [StatType.atk_power] = 100 }, new StatMap { [StatType.atk_power] = 20 });
        stats.synergyFactorArr[0] = 1.1f;
        stats.AddPermanentFFactorValue(atk_power_int, 30);
        stats.AddInstFFactorValue(atk_power_mul, 2000);

        Assert.Equal(attack, stats.GetStat(StatType.atk_power, groups), 0.001f);
    }

    [Fact]
    public void Each_stat_has_its_own_synergy_and_recovery_has_none()
    {
        var stats = new StatContainer { synergyFactorArr = [2, 3, 4, 5, 6, 7] };
        Array.ForEach(Enum.GetValues<StatType>(), stat => stats.basicStat[stat] = 1);

        Assert.Equal([2f, 3, 4, 5, 1, 6, 7], Enum.GetValues<StatType>().Select(stat => stats.GetStat(stat)));
    }

    [Fact]
    public void Every_amount_is_scaled_by_the_rate_of_the_same_name()
    {
        foreach (var amount in Enum.GetValues<FunctionFactorType>().Where(factor => factor <= aggro_int && $"{factor}".EndsWith("_int")))
            Assert.Equal($"{amount}".Replace("_int", "_mul"), $"{StatContainer.RateFactorOf(amount)}");

        Assert.Throws<ArgumentException>(() => StatContainer.RateFactorOf(atk_power_mul));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Stats_come_back_from_json_without_what_lasts_for_one_blow(bool hasPersona)
    {
        var persona = hasPersona ? new StatMap { [StatType.eva] = 5 } : null;
        var stats = new StatContainer(new StatMap { [StatType.eva] = 10 }, persona) { entityElement = WIND };
        stats.synergyFactorArr[5] = 2;
        stats.AddPermanentFFactorValue(eva_int, 3);
        var lasting = stats.GetStat(StatType.eva);
        stats.AddInstFFactorValue(eva_int, 100);

        var read = GameJson.Deserialize<StatContainer>(GameJson.Serialize(stats))!;

        Assert.Equal((lasting, WIND, hasPersona), (read.GetStat(StatType.eva), read.entityElement, read.subStat is not null));
    }

    [Theory]
    [InlineData(FIRE, WIND, 12000)]
    [InlineData(WIND, FIRE, 8000)]
    [InlineData(WATER, FIRE, 12000)]
    [InlineData(WATER, WIND, 8000)]
    [InlineData(LIGHT, DARKNESS, 12000)]
    [InlineData(DARKNESS, LIGHT, 12000)]
    [InlineData(FIRE, LIGHT, 10000)]
    [InlineData(WATER, WATER, 10000)]
    public void The_element_wheel(ELEMENT_TYPE_12 attacker, ELEMENT_TYPE_12 target, int ratio) =>
        Assert.Equal(ratio, ELEMENT_TYPE_UTIL.CompareWeakOrStrongRatio(attacker, target));

    [Fact]
    public void Linstocks_plain_cut_takes_what_the_balance_was_built_on()
    {
        var linstock = new StatContainer(
            GameStat.CreateHeroStatDictionaryFromTable(11010014, 10), GameStat.CreatePersonaStatDictionaryFromTable(12010036, 10));
        var gloamling = new StatContainer(GameStat.CreateMonsterStatDictionaryFromTable(13010001, 10), null) { entityElement = WIND };
        linstock.entityElement = FIRE;
        linstock.AddInstFFactorValue(skill_damage_per, 10000);

        var blows = Enumerable.Range(0, 20000).Select(_ => GameStat.CalculateEndDamage(linstock, gloamling)).ToList();
        var plain = blows.FindAll(blow => blow is { isHit: true, isCritical: false });

        Assert.Equal(278, linstock.GetStatInt(StatType.atk_power));
        Assert.InRange(blows.Count(blow => blow.isHit) / 20000.0, 0.90, 0.92);
        Assert.InRange(blows.Count(blow => blow.isCritical) / (double)blows.Count(blow => blow.isHit), 0.14, 0.16);
        Assert.Equal((237, 290), (plain.Min(blow => blow.damage), plain.Max(blow => blow.damage)));
        Assert.Equal(264 * 1.5, blows.Where(blow => blow.isCritical).Average(blow => blow.damage), tolerance: 2);
        Assert.All(blows.Where(blow => !blow.isHit), miss => Assert.Equal(0, miss.damage));
    }

    [Fact]
    public void In_the_tutorial_nobody_misses_and_the_weakest_blow_and_heal_still_count_one()
    {
        var feeble = new StatContainer { AlwaysHits = true, entityElement = FIRE, basicStat = { [StatType.atk_power] = 1 } };
        var nimble = new StatContainer { basicStat = { [StatType.eva] = 1e6f, [StatType.def_power] = 1e6f } };

        Assert.All(Enumerable.Range(0, 100), _ => Assert.Equal(1, GameStat.CalculateEndDamage(feeble, nimble).damage));
        Assert.Equal(1, GameStat.CalculateEndHeal(feeble, nimble));
    }

    [Theory]
    [InlineData(1, 100)]
    [InlineData(2, 111)]
    [InlineData(3, 123)]
    [InlineData(121, 100 + 1200 + 119 * 60 + 120 * 3)]
    public void Stats_grow_faster_with_each_level_and_weigh_more_beyond_120(int level, float value) =>
        Assert.Equal(value, GameStat.GetNewStat(level, 100, increase: 10, rate: 1000, weight: 2), 0.1f);
}
