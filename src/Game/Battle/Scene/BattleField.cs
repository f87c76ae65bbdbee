using Engine.Graphics;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Battle.Units.Steering;
using Kav.Battle.Units.Tactics;

namespace Kav.Battle.Scene;

/// <summary>
/// One battle from its set-up to its outcome, without a screen or a server. The battle scene dresses it; tests run it bare.
/// </summary>
public sealed class BattleField
{
    public const int NoStage = -1;

    /// <summary>Sets everything up, with the heroes hidden and time standing still until <see cref="Play"/>.</summary>
    /// <param name="stageId">The stage or adventure node to fight.</param>
    public BattleField(CBattleSceneConfig config, int stageId, float monsterAtkMultiplier = 1, AdventureLeg? adventure = null)
        : this(config, MapOf(stageId), null, monsterAtkMultiplier, adventure) { }

    /// <summary>Sets up a battle that need not be in any table: with the stage id -1 it has a trial's time and no stage buff.</summary>
    /// <param name="config">Who fights.</param>
    /// <param name="stage">Arena, size of the field, camera, hero slots and goal.</param>
    /// <param name="waves">Without any, the rows of the map's spawn group.</param>
    /// <param name="monsterAtkMultiplier">The server's adjustment.</param>
    /// <param name="adventure">Null outside an adventure.</param>
    public BattleField(
        CBattleSceneConfig config, CampaignStageBattleMap15Data stage, IReadOnlyList<CampaignMonsterSpawnData>? waves,
        float monsterAtkMultiplier = 1, AdventureLeg? adventure = null)
    {
        (Config, Adventure) = (config, adventure);

        // Units of an earlier battle would bring their past into this one.
        PoolingManager.Instance.ClearPooling();

        if (config.Seed is { } seed)
            Dice.Rules.Reseed(seed);

        Battle = AddServices();
        Battle.Lesson = config.Lesson;
        Battle.PreloadResources();
        BuildGround(stage);
        SetUpWaves(stage, waves, monsterAtkMultiplier);
        SetUpHeroes(stage);

        Battle.MonsterPreSpawnIfNecessary();
        StrategyTemplate.Instance.Init();
        CustomTimeManager.Instance.PushGlobalPause();
    }

    public CBattleSceneConfig Config { get; }

    public AdventureLeg? Adventure { get; }

    public BattleManager Battle { get; }

    /// <summary>
    /// Whole seconds, for the result. An adventure's are those of the clock on the screen, by which its missions in time are judged.
    /// </summary>
    public int PassedSeconds => Adventure is null ? (int)Battle.singlePassedTimeSeconds : Battle.PassedTimeSecondsInt;

    /// <summary>The heroes stand, and the fight is <see cref="BattleTimings.StartText"/> away.</summary>
    public event Action? GettingReady;

    /// <summary>The player may act from now on.</summary>
    public event Action? Started;

    private SceneObject Root { get; } = new("Battle");

    public async Task<BATTLE_STATE_TYPE_12> Play()
    {
        // From here on everything is counted in steps, however long the title before it took.
        await Battle.NextTurn(Clock.Stepped);
        CustomTimeManager.Instance.PopGlobalPause();

        await Battle.AppearHeroSequence(Adventure is not null, Adventure is { IsFirst: true });
        await Battle.DelaySeconds(BattleTimings.HeroesAppear, Clock.Stepped);
        GettingReady?.Invoke();
        await Battle.DelaySeconds(BattleTimings.StartText, Clock.Stepped);

        CameraManager.Instance.ReturnToMainMode();
        Battle.ApplyStageBuff();
        Battle.ApplyCurrentSpeedSettingToGame();
        Started?.Invoke();
        return await Battle.GamePlaySequence();
    }

    internal static CampaignStageBattleMap15Data MapOf(int stageId) => Tables.CampaignStageBattleMapTable15[stageId]
        ?? throw new InvalidDataException($"stage_id:{stageId}가 campaign_stage_battle_map_table_1.5에 존재하지 않습니다.");

