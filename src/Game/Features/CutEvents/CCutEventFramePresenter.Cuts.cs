namespace Kav.Features.CutEvents;

// The cuts on the screen: how one comes in and takes others away.
public sealed partial class CCutEventFramePresenter
{
    private readonly Dictionary<int, CCutEventCutPresenter> m_CutRepository = [];
    private readonly List<int> m_HideCutList = [];
    private readonly Subject<(int EventId, int CutId)> m_OnStartCutEvent = new();
    private readonly Subject<(int EventId, int CutId)> m_OnEndCutEvent = new();

    public Observable<(int EventId, int CutId)> ObserveStartCutEvent() => m_OnStartCutEvent;

    public Observable<(int EventId, int CutId)> ObserveEndCutEvent() => m_OnEndCutEvent;

    private async Task ProceedCut(CutEventIntegrationTable13Data row)
    {
        foreach (var hidden in row.hideCutIdArray)
        {
            if (m_CutRepository.Remove(hidden, out var old))
                await Remove(old, row.eff_out);
        }

        if (m_SkipEvents && m_HideCutList.Contains(row.cut_id))
            return;

        m_OnStartCutEvent.OnNext((m_EventId, row.cut_id));

        // A listener may have taken the comic away. A cut without a place is not shown, but the comic goes on.
        if (IsAlive && View.InstantiateCut(row, m_CutEventConfigData.CutPrefab) is { } cutObject)
        {
            var cut = m_CutRepository[row.cut_id] = cutObject.GetOrAdd<CCutEventCutPresenter>();

            cut.Setup(m_CutEventConfigData, row, View.BgImage);
            cutObject.SetActive(true);

            if (!m_SkipEvents)
                cut.SetEffect(row.eff_in);

            await cut.ShowSpeeches(m_SkipEvents);
        }

        m_OnEndCutEvent.OnNext((m_EventId, row.cut_id));
    }

    private async Task Remove(CCutEventCutPresenter cut, CUT_EFF_OUT_TYPE_13 effect)
    {
        if (!m_SkipEvents && cut.SetEffect(effect))
        {
            var isOut = false;
            using var watch = cut.ObserveEndOutAnimation().Subscribe(_ => isOut = true);

            // A skip does not wait for it: the comic would report its end with this advance's cut still to come.
            await this.Until(() => isOut || m_SkipEvents);
        }

        cut.Object.Destroy();
    }

    private void SkipProceedCut(int cutId)
    {
        if (m_CutRepository.TryGetValue(cutId, out var cut))
            cut.SpeechDelay = 0;
    }

    private void HideProceedCutNextMark()
    {
        if (m_LastCutData is not null && m_CutRepository.TryGetValue(m_LastCutData.cut_id, out var cut))
            (cut.HasNext, cut.ShowNextMark) = (false, false);
    }
}
