using Engine.Hosting;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.DevTools.Battles;
using Kav.Framework.Json;

namespace Game.Tests.Battle.Scene;

public sealed class AdventureTests
{
    [Fact]
    public void A_squad_comes_back_from_the_servers_save_as_it_was()
    {
        using var game = new HeadlessGame();
        var store = CAdventureSaveManager.Instance;
        var config = CBattleSceneConfig.CreateWithTutorial_2();
        (config.heroesInfoArr[1], config.heroesInfoArr[4]) = (null, config.heroesInfoArr[1]);
        config.heroesInfoArr[4]!.AddFFactor(FunctionFactorType.atk_power_int, 12);
        (config.stageBuffList, config.usedHeroHash, config.strategyBtnCooltime) = ([(7, 7.5f)], [3], 12);
        config.dmgHealStatisticDic[3] = new HeroHealDmgSumInfo { heroId = 3, givDmgSum = 99 };

        foreach (var (index, hero) in config.heroesInfoArr.OfType<SpawnHeroInfo>().Index())
            config.heroesRetainInfoDic[hero.heroId] = new HeroRetainedInfo { id = hero.heroId, hp = 100 * index, gage = index };

        Assert.Throws<InvalidOperationException>(() => CBattleSceneConfig.CreateWithSavedDataRecovery(config.StageId));
        store.AddSaveData(BattleSaveData.Key, CBattleSceneConfig.CreateSaveDataFromBattleConfig(config));
        game.Pilot.Finish(store.SendSaveProtocol());
        game.Pilot.Finish(store.SendLoadProtocol());

        Assert.Equal(GameJson.Serialize(config), GameJson.Serialize(CBattleSceneConfig.CreateWithSavedDataRecovery(config.StageId)));
    }

    [Fact]
    public void Heroes_walk_into_the_next_stage_as_they_left_the_last_and_the_fallen_stay_behind()
    {
        using var loop = new GameLoop();
        var pilot = new Pilot(loop);
        using var log = new LogRecorder();
        Tables.LoadPackaged();
        var node = Tables.CampaignAdvStageTable13.Values.First(row => row.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.PROGRESS).adv_stage_id;
        var buff = Tables.SkillEffectOperationTable.Values.First(row => row.operation_key == "def_power_mul" && row.operation_value > 0);
        var config = new CBattleSceneConfig { StageId = node, heroesInfoArr = ExpectedSquads.Load().For(node), Seed = 1 };
        var (hurt, fallen) = (config.heroesInfoArr[0]!.heroId, config.heroesInfoArr[2]!.heroId);
        config.heroesRetainInfoDic[hurt] = new HeroRetainedInfo { id = hurt, hp = 777, gage = 4 };
        config.heroesRetainInfoDic[fallen] = new HeroRetainedInfo { id = fallen, hp = 0 };
        config.stageBuffList = [(buff.parent_id, 2)];

        var battle = new BareBattle(config).Field.Battle;
        var hero = battle.HeroBySlotList[0]!;
        pilot.RunUntil(() => battle.State == BattleManager.GameState.Playing);

        Assert.Equal(0, Vector3.Distance(hero.Position, hero.originalSpawnedPosition), 0.3f);
        Assert.Equal((777, 4), (hero.CurrentHP, MathF.Round(hero.activeSkillArr[0].remainingCoolTime)));
        Assert.DoesNotContain(battle.EntityList, unit => unit.baseTableID == fallen);
        Assert.Equal(0, CBattleSceneConfig.CreateFromCurrentState().heroesRetainInfoDic[fallen].hp);

        pilot.RunUntil(() => hero.statContainer.GetFactorInt(FunctionFactorType.def_power_mul) == 0);
        Assert.Equal(2, battle.PassedTimeSeconds, 0.1f);
        Assert.Empty(log.Errors.Concat(log.Warnings));
    }
}
