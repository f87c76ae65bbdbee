/*
 * Plays the changes of entered and cleared stages, and handles the player's choice of the next
 * one. FollowAdventure ties the model's events to PlayChangesSeq, OnSelection and Redraw. A choice
 * passes from OnSelection through the model's ChooseAdvStage to PlaySelectionStageEffect, which
 * plays the entry changes between its two notifications. The model's EndPlaySeq is the gate
 * between them: PlayArrival lowers it, the sequence of a cleared stage raises it at its end, and
 * no choice is carried out while it is down.
 */
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Sound;
using static Kav.Data.ADV_STAGE_CHANGES_TYPE_13;
using static Kav.Data.ADV_STAGE_SITUATION_TYPE_13;

namespace Kav.Features.Adventure;

// The selecting form: the changes of a won or entered stage, step by step on unscaled time, and the pick between them.
public sealed partial class CMinimapManager
{
    private const float PinSeconds = 0.7f;

    /// <summary>Milliseconds after each step of a change sequence.</summary>
    public int MinimapSeqDelayTime = 500;

    private readonly Subject<int> m_OnMoveToSelectionStage = new();
    private readonly Subject<int> m_OnStartMoveToSelectionStage = new();
    private readonly Subject<Unit> _saved = new();

    /// <summary>Whether a won stage's sequence ends with a save; a minimap that is only tried out has no run to keep.</summary>
    public bool SavesRun { get; set; } = !BattleTestMode.IsOn;

    /// <summary>A chosen stage whose entry changes have been played.</summary>
    public Observable<int> ObserveMoveToSelectionStage() => m_OnMoveToSelectionStage;

    /// <summary>A chosen stage whose entry changes begin.</summary>
    public Observable<int> ObserveStartMoveToSelectionStage() => m_OnStartMoveToSelectionStage;

    /// <summary>The server has taken the run's save.</summary>
    public Observable<Unit> ObserveSaved() => _saved;

    public async Task PlayChangesSeq(int advStageId, ADV_STAGE_SITUATION_TYPE_13 type)
    {
        if (AdventureStageModel is not { } model)
            return;

        // A lookup answers a missing number with an empty group, so steps[0] needs no check when
        // no change has play_seq 0.
        var steps = AdventureStageModel.ChangesOf(advStageId, type).ToLookup(change => change.play_seq);

        if (type == STAGE_ENTER)
            await PlayArrival(advStageId);

        // Step 0 goes into the model without animation, and has to do so before RefreshMinimap,
        // which draws from the model.
        foreach (var change in steps[0])
            model.ApplyChangesAdvStage(change);

        RefreshMinimap(advStageId, type);

        if (type == STAGE_CLEAR)
            MarkersOf(advStageId).ForEach(marker => marker.LightUp());

        await this.Delay(500, Clock.Unscaled);

        // Steps are numbered without gaps: one beyond their count is not played.
        for (var step = 1; step <= steps.Count(changes => changes.Key > 0); step++)
        {
            // The changes of one step play together. With play_seq values 0, 1, 1 and 2 there are
            // two groups above 0, so the loop plays step 1 with two changes and then step 2 with
            // one.
            foreach (var change in steps[step])
                PlaySeq(change);

            await this.Delay(MinimapSeqDelayTime, Clock.Unscaled);
        }

        if (type != STAGE_CLEAR)
            return;

        // Choices open only after SaveRun returns, whether the run was saved, the player went on
        // without saving or the session is ending.
        await SaveRun();
        model.EndPlaySeq = true;
    }

    public void PlaySeq(CampaignAdvStageChanges13Data change)
    {
        // Applied once, outside the loop over markers, so a change whose stage has no marker still
        // reaches the model.
        AdventureStageModel.ApplyChangesAdvStage(change);

        foreach (var marker in MarkersOf(change.uid))
        {
            switch (change.changes)
            {
                case SHOW_SUB_STAGE: marker.ComeIntoView(); break;
                case SHOW_MONSTER_ICON or SHOW_ITEM_ICON or SHOW_EVENT_ICON: marker.SetIcon(change.uid2, "in"); break;
                case HIDE_MONSTER_ICON or HIDE_ITEM_ICON or HIDE_EVENT_ICON: marker.SetIcon(change.uid2, "out"); break;
                case SHOW_EFFECT: marker.SetEffect(change.uid2, "in"); break;
                case HIDE_EFFECT: marker.SetEffect(change.uid2, "out"); break;
                case SHOW_BOSS_ICON: marker.SetIcon(change.uid2, "Boss_In"); break;
                case HIDE_BOSS_ICON: marker.SetIcon(change.uid2, "Boss_Out"); break;
                case SET_END_STAGE:
                    marker.SetBg(MINIMAP_STAGE_BG_TYPE.End);
                    marker.PlayBg("in");
                    break;
            }

            // Only these changes make a sound, once for each marker; hiding something and
            // SHOW_SUB_STAGE stay silent.
            if (change.changes is SHOW_MONSTER_ICON or SHOW_ITEM_ICON or SHOW_EVENT_ICON or SHOW_BOSS_ICON or SHOW_EFFECT or SET_END_STAGE)
                Sounds.Play(change.changes == SHOW_BOSS_ICON ? "roar.small" : "ui.new");
        }
    }

