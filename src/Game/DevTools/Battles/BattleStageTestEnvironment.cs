using Engine.Animation;
using Engine.Graphics;
using Kav.Assets;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Battle.Units.Looks;
using Kav.Sound;
using Kav.Ui.Battle;

namespace Kav.DevTools.Battles;

/// <summary>
/// Fights a battle in a scene that was opened on its own, without login or server: a stage of the tables, or the slots and monsters
/// that stand below it in the scene.
/// </summary>
public sealed partial class BattleStageTestEnvironment : MonoBase
{
    public const string Address = "scenes/BattleTestScene";

    private const int TestMapMusic = 18201008;

    private static readonly Vector3 TestMapEye = new(0, 14, -4);
    private static readonly Vector3 TestMapMiddle = new(0, 0, 16);

    public string environmentKey = CStandaloneManager.DefaultEnvironment;

    /// <summary>-1 builds the battle from the scene's containers.</summary>
    public int stageID = BattleField.NoStage;

    /// <summary>Whether the arena is loaded. If not, the fight is on bare ground.</summary>
    public bool shouldLoadMapResource = true;

    /// <summary>The squad in the older layout of ten slots, of which every second one counts.</summary>
    public TestEnvHeroData?[] heroArr = [];

    /// <summary>Fights nothing, for a look at the map.</summary>
    public bool doNothingOnStartup;

    /// <summary>The size of the field when there is no stage.</summary>
    public AreaRestrictType mapColliderType = AreaRestrictType._20_50;

    /// <summary>The arena when there is no stage.</summary>
    public string MapId = "";

    private int origStageID = BattleField.NoStage;
    private bool isAdventure;
    private bool isAdventureEnter;
    private Battle_Main mainHUD = null!;
    private GizmoView? _gizmos;

    public static BattleStageTestEnvironment? Instance => BattleService<BattleStageTestEnvironment>.Instance;

    public static bool IsBattleSceneTestMode => Instance != null;

    /// <summary>The battle's field; null until the tables are there.</summary>
    public BattleField? Field { get; private set; }

    private static Lasting Kept => GameLoop.Current.Service<Lasting>();

    private static BattleManager Battle => BattleManager.Instance;

    public static SpawnHeroInfo?[] ConvertToOldSpawnHeroData(TestEnvHeroData?[] slots) =>
    [
        .. Enumerable.Range(0, Limits.SquadSize).Select(slot => slots.ElementAtOrDefault(slot * 2 + 1) is { heroID: not 0 } hero
            ? new SpawnHeroInfo { heroId = hero.heroID, heroLevel = hero.heroLv, personaId = hero.personaID, personaLevel = hero.personaLv }
            : null),
    ];

    public async Task OnBattleInitialize()
    {
        var config = Kept.config ??=
            new CBattleSceneConfig { StageId = stageID, heroesInfoArr = ConvertToOldSpawnHeroData(heroArr), strategyBtnCooltime = 0 };

        stageID = origStageID = config.StageId;
        Log.Warning($"StageID={stageID}");
        await CStandaloneManager.Instance.OnLoad(forceReloadTables: true, environmentKey, AddressableLabel.Battle).For(this);

        Field = stageID == BattleField.NoStage ? BuildFromScene(config) : BuildFromTables(config);
        SoundManager.Instance.SetMusicSource(ContentType.Battle, stageID == BattleField.NoStage ? TestMapMusic : stageID);
        SceneManager.Current.FindFirst<Arena>()?.Object.SetActive(shouldLoadMapResource);
        Battle.OnMonsterKilledAsObservable
            .Subscribe(id => AdventureStageModel.Current?.FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS, id))
            .AddTo(this);

        mainHUD = UiManager.Instance.OpenPanel<Battle_Main>();
        UiManager.Instance.SetBattleHUD(mainHUD);

        if (stageID == BattleField.NoStage)
            mainHUD.InitWithTestScene();
        else
            mainHUD.InitWithStageID(origStageID, isAdventure ? stageID : -1, didClearStageBefore: false);

