using Kav.App;
using Kav.Features.Adventure;
using Kav.Features.Campaign;
using Kav.Features.Tutorial;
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
    private bool _isLeaving;

    public BattleField Field { get; private set; } = null!;

    /// <summary>What is fought: the stage, or a node of its adventure.</summary>
    private int stageID => _node?.adv_stage_id ?? origStageID;

    private int origStageID => _stage.stage_id;

    private BattleManager Battle => Field.Battle;

    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        if (!CSceneModel.Current.TryGetParam<CBattleSceneConfig>(out var given) || given is null)
            return false;

        if (await this.Send(new CReportStartBattleProtocolParameter { stage_id = given.StageId }) is not { } start)
            return false;

        var nodes = Tables.CampaignAdvStageTable13;
        (config, _node) = (given, nodes[given.StageId] ?? nodes[CUserInfo.Instance.GetStageIdForBattle(given.StageId)]);
        _stage = Tables.CampaignStageTable13.Require(_node?.stage_id ?? config.StageId);
        Field = new BattleField(config, stageID, 1 + start.adjust_value, AdventureLeg.Of(stageID, config.AdventureTimeLeft));

        mainHUD = UiManager.Instance.OpenPanel<Battle_Main>();
        UiManager.Instance.SetBattleHUD(mainHUD);
        mainHUD.InitWithStageID(origStageID, _node?.adv_stage_id ?? -1, CUserInfo.Instance.HasUserClearedStage(stageID));
        mainHUD.Exits = this;
        mainHUD.Hide();
        return true;
    }

    public override void EnterScene(SceneType sceneType) => TaskEnterScene().Forget();

    public void OnNextClicked()
    {
        var next = CampaignRoad.After(origStageID)!.stage_id;
        CLogManager.Instance.SendActionLog("BATTLE", "RESULT", "OnNextStageClick", $"NextStageID:{next}");
        Leave(() => CampaignRoad.Fight(next));
    }

    /// <summary>The same squad tries again; an adventure from its start.</summary>
    public void OnRetryClicked()
    {
        ForgetAdventure();
        Fight(new CBattleSceneConfig { StageId = origStageID, heroesInfoArr = config.heroesInfoArr });
    }

    public void OnExitClicked()
    {
        ForgetAdventure();
        Leave(() => CSceneModel.Current.SetNextScene(SceneType.Lobby));
    }

    // Not waited for: the player leaves whether the server answers or not.
    private void ForgetAdventure()
    {
        if (_node is not null)
            CAdventureSaveManager.Instance.SendResetProtocol().Forget();
    }

    private async Task TaskEnterScene()
    {
        try
        {
            EntryTutorialManager.Instance.OnInGameInit();
            await OnGameStartedSequence();
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Fault(fault, $"Stage {stageID}");
            PutHudAway();
            Battle.AbortGameAndCleanup();

            var (title, text) = (Words.Of("BATTLE_TROUBLE_TITLE"), Words.Of("BATTLE_TROUBLE"));
            await UiManager.Instance.DisplaySystemDialogAsync(title, text, "BATTLE_TO_LOBBY").For(this);
            OnExitClicked();
        }
    }

    private async Task OnGameStartedSequence()
    {
        var isStory = Battle.VictoryCondition == VictoryCondition.CutEvent;
        await PlayEntryCutScene();
        SoundManager.Instance.PlayMusic(BattleMusic.Calm);

        if (!isStory)
            await ShowTitle();

        var result = isStory ? BATTLE_STATE_TYPE_12.Win : await Play();
        var isWin = result == BATTLE_STATE_TYPE_12.Win;
        PutHudAway();

        if (await ProceedReport(result) is not { } reply)
            return;

        SoundManager.Instance.PlayMusic(BattleMusic.Lively);

        if (!isStory)
            await (isWin ? Battle_ResultIntro.Open().ShowVictory() : Battle_ResultIntro.Open().ShowDefeat());

        if (isWin)
            (await PlayVictoryCutScene())?.Destroy();

        if (isWin && _node is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.FINISH, next_id: [var next, ..] })
            ContinueAdventure(next);
        else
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
        Object.Add(new BattleMusic(Battle));

        mainHUD.Visualize();
        return Field.Play();
    }

    private void PutHudAway()
    {
        Time.Scale = 1;
        UiManager.Instance.CloseAllPopup();
        mainHUD.StopVignette();
        mainHUD.Hide();
    }

    private void ContinueAdventure(int nextNode)
    {
        Battle.RemoveStageBuffsThatNotLastingToNextStage();
        var carried = CBattleSceneConfig.CreateFromCurrentState(nextNode);
        carried.AdventureTimeLeft = Battle.BattleTimeLimitSecondsInt;
        Fight(carried);
    }

    private void Fight(CBattleSceneConfig next) => Leave(() => CSceneModel.Current.SetNextScene(SceneType.Battle, next));

    private void Leave(Action switchScene)
    {
        if (_isLeaving)
            return;

        _isLeaving = true;
        PutHudAway();
        Battle.AbortGameAndCleanup();
        switchScene();
    }
}