    public async Task PlaySelectionStageEffect(int stageId)
    {
        CLogger.Log("SelectionStage StageId={0}", stageId);
        UiManager.Instance.GetPanel<Panel_MinimapSelect>()?.SetDisableButton();

        // Held until the method ends, even by an exception, so the lock spans the entry sequence
        // and both notifications.
        using var busy = EventSystemScope.Lock();
        m_OnStartMoveToSelectionStage.OnNext(stageId);
        await PlayChangesSeq(stageId, STAGE_ENTER);
        m_OnMoveToSelectionStage.OnNext(stageId);
    }

    /// <summary>Saves the run. If that fails the player may try again, or play on.</summary>
    public async Task SaveRun()
    {
        // Repeats until a save succeeds, the session is ending or the player declines another try.
        // With SavesRun false nothing is saved and no dialog appears.
        while (SavesRun)
        {
            if (await AdventureStageModel.SaveAdventureStatus().For(this))
            {
                _saved.OnNext(Unit.Default);
                return;
            }

            // The next login saves it.
            if (CGameNetwork.Instance.IsEndingSession)
                return;

            var key = CGameNetwork.IsOffline ? "ADVENTURE_SAVE_FAILED" : "ADVENTURE_SAVE_KEPT";
            var (title, text) = (Words.Of($"{key}_TITLE"), Words.Of(key));

            if (!await UiManager.Instance.DisplaySystemDialogAsync(title, text, "ADVENTURE_SAVE_AGAIN", "ADVENTURE_SAVE_SKIP").For(this))
                return;
        }
    }

    private List<CMinimapStagePresenter> MarkersOf(int advStageId) => m_StageList.FindAll(marker => marker.AdvStageId == advStageId);

    private void FollowAdventure()
    {
        var model = AdventureStageModel;

        model.ObserveEnterStage().Subscribe(id => PlayChangesSeq(id, STAGE_ENTER).Forget()).AddTo(this);
        model.ObserveClearStage().Subscribe(id => PlayChangesSeq(id, STAGE_CLEAR).Forget()).AddTo(this);
        model.ObserveSelectionStage().Subscribe(OnSelection).AddTo(this);
        model.ObserveRefreshMinimap().Subscribe(_ => Redraw()).AddTo(this);
    }

    private void OnSelection(int stageId)
    {
        var model = AdventureStageModel;

        // Matches two or more next stages and takes the first as the purple, left way. For next
        // stages 4 and 7, choosing 4 shows the purple texts and 7 the green ones. With one next
        // stage or none there is nothing to confirm, so Go runs at once.
        if (AdventureStageModel.GetNextAdvStagesByAdvStageId(model.CurrentAdvStageId) is not [var purple, _, ..])
        {
            Go();
            return;
        }

        UiManager.Instance.DisplayDialog(
            Words.Of(stageId == purple ? "ADVENTURE_WAY_LEFT" : "ADVENTURE_WAY_RIGHT"),
            Words.Of(stageId == purple ? "COMMON_MINIMAP_POPUP_PURPLE_PATH_TEXT" : "COMMON_MINIMAP_POPUP_GREEN_PATH_TEXT"),
            MessageBoxInfo.UsualSize, Words.Of("COMMON_MINIMAP_CONFIRM_TEXT"), Words.Of("COMMON_CANCEL_TEXT"), Go);

        void Go()
        {
            // Checked when the choice is carried out, not when the dialog opens, because the
            // minimap may be gone or the gate lowered by then.
            if (this == null || !model.EndPlaySeq)
                return;

            model.ChooseAdvStage(model.CurrentAdvStageId, stageId);
            PlaySelectionStageEffect(stageId).Forget();
        }
    }

    private async Task PlayArrival(int advStageId)
    {
        // Lowered before the first await, so that no other choice gets through while the pin is on
        // its way.
        AdventureStageModel.EndPlaySeq = false;
        PlayPinPointMove(PinSeconds);
        Sounds.Play("ui.swipe");
        // Waits as long as the hop lasts, so the outlines change once the pin has arrived.
        await this.DelaySeconds(PinSeconds, Clock.Unscaled);

        foreach (var marker in m_StageList)
            marker.PlayOutLine(marker.AdvStageId == advStageId ? "hit" : "out");

        await this.Delay(1000, Clock.Unscaled);
    }
}
