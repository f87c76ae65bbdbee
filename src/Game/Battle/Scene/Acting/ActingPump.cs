namespace Kav.Battle.Scene.Acting;

/// <summary>Keeps the field's acting in step with one comic: each cut that starts ends the acting of the one before.</summary>
/// <param name="endsActingEarly">Whether the comic's end or a skip also ends the acting that is under way.</param>
public sealed class ActingPump(ActingEventManager stage, int eventID, bool endsActingEarly) : IDisposable
{
    private readonly Queue<int> actList = [];
    private CancellationTokenSource? ctSource;
    private bool isCutSceneSkipped;
    private bool isCutSceneEnded;
    private bool _isBrokenOff;

    public void OnCutStarted(int cutId)
    {
        ctSource?.Cancel();

        if (!isCutSceneSkipped)
            actList.Enqueue(cutId);
    }

    public void OnEnded() => Stop(out isCutSceneEnded);

    public void OnSkipped() => Stop(out isCutSceneSkipped);

    /// <summary>Ends the acting without a trace. Whoever waits for it hears of a cancellation.</summary>
    public void BreakOff()
    {
        _isBrokenOff = true;
        ctSource?.Cancel();
    }

    /// <summary>Acts until the comic is over. After a skip it leaves the field as the whole scene would have.</summary>
    public async Task ProcessAct()
    {
        while (!isCutSceneSkipped && !isCutSceneEnded)
        {
            if (_isBrokenOff)
                throw new OperationCanceledException();

            if (!actList.TryDequeue(out var cutId))
            {
                await stage.NextFrame();
                continue;
            }

            Dispose();
            ctSource = new CancellationTokenSource();

            // A cut that was overtaken before its turn came would otherwise hold up the one that is on the screen.
            if (actList.Count > 0)
                ctSource.Cancel();

            await stage.ProcessEventWith(eventID, cutId, ctSource.Token);
        }

        if (!isCutSceneSkipped)
            return;

        stage.ClearActingEventResults();

        foreach (var cut in Tables.CutEventIntegrationTable13.FindByEventId(eventID))
            await stage.ProcessEventWith(eventID, cut.cut_id, new CancellationToken(canceled: true));
    }

    public void Dispose()
    {
        ctSource?.Cancel();
        ctSource?.Dispose();
        ctSource = null;
    }

    private void Stop(out bool reason)
    {
        reason = true;

        if (endsActingEarly)
            ctSource?.Cancel();
    }
}
