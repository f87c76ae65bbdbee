using Kav.Assets.Data;

namespace Kav.Features.CutEvents;

/// <summary>Where a story scene is started and followed. It shows no cuts yet: every event is over a frame after it began.</summary>
public sealed class CutEventSystemManager : MonoBase
{
    private readonly Subject<int> allCutEndedSubject = new();

    /// <summary>The event's id, once. It completes without one if the event is broken off.</summary>
    public Observable<int> ObserveAllCutEndedEvent() => allCutEndedSubject;

    public Observable<(int EventId, int CutId)> ObserveStartCutEvent() => Observable.Empty<(int, int)>();

    public Observable<(int EventId, int CutId)> ObserveEndCutEvent() => Observable.Empty<(int, int)>();

    public Observable<Unit> ObserveSkipButtonPressed() => Observable.Empty<Unit>();

    public void Setup(int eventId, CutEventConfig13Data? configData, CUT_EVENT_TYPE cutEventType) => Play(eventId).Forget();

    public void SetActiveBG(bool active) { }

    private async Task Play(int eventId)
    {
        try
        {
            // Callers start to wait only after the setup.
            await this.NextFrame();
            allCutEndedSubject.OnNext(eventId);
        }
        finally
        {
            allCutEndedSubject.OnCompleted();
        }
    }
}

/// <summary>Who tells a story scene.</summary>
public enum CUT_EVENT_TYPE
{
    BATTLE,
    CAMPAIGN,
    MINIGAME,
    TUTORIAL,
}
