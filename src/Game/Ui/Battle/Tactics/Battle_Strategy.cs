using Engine.Animation;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Battle.Units.Tactics;
using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>The tactics overlay: the battle stands still, seen from above, while the player sends heroes to places.</summary>
public sealed partial class Battle_Strategy : UiBase
{
    public const float STRATEGY_REMAINING_TIME = 30;

    private const float AlertSeconds = 10;
    private const float CameraHeight = 50;
    private const int None = -1;

    /// <summary>The opener closes the overlay when this is called; true means that orders were given.</summary>
    public Action<bool>? onClosedCallback;

    /// <summary>The slot of the one hero who may be tapped while the tutorial accepts only that.</summary>
    public int tutorialSelectHeroIdx;

    /// <summary>The tutorial holds the countdown.</summary>
    public bool isTutorialBlockTime;
    public Button btn_Confirm = null!;

    private Button btn_Close = null!;
    private Button btn_Go = null!;
    private Button btn_Cancel = null!;
    private Animator trs_topPanel = null!;
    private Image sp_timeLimit = null!;
    private Label txt_TimeLimit = null!;
    private Label txt_Label = null!;
    private List<CharacterEntity> heroList = [];
    private bool isDPadMode;
    private bool beforeIsTimeAlertOn;
    private float remainingChoiceTime;
    private int _secondsShown;
    private long _openedInFrame;

    /// <summary>What input the tutorial lets through.</summary>
    public enum TutorialState
    {
        None,
        AcceptOnlyHeroSelection,
        AcceptOnlyGroundSelection,
        AcceptOnlyExecutionBtn,
    }

    /// <summary>What the running lesson waits for.</summary>
    public TutorialState tutorialState
    {
        get;
        set
        {
            field = value;
            ShowNextStep();
        }
    }

    /// <summary>The tactics of this battle; null until they are first opened.</summary>
    public static Battle_Strategy? Instance => UiManager.Instance.GetPanel<Battle_Strategy>();

    private static CameraManager Camera => CameraManager.Instance;

    /// <summary>Begins an opening: full time, no hero selected, and no destination but the first formation's in pad mode.</summary>
    public void Init()
    {
        (isDPadMode, remainingChoiceTime, _glideTo) = (CUserInfo.Instance.PrefBattleUseDPad, STRATEGY_REMAINING_TIME, null);
        _openedInFrame = Time.Frame;
        heroList = BattleManager.Instance.TotalHeroList.FindAll(hero => hero.IsAlive);
        trs_APad.SetActive(isDPadMode);
        btn_Go.SetActive(isDPadMode);
        btn_Cancel.SetActive(isDPadMode);
        btn_Close.SetActive(!isDPadMode);
        EndDrag();
        MakeIcons();
        OnHeroSelected(None, moveCameraToEntity: false);
        ShowTemplate(isDPadMode ? 0 : None);
        UpdateCountdown(0);
        Sounds.Play("tactics.open");
    }

    /// <summary>A hero without a destination drops the order that it had.</summary>
    public void ApplyCurrentStrategyDataToHeroes()
    {
        foreach (var hero in heroList)
        {
            if (DestinationOf(hero) is { } place)
                hero.SetStrategyPosition(place);
            else
                hero.RemoveStrategy();
        }
    }

    public override void OnEscape() => FinishIf(Accepts(TutorialState.None), isApplied: false);

    protected override void OnCreated()
    {
        base.OnCreated();
        Camera.strategyZoomY = CameraHeight;
        btn_Close.Action = OnEscape;
        btn_Confirm.Action = () => FinishIf(Accepts(TutorialState.AcceptOnlyExecutionBtn), isApplied: true);
        btn_Go.Action = () => Finish(isApplied: true);
        btn_Cancel.Action = () => Finish(isApplied: false);
        BindGround();
        BindTemplates();
    }

    protected override void OnUpdate()
    {
        GlideCamera();
        UpdateCountdown(isTutorialBlockTime ? 0 : Time.UnscaledDelta);

        if (remainingChoiceTime <= 0)
            Lapse();
        else if (!InputLock.Current.IsLocked && _dragged is null)
            ReadKeys(InputState.Current);
    }

    // After the camera has moved, or the icons would trail a frame behind the ground.
    protected override void OnLateUpdate()
    {
        PlaceIcons();
        PlaceArrows();
    }

    private bool Accepts(TutorialState lesson) => tutorialState == TutorialState.None || tutorialState == lesson;

    private void UpdateCountdown(float seconds)
    {
        remainingChoiceTime -= seconds;
        sp_timeLimit.Amount = remainingChoiceTime / STRATEGY_REMAINING_TIME;
        var whole = (int)MathF.Ceiling(Math.Max(remainingChoiceTime, 0));

        if (whole == _secondsShown)
            return;

        txt_TimeLimit.SetNumber(_secondsShown = whole);

        if (whole <= AlertSeconds)
            Sounds.Play("ui.count");

        if (whole <= AlertSeconds == beforeIsTimeAlertOn)
            return;

        beforeIsTimeAlertOn = !beforeIsTimeAlertOn;
        trs_topPanel.Play(beforeIsTimeAlertOn ? "hit" : "on");
        sp_timeLimit.Color = txt_TimeLimit.Color = Theme.Current.Color(beforeIsTimeAlertOn ? "bad" : "ghost");
        ShowNextStep();
    }

    private void ShowNextStep()
    {
        var hasOrders = destinationDataDic.Count > 0;

        btn_Confirm.SetActive(hasOrders && !isDPadMode);
        txt_Label.Text = beforeIsTimeAlertOn ? Words.Of(hasOrders ? "TACTICS_HINT_HURRY" : "TACTICS_HINT_LAST")
            : isDPadMode ? Words.Of("TACTICS_HINT_PAD")
            : tutorialState == TutorialState.AcceptOnlyHeroSelection ? Words.Of("TACTICS_HINT_LESSON")
            : tutorialState == TutorialState.AcceptOnlyGroundSelection && SelectedHero is null ? ""
            : SelectedHero is { } hero && DestinationOf(hero) is null ? Words.Of("TACTICS_HINT_GROUND", hero.Row.name)
            : Words.Of(hasOrders ? "TACTICS_HINT_CONFIRM" : "TACTICS_HINT_HERO");
    }

    private void FinishIf(bool isAllowed, bool isApplied)
    {
        if (isAllowed)
            Finish(isApplied);
    }

    private void Lapse()
    {
        if (destinationDataDic.Count > 0)
            UiManager.Instance.ToastMessage(Words.Of("TACTICS_LAPSED"));

        Finish(isApplied: false);
    }

    private void Finish(bool isApplied)
    {
        StrategyTemplate.Instance.Visible = false;
        EndDrag();

        if (isApplied)
            ApplyCurrentStrategyDataToHeroes();

        Sounds.Play(isApplied ? "aim.fire" : "aim.cancel");
        onClosedCallback?.Invoke(isApplied);
    }
}

public sealed class Data_BattleStrategy : ISetData;