    // The time manager first: whatever is enabled before it would never be paused.
    private BattleManager AddServices()
    {
        Add<CustomTimeManager>();
        Add<BattleAreaRestriction>();
        Add<CharacterEntityManager>();
        Add<RTSBoidSystem>();
        Add<CameraManager>();
        Add<SkillIndicatorFactory>();
        Add<StrategyTemplate>();
        Add<MapBlockedVisualizer>();
        return Add<BattleManager>();

        T Add<T>() where T : Component, new() => new SceneObject(typeof(T).Name, Root).Add<T>();
    }

    private void BuildGround(CampaignStageBattleMap15Data stage)
    {
        var area = BattleAreaRestriction.Instance;
        area.InitWithStageType(stage.map_collider);
        Arena.Create($"arena/{stage.map_id}", new Vector2(area.width, area.height), Root);
        CameraManager.Instance.mainMode = (CameraMode)(stage.stage_battle_camera + 1);
    }

    private void SetUpWaves(CampaignStageBattleMap15Data stage, IReadOnlyList<CampaignMonsterSpawnData>? waves, float monsterAtkMultiplier)
    {
        Battle.monsterAtkMultiplier = monsterAtkMultiplier;
        Battle.SetupWaveData(waves ?? [.. Tables.CampaignMonsterSpawnTable.FindByGroup(stage.spawn_group_id)]);
        Battle.SetVictoryCondition(stage.stage_victory_condition, stage.stage_victory_value1, stage.stage_victory_value2);
        Battle.SetupSpeed();

        if (stage.stage_id == NoStage)
            Battle.SetupTimeTest();
        else if (Adventure is null)
            Battle.SetupTimeByStageID(stage.stage_id);
        else
            Battle.SetupTime(Adventure.TimeLimit, Adventure.TimeLeft);

        Battle.PreloadAllMonsters();
    }

    private void SetUpHeroes(CampaignStageBattleMap15Data stage)
    {
        Battle.strategyPassedTime = Config.strategyBtnCooltime;
        Battle.SetupHeroSlotData(MapHeroSlotContainer.HeroSlotJsonToDic(stage.hero_slot_data));
        Battle.SetupHeroSpawnData(Config.heroesInfoArr);
        Battle.SetupHeroSpawnHeroRetainData(Config.heroesRetainInfoDic);
        Battle.SetupUsedHeroIDHash(Config.usedHeroHash);
        Battle.SetupDmgHealStatisticDic(Config.dmgHealStatisticDic);
        Battle.SetupStageBuff(Config.stageBuffList);

        if (stage.stage_id != NoStage)
            Battle.AddStageBuffByStageIDIfExists(stage.stage_id);

        Battle.SpawnHeroes();
        Battle.CreateInitialHeroesBattleRecordInfo();

        CameraManager.Instance.SyncCameraToHeroCenterPos();
        CameraManager.Instance.InitCamera();
        Battle.HideHeroes();
    }
}

/// <summary>What a battle must know of the adventure whose stage it is. Times are in seconds.</summary>
public sealed record AdventureLeg(bool IsFirst, float TimeLimit, float TimeLeft)
{
    /// <summary>Finds the leg that a stage is; null for one that is no node of an adventure.</summary>
    /// <param name="adventure">The run that the node is part of; without one, a run that has only just begun.</param>
    public static AdventureLeg? Of(int stageId, AdventureStageModel? adventure = null)
    {
        if (Tables.CampaignAdvStageTable13[stageId] is not { } node)
            return null;

        if (adventure is null)
            (adventure = new AdventureStageModel()).SetupAdventure(node.stage_id);

        var left = adventure.GetBattleTimelimit(stageId);
        var limit = adventure.KeepTimelimit ? adventure.BaseRemainLimitTime : left;
        return new AdventureLeg(node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.START, limit, left);
    }
}
