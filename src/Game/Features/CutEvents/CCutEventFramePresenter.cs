using Kav.Assets.Data;

namespace Kav.Features.CutEvents;

/// <summary>What brings in the cut after the current one.</summary>
public enum CUT_PROGRESS_TYPE_13
{
    NONE,
    TOUCH,
    TIME_OR_TOUCH,
}

/// <summary>Runs the queue of a comic's cuts: each comes in after a touch or its time, and a skip runs through the rest.</summary>
/// <remarks>A touch or a key, the skip and a timer each start an advance of their own, so several can be under way at once.</remarks>
public sealed partial class CCutEventFramePresenter : Presenter<ICutEventFrameView>, IPressHandler, IStoryKeys
{
    private readonly Queue<CutEventIntegrationTable13Data> m_CutQueue = [];
    private readonly Subject<int> m_OnAllCutEndEvent = new();
    private readonly Subject<Unit> m_OnSkipBtnPressed = new();
    private CutEventConfig13Data m_CutEventConfigData = null!;
    private int m_EventId;
    private bool m_SkipEvents;
    private bool m_isWait;
    private CUT_PROGRESS_TYPE_13 m_CurrentCutProgressType;
    private bool m_IsCurrentCutTouched;
    private CancellationTokenSource? m_NextCutCancellationTokenSource;
    private CutEventIntegrationTable13Data? m_LastCutData;

    // Set from the start of an advance until its speech is complete: a touch in that time only hurries the typing.
    private bool m_PreventSkip;

    /// <summary>While set, no further cut comes in and the comic does not end.</summary>
    public bool paused { get; set; }

    public bool SetActiveBG { set => View.SetActiveBG = value; }

    public Observable<int> ObserveAllCutEndEvent() => m_OnAllCutEndEvent;

    public Observable<Unit> ObserveSkipBtnPressed() => m_OnSkipBtnPressed;

    public void Setup(int eventId, CutEventConfig13Data configData, CUT_EVENT_TYPE cutEventType)
    {
        const float DimAlpha = 128, ClearAlpha = 1;

        ClearDisposable();
        (m_CutEventConfigData, m_EventId) = (configData, eventId);

        var table = cutEventType == CUT_EVENT_TYPE.MINIGAME ? Tables.CutEventIntegrationMinigameTable : Tables.CutEventIntegrationTable13;
        var isStory = cutEventType is CUT_EVENT_TYPE.BATTLE or CUT_EVENT_TYPE.CAMPAIGN;
        var delay = isStory ? Tables.CutEventTable13.DelayFindByEventId(eventId) : 0;

        if (delay < 0)
            Log.Error($"{eventId} 에 해당하는 CutEvent 가 존재하지 않습니다.");

        foreach (var row in table.FindByEventId(eventId))
        {
            m_CutQueue.Enqueue(row);
            m_HideCutList.AddRange(row.hideCutIdArray);
        }

        View.OnClickSkipAsObservable().Subscribe(_ => OnSkipClicked().Forget()).AddTo(this);
        View.SetBgApha(Tables.CutEventTable13.TypeBgFindByEventId(eventId) == CUT_EVENT_TYPE_BG.BLACK ? DimAlpha : ClearAlpha);
        StartCut(delay).Forget();
    }

    /// <summary>Runs through the rest without waits or effects, and shows only the cuts that the comic ends with.</summary>
    public void SkipEvents()
    {
        CancelTimer();
        m_SkipEvents = true;
        NextCut(0).Forget();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (m_isWait)
            return;

        m_IsCurrentCutTouched = true;
        CancelTimer();

        if (m_CurrentCutProgressType == CUT_PROGRESS_TYPE_13.NONE)
            return;

        if (m_LastCutData is not null)
            SkipProceedCut(m_LastCutData.cut_id);

        if (!m_PreventSkip)
            NextCut(m_LastCutData is null ? 0 : m_CutEventConfigData.SkippedInterval).Forget();
    }

    void IPressHandler.OnPointerUp(PointerEvent pointer)
    {
    }

    /// <summary>Does what a touch on the page would, if one could reach it. Escape presses Skip for as long as there is more to come.</summary>
    bool IStoryKeys.TryUse(Key key)
    {
        if (HitTest.Top(Vector2.Zero)?.IsBelow(Object) != true)
            return false;

        if (key != Key.Escape || !View.PressSkip())
            OnPointerDown(default);

        return true;
    }

    protected override void Dispose(bool disposing)
    {
        CancelTimer();
        base.Dispose(disposing);
    }

    private static CUT_PROGRESS_TYPE_13 ProgressOf(CutEventIntegrationTable13Data row) =>
        row.duration > 0 || row.toon_pivot == TOON_PIVOT_TYPE_13.BG ? CUT_PROGRESS_TYPE_13.TIME_OR_TOUCH : CUT_PROGRESS_TYPE_13.TOUCH;

    private async Task OnSkipClicked()
    {
        await this.NextFrame();
        m_OnSkipBtnPressed.OnNext(Unit.Default);
        SkipEvents();
        View.SkipEffectOff();
    }

    private async Task StartCut(float delay)
    {
        if (m_CutQueue.TryPeek(out var first))
        {
            m_CurrentCutProgressType = ProgressOf(first);

            if (delay > 0)
                await this.Delay((int)(delay * 1000), Clock.Unscaled, StartTimer());
        }

        await NextCut(0);
    }

    /// <param name="delay">Milliseconds of real time before the cut comes in.</param>
    private async Task NextCut(int delay)
    {
        (m_isWait, m_PreventSkip) = (false, true);

        await Unpaused();
        await this.Delay(delay, Clock.Unscaled);
        await Unpaused();
        HideProceedCutNextMark();

        if (!m_CutQueue.TryDequeue(out var row))
        {
            Log.Info($"이벤트 종료: {m_EventId}");
            m_OnAllCutEndEvent.OnNext(m_EventId);
            m_OnAllCutEndEvent.OnCompleted();
            return;
        }

        View.SetActiveSkip = m_CutQueue.Count > 0;
        m_LastCutData = row;

        await ProceedCut(row);
        await Unpaused();
        await Hold(row);
    }

    /// <summary>Leaves a complete cut standing for its time, then advances. One without a time is left to the next touch.</summary>
    private async Task Hold(CutEventIntegrationTable13Data row)
    {
        var seconds = row.toon_pivot == TOON_PIVOT_TYPE_13.BG ? 0 : row.duration;

        (m_PreventSkip, m_IsCurrentCutTouched, m_CurrentCutProgressType) = (false, false, ProgressOf(row));

        // A cut that refused touches and had no time either would stand for ever.
        m_isWait = row.wait > 0 && m_CurrentCutProgressType == CUT_PROGRESS_TYPE_13.TIME_OR_TOUCH;

        if (!m_SkipEvents)
        {
            if (m_CurrentCutProgressType == CUT_PROGRESS_TYPE_13.TOUCH)
                return;

            await (m_isWait ? this.DelaySeconds(seconds, Clock.Scaled) : this.DelaySeconds(seconds, Clock.Unscaled, StartTimer()));
            await Unpaused();
        }

        if (!m_IsCurrentCutTouched)
            NextCut(0).Forget();
    }

    private Wait Unpaused() => this.Until(() => !paused);

    private CancellationToken StartTimer()
    {
        CancelTimer();
        return (m_NextCutCancellationTokenSource = new CancellationTokenSource()).Token;
    }

    private void CancelTimer()
    {
        m_NextCutCancellationTokenSource?.Cancel();
        m_NextCutCancellationTokenSource?.Dispose();
        m_NextCutCancellationTokenSource = null;
    }
}
