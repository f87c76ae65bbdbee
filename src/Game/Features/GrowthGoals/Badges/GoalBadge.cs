using Engine.Animation;
using Kav.Features.Popups;
using Kav.Features.Scanner;
using Kav.Features.Tutorial;
using Kav.Sound;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>What the views of the scanner's four goal badges share: the count, and the cheer with Dwindle's offer.</summary>
public abstract class GoalBadge : View
{
    private const int MostCounted = 99;
    private const int CheerSteps = 50;

    private Animator accomplishEffect = null!;
    private SceneObject countObj = null!;
    private Label countText = null!;
    private Button buttonArea = null!;

    /// <summary>The resource of the line that the scanner has paid last.</summary>
    public static USER_RESOURCE_TYPE_12 PayingSymbol => (USER_RESOURCE_TYPE_12)CScanModel.Current.ScanReelManager.currentHitSymbolId;

    /// <summary>Whether a scan is playing. The idle frame between two scans of auto spin counts as one.</summary>
    public static bool IsScanning => !CScanModel.Current.IsIdle || CScanUIPresenter.Find()?.View.ButtonController.AUTO == true;

    /// <summary>The room where the goal is reached, and the way there.</summary>
    protected abstract (ContentType Room, Action Go) Way { get; }

    public Observable<Unit> OnClickItemAsObservable() => buttonArea.Clicked;

    public virtual void SetCount(int count)
    {
        countObj.SetActive(count > 0);
        countText.Text = count > MostCounted ? $"{MostCounted}+" : $"{count}";
    }

    protected override void OnCreated() => OnClickItemAsObservable().Subscribe(_ =>
    {
        if (ScannerExits.IsOpen(Way.Room))
            GoWhenIdle(Way.Go);
        else
            ContentManager.Instance.ShowLockInfoToastMessage(Way.Room);
    }).AddTo(this);

    /// <param name="topic">What the speech is about, among those that wait for their turn.</param>
    protected async Task Cheer(object topic, string message, string button, bool canGo, Action go)
    {
        accomplishEffect.Play("appear", 0);
        Sounds.Play("lamp.light");

        // His button must not lead the player out of a lesson, or away from under a dialog.
        if (!EntryTutorialManager.Instance.IsScannerTutorial && !UiManager.Instance.HasOpenedSystemPopup(Popup_MessageBox.Key))
        {
            var speech = new Data_PopupDavuzazSpeech
            {
                msg = message,
                btnString = button,
                btnInteractable = canGo,
                place = MascotPlace.Right,
            };

            speech.okAction = () => GoWhenIdle(go);
            MascotAnnouncer.Say(speech, topic);
        }

        await this.FixedSteps(CheerSteps);
    }

    /// <summary>A press during a scan only ends auto spin, so that no win is left behind.</summary>
    internal static void GoWhenIdle(Action go)
    {
        if (!IsScanning)
        {
            go();
            return;
        }

        CScanModel.Current.EndAutoWithScan();
        MascotAnnouncer.Hold();
    }
}

/// <summary>A goal badge's presenter. Its updates play one after the other, however fast they come.</summary>
public abstract class GoalBadgePresenter<TView> : Presenter<TView>
    where TView : GoalBadge
{
    private Task _lastUpdate = Task.CompletedTask;

    protected void InTurn(Func<Task> update)
    {
        var (before, over) = (_lastUpdate, new TaskCompletionSource());

        _lastUpdate = over.Task;
        Run().Forget();

        async Task Run()
        {
            try
            {
                await before.For(this);
                await update();
            }
            finally
            {
                over.SetResult();
            }
        }
    }
}
