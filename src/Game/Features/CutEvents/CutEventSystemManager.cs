using Engine.Assets;
using Kav.Assets.Data;

namespace Kav.Features.CutEvents;

/// <summary>Plays one comic: callers make it, subscribe, call <see cref="Setup"/>, and take the comic away when they are done.</summary>
public sealed class CutEventSystemManager : MonoBase
{
    public const string Folder = "Assets/AddressableResources/CutEvents/";
    public const string SystemAddress = $"{Folder}Prefabs/CutEventSystem.prefab";
    public const string ConfigAddress = $"{Folder}Default_CutEventConfigData.asset";

    private readonly Subject<int> allCutEndedSubject = new();
    private readonly Subject<(int EventId, int CutId)> startCutEventSubject = new();
    private readonly Subject<(int EventId, int CutId)> endCutEventSubject = new();
    private readonly Subject<Unit> skipPressedSubject = new();
    private SceneObject? cutEventFrameObject;

    public static CutEventConfig13Data DefaultConfig => AssetStore.Current.Load<CutEventConfig13Data>(ConfigAddress);

    /// <summary>The address of the frame's template.</summary>
    public string? m_CutEventFramePrefab { get; set; }

    /// <summary>The frame that shows the comic; there is none before <see cref="Setup"/>.</summary>
    public CCutEventFramePresenter CutEventFramePresenter { get; private set; } = null!;

    /// <summary>Makes a player that belongs to the current scene.</summary>
    public static CutEventSystemManager Create() => Template.Instantiate<CutEventSystemManager>(SystemAddress);

    /// <summary>The event's id, once. It completes without one if the event is broken off.</summary>
    public Observable<int> ObserveAllCutEndedEvent() => allCutEndedSubject;

    /// <summary>Fires before a cut is on the screen.</summary>
    public Observable<(int EventId, int CutId)> ObserveStartCutEvent() => startCutEventSubject;

    /// <summary>Fires when a cut's speech is complete.</summary>
    public Observable<(int EventId, int CutId)> ObserveEndCutEvent() => endCutEventSubject;

    public Observable<Unit> ObserveSkipButtonPressed() => skipPressedSubject;

    /// <summary>Starts the comic. No stream fires before a later frame.</summary>
    public void Setup(int eventId, CutEventConfig13Data? configData, CUT_EVENT_TYPE cutEventType)
    {
        if (!Template.Exists(m_CutEventFramePrefab))
        {
            Log.Error("CutEventFramePrefab가 설정되지 않았습니다.");
            return;
        }

        // In either generation of screens: on the guide layer a comic would bury the dialogs and choices that open over it.
        var parent = UiManager.Instance.dicCanvas[CanvasType.Popup];
        var frameObject = cutEventFrameObject = Template.Instantiate(m_CutEventFramePrefab!, parent);
        var frame = CutEventFramePresenter = frameObject.GetOrAdd<CCutEventFramePresenter>();

        frame.ObserveStartCutEvent().Subscribe(startCutEventSubject.OnNext).AddTo(frameObject);
        frame.ObserveEndCutEvent().Subscribe(endCutEventSubject.OnNext).AddTo(frameObject);
        frame.ObserveSkipBtnPressed().Subscribe(skipPressedSubject.OnNext).AddTo(frameObject);
        frame.ObserveAllCutEndEvent().Subscribe(allCutEndedSubject.OnNext, allCutEndedSubject.OnCompleted).AddTo(frameObject);
        Disposable.Create(() => allCutEndedSubject.OnCompleted()).AddTo(frameObject);

        frame.Setup(eventId, configData ?? DefaultConfig, cutEventType);
    }

    /// <summary>Shows or hides the background. Without it the comic neither dims the screen nor takes touches beside its panels.</summary>
    public void SetActiveBG(bool active) => CutEventFramePresenter.SetActiveBG = active;

    /// <summary>Takes the comic off the screen. The player itself stays, with all that is tied to it, until its scene ends.</summary>
    public new void Destroy()
    {
        if (cutEventFrameObject != null)
            cutEventFrameObject.Destroy();
    }

    // The frame stands on a layer that outlives scenes, where nobody else would remove it.
    protected override void Dispose(bool disposing)
    {
        Destroy();
        base.Dispose(disposing);
    }
}

/// <summary>Who plays a comic, which decides the tables that it is read from.</summary>
public enum CUT_EVENT_TYPE
{
    BATTLE,
    CAMPAIGN,
    MINIGAME,
    TUTORIAL,
}
