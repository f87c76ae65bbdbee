using Engine.Animation;
using Kav.App;

namespace Kav.Features.Scanner.Widgets;

/// <summary>A screen from which the event board can be entered.</summary>
public interface IEventEntryHost
{
    /// <summary>The player has chosen the board, and the scene will change in a second.</summary>
    void HoldEventGameEnter();
}

/// <summary>Counts down to the end of the scanner event, and shows the shots that the laser has.</summary>
public sealed class CScannerEventTimerPresenter : Presenter<CScannerEventTimerView>
{
    public int laserPoint;

    private const int MostShotsShown = 999;

    private readonly SerialDisposable timerDispose = new();

    public CScannerEventTimerPresenter() => Add(timerDispose);

    /// <summary>The date at which the event ends. A countdown of the game's own seconds would stand still while the machine sleeps.</summary>
    public DateTimeOffset EndsAt { get; private set; }

    /// <summary>Seconds that the event still runs.</summary>
    public int currentTime
    {
        get => (int)Math.Round((EndsAt - Time.UtcNow).TotalSeconds);
        set => EndsAt = Time.UtcNow.AddSeconds(value);
    }

    public bool remainTimerUse { get; private set; }

    private Animator? Look => Object.Get<Animator>();

    public void StartRemainTime(IEventEntryHost? collectionMap)
    {
        View.CollectionMap = collectionMap;

        if (remainTimerUse)
            return;

        remainTimerUse = true;
        timerDispose.Disposable = CGlobalTimerManager.Instance.OnOneSecondInterval.Subscribe(_ => UpdateRemainTimer());
        SetTime();
    }

    public void SetTime()
    {
        if (currentTime > 0)
            SetTimeDisplay(TimeSpan.FromSeconds(currentTime));
    }

    /// <summary>Days are counted among the hours, since an event lasts several.</summary>
    public void SetTimeDisplay(TimeSpan left)
    {
        Span<char> text = stackalloc char[16];
        text.TryWrite($"{(int)left.TotalHours:D1}:{left.Minutes:D2}:{left.Seconds:D2}", out var length);
        View.TimerText?.SetText(text[..length]);
    }

    public void EndRemainTimer()
    {
        (remainTimerUse, timerDispose.Disposable) = (false, null);
        View.TimerText?.Text = "";
    }

    public void SetEventLaserCount(int count)
    {
        View.EventNumberText?.Object.Parent!.SetActive(count > 0);
        View.EventNumberText?.SetNumber(Math.Min(count, MostShotsShown));
    }

    /// <summary>Shows the way to the board, if the event still runs.</summary>
    public void UpdateAppear()
    {
        if (currentTime < 1)
            return;

        Object.SetActive(true);
        (View.IsOpen, View.IsNoLaserPoint) = (true, laserPoint == 0);

        if (View.IsNoLaserPoint)
            Look?.Play("Disable");
    }

    private void UpdateRemainTimer()
    {
        if (currentTime > 0)
        {
            SetTime();
            return;
        }

        if (Look is { } look && (look.IsPlaying("On") || look.IsPlaying("Count")))
            look.Play("Off");
        else
            Object.SetActive(false);

        EndRemainTimer();
    }
}

/// <summary>The event's countdown, its count of shots, and the button that leads to its board.</summary>
public sealed class CScannerEventTimerView : View
{
    private const int EntryMilliseconds = 1000;

    public Button? m_EventButton;

    public Label? TimerText { get; private set; }

    /// <summary>The count of shots. The badge that is its parent is hidden while there are no shots.</summary>
    public Label? EventNumberText { get; private set; }

    public bool IsOpen { get; set; }

    public bool IsNoLaserPoint { get; set; }

    public IEventEntryHost? CollectionMap { get; set; }

    public Observable<Unit> OnClickEventAsObservable() => m_EventButton?.Clicked ?? Observable.Never<Unit>();

    public async Task EnterEventGame()
    {
        if (!IsOpen)
            return;

        if (IsNoLaserPoint)
        {
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SYSMSG_EVENT_NO_ENERGY"));
            return;
        }

        using (EventSystemScope.Lock())
        {
            m_EventButton?.Object.Get<Animator>()?.Play("Click", 0);
            CollectionMap?.HoldEventGameEnter();
            await RestHud();
        }

        var config = new ScannerEventSceneConfig(Object.Get<CScannerEventTimerPresenter>()!.EndsAt);
        CSceneModel.Current.SetNextScene(SceneType.ScannerEventGame, config);
    }

    protected override void OnCreated() => OnClickEventAsObservable().Subscribe(_ => EnterEventGame().Forget()).AddTo(this);

    private async Task RestHud()
    {
        var hud = UiManager.Instance.GetMainHud();
        hud?.EnableButton(false);

        try
        {
            await this.Delay(EntryMilliseconds, Clock.Scaled);
        }
        finally
        {
            hud?.EnableButton(true);
        }
    }
}