        mainHUD.Hide();
        OnGameStartedSequence().Forget();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (BattleService<BattleStageTestEnvironment>.Instance, BattleTestMode.IsOn) = (this, true);

        // A trial shows all there is to see, whatever the player has chosen.
        StageLook.Current.Shadows = true;
    }

    protected override void OnStarted()
    {
        if (doNothingOnStartup)
            ShowMap();
        else
            OnBattleInitialize().Forget();
    }

    protected override void OnUpdate()
    {
        if (InputState.Current.IsHeld(Key.P) && InputState.Current.IsHeld(Key.I))
            Time.Scale = 0;

        if (!InputState.Current.WasPressed(Key.G))
            return;

        if (_gizmos == null)
            _gizmos = GizmoView.Create();
        else
            _gizmos.Object.Destroy();
    }

    // The environment of the next stage may be there already.
    protected override void OnDestroyed()
    {
        BattleTestMode.IsOn = Instance != null && Instance != this;
        base.OnDestroyed();
    }

    private void ShowMap()
    {
        Gallery.SampleFight.AddCamera(TestMapEye, TestMapMiddle);

        if (BattleAreaRestriction.SizeOf((int)mapColliderType) is { } size)
            Arena.Create($"arena/{MapId}", size);

        if (Object.InChildren<MapMonsterSpawnContainer>() is not { printPreview: true } map)
            return;

        foreach (var unit in map.UnitsToPrint)
        {
            var model = CharacterModel.Build(EntityType.Monster, Tables.MonsterBasicTable.Require(unit.monsterID).repository);
            (model.Position, model.Yaw) = (unit.Object.Position, unit.Object.Yaw);
            var ai = model.Get<CharacterAI>()!;
            ai.InitAI(model.InChildren<Animator>(includeInactive: true)!);
            new SceneObject("Shadow").Add<SimpleShadow>().SetActive(ai);
            model.SetActive(true);
        }
    }

    private BattleField BuildFromScene(CBattleSceneConfig config)
    {
        var map = new CampaignStageBattleMap15Data
        {
            stage_id = BattleField.NoStage,
            map_id = MapId,
            map_collider = (int)mapColliderType,
            stage_victory_condition = VictoryCondition.Extermination,
            hero_slot_data = Container<MapHeroSlotContainer>().ToJson(isPretty: false),
        };

        return new BattleField(config, map, MapMonsterSpawnContainer.CSVToSpawnData(Container<MapMonsterSpawnContainer>().ToCSV(), out _));

        T Container<T>() where T : Component =>
            Object.InChildren<T>() ?? throw new InvalidDataException($"A battle without a stage needs a {typeof(T).Name}.");
    }

    private BattleField BuildFromTables(CBattleSceneConfig config)
    {
        var nodes = Tables.CampaignAdvStageTable13;
        var node = nodes[stageID] ?? nodes.FindByStageId(stageID).FirstOrDefault(row => row.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.START);
        stageID = node?.adv_stage_id ?? stageID;

        // A node from the middle of an adventure that is not running is fought alone, in a trial's time.
        if (node is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.START } && AdventureStageModel.Current is null)
        {
            var field = new BattleField(config, stageID, adventure: AdventureLeg.Of(stageID));

            origStageID = node.stage_id;
            field.Battle.SetupTimeTest();
            return field;
        }

        BattleScene.InitAdventure(stageID, out isAdventure, out isAdventureEnter, out origStageID);
        return new BattleField(config, stageID, adventure: AdventureLeg.Of(stageID, AdventureStageModel.Current));
    }

    /// <summary>What outlives the reloading of the scene.</summary>
    private sealed class Lasting
    {
        public CBattleSceneConfig? config;
        public EnvTableLoadState loadTableState;
    }
}

/// <summary>One slot of a test squad; with the hero 0 it is empty.</summary>
public sealed class TestEnvHeroData
{
    public int heroID;
    public int heroLv;
    public int personaID;
    public int personaLv;
}

/// <summary>The sizes of a battle's field, as width and length.</summary>
public enum AreaRestrictType { None, _20_50, _30_50, _50_70 }
