using Kav.Assets.Data;
using Kav.Battle.Adventure;
using Kav.Battle.Units.States;
using Kav.Battle.Units.Tactics;
using Kav.Features.CutEvents;
using Kav.Sound;
using Kav.Ui.Battle;

namespace Kav.Battle.Scene;

/// <summary>A battle as the player meets it: reported to the server, with title, HUD and music, up to the result and the way on.</summary>
public sealed partial class BattleScene : CSceneBase, IBattleExits
{
    private CBattleSceneConfig config = null!;
    private CampaignStage13Data _stage = null!;
    private CampaignAdvStage13Data? _node;
    private Battle_Main mainHUD = null!;

    public BattleField Field { get; private set; } = null!;

    /// <summary>What is fought: the stage, or a node of its adventure.</summary>
    private int stageID => _node?.adv_stage_id ?? origStageID;

    private int origStageID => _stage.stage_id;

    private BattleManager Battle => Field.Battle;

    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        if (!CSceneModel.Current.TryGetParam<CBattleSceneConfig>(out var given) || given is null)
            throw new InvalidOperationException("A battle needs a squad and a stage.");

        if (await this.Send(new CReportStartBattleProtocolParameter { stage_id = given.StageId }) is not { } start)
            return false;

        CLogger.Log("battle start adjust_value={0}", start.adjust_value);
        var nodes = Tables.CampaignAdvStageTable13;
        (config, _node) = (given, nodes[given.StageId] ?? nodes[CUserInfo.Instance.GetStageIdForBattle(given.StageId)]);
        InitAdventure(_node?.adv_stage_id ?? config.StageId, out var isAdventure, out _, out var mainStageId);
        (_stage, _adventure) = (Tables.CampaignStageTable13.Require(mainStageId), isAdventure ? AdventureStageModel.Current : null);
        await Task.WhenAll(
            Records.Fetch(UnitController.Folder, StrategyTemplate.Address, CutEventSystemManager.Folder),
            FighterAssets.Fetch(config, stageID)).For(this);
        Field = new BattleField(config, stageID, 1 + start.adjust_value, AdventureLeg.Of(stageID, _adventure));
        Battle.OnMonsterKilledAsObservable
            .Subscribe(monsterId => _adventure?.FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS, monsterId)).AddTo(this);

        // Frames of their own for the field, the HUD and the tactics' ground, so that the cover goes on moving.
        await this.NextFrame();
        mainHUD = UiManager.Instance.OpenPanel<Battle_Main>();
        UiManager.Instance.SetBattleHUD(mainHUD);
        mainHUD.InitWithStageID(origStageID, _node?.adv_stage_id ?? -1, CUserInfo.Instance.HasUserClearedStage(stageID));
        mainHUD.Exits = this;
        mainHUD.Hide();

        await this.NextFrame();
        MapBlockedVisualizer.Instance.CreateBigMesh();
        return true;
    }

    public override void EnterScene(SceneType sceneType) => TaskEnterScene().Forget();

    private async Task TaskEnterScene()
    {
        try
        {
            config.Lesson?.OnInGameInit();
            await OnGameStartedSequence();
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Fault(fault, $"Stage {stageID}");
            PutHudAway();
            Battle.AbortGameAndCleanup();

            var (title, text) = (Words.Of("BATTLE_TROUBLE_TITLE"), Words.Of("BATTLE_TROUBLE"));
            await UiManager.Instance.DisplaySystemDialogAsync(title, text, "BATTLE_TO_LOBBY").For(this);
            OnSaveAndExitClicked();
        }
    }

    private async Task OnGameStartedSequence()
    {
        var isStory = Battle.VictoryCondition == VictoryCondition.CutEvent;
        await PlayEntryCutScene();
        SoundManager.Instance.PlayMusic(MusicState.Whole);

        if (!isStory)
            await ShowTitle();

        var result = isStory ? BATTLE_STATE_TYPE_12.Win : await Play();
        var isWin = result == BATTLE_STATE_TYPE_12.Win;
        PutHudAway(Battle_Main.FadeSeconds);

        if (isWin && !isStory)
            Battle.Cheer().Forget();

        if (await ProceedReport(result) is not { } reply)
            return;

        await SettleAdventure(isWin);
        SoundManager.Instance.PlayMusic(MusicState.Quiet);

        if (!isStory)
        {
            var banner = Battle_ResultIntro.Open();
            await (isWin ? banner.ShowVictory(HasNextLeg, RewardsWithoutResult(reply)) : banner.ShowDefeat());
        }

        var comic = isWin ? await PlayVictoryCutScene() : null;

        if (isWin && HasNextLeg)
        {
            await ContinueAdventure(comic);
            return;
        }

        comic?.Destroy();
        await ShowResultPopup(result, reply);
    }

    private async Task ShowTitle()
    {
        if (Field.Adventure is { IsFirst: false })
            return;

        var intro = Popup_BattleIntro.Open(BattleWords.GoalOf(Battle));
        var (name, number) = (BattleWords.NameOf(_stage), _stage.title3);

        await (_node is not null ? intro.ShowAdventureTitle(name, number)
            : _stage.stage_type == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE ? intro.ShowSpecialTitle(name, number)
            : intro.ShowNormalTitle(name, number));

        UiManager.Instance.ClosePopupWithFade(intro);
    }

    private Task<BATTLE_STATE_TYPE_12> Play()
    {
        Field.GettingReady += mainHUD.ShowStartText;
        Field.Started += mainHUD.HandOverToPlayer;

        mainHUD.Visualize();
        return Field.Play();
    }

    private void PutHudAway(float duration = 0)
    {
        Time.Scale = 1;
        UiManager.Instance.CloseAllPopup();
        mainHUD.StopVignette();
        mainHUD.OnHide(duration);
    }
}
