using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>The runner's HUD. It counts a run in, ends it when the time is up, and hands its medal to the host.</summary>
public sealed partial class RunnerUIManager : RunnerListener<RunnerUIManager>, RunnerIObserver
{
    public const string Address = "ui/minigame/Hud_Runner";

    private const int CountFrom = 3;
    private const int FewSeconds = 10;
    private const float WarningSeconds = 1.15f;

    [Child("txt_Stage")]
    private Label txtStage = null!;

    [Child("txt_Timer")]
    private Label txtTimer = null!;

    [Child("txt_Ready")]
    private Label readyAnim = null!;

    [Child("txt_Faster")]
    private SceneObject speedupAnim = null!;

    [Child("trs_BossIntro")]
    private SceneObject bossIntroAnim = null!;

    [Child("sp_Warning")]
    private SceneObject objWarning = null!;

    [Child("trs_Complete")]
    private SceneObject completeText = null!;

    [Child("trs_Fail")]
    private SceneObject failText = null!;

    private Label txt_Zone = null!;
    private Label txt_Bonus = null!;
    private RunnerCommonData data = null!;
    private E_Mode gameMode;
    private int currentPhase;
    private int timerCount;
    private int _shownSeconds = -1;
    private bool _isTimerRunning;
    private Moment _readied, _warned, _protected, _spedUp;

    /// <summary>The seconds that are left.</summary>
    public float timerSec { get; set; }

    protected override (E_Event, Action)[] Handlers =>
    [
        (E_Event.Ready, Ready), (E_Event.Start, StartGame), (E_Event.Win, StopTimer), (E_Event.Lose, StopTimer),
        (E_Event.ShowResult, OpenResult), (E_Event.Phase, Phase),
    ];

    // His fall plays to its end before the run is won, and must not be overtaken by the clock.
    private bool IsBossBeaten => gameMode == E_Mode.Boss && RunnerBossAIStrategy.Instance.IsBeaten;

    /// <summary>The time from ready to start, in which the character runs in.</summary>
    public static float IntroSeconds(E_Mode mode) => mode == E_Mode.Boss ? 3 : CountFrom + 1;

    public void SetGameMode(E_Mode mode)
    {
        gameMode = mode;
        objHeartPanel.SetActive(mode == E_Mode.Escape);
        trs_Coins.SetActive(mode == E_Mode.Collect);
    }

    public void SetConfigData(RunnerCommonData commonData)
    {
        (data, timerSec, currentHeartCount) = (commonData, commonData.totalTime, hearts.Count);
        ShowTime();
        PlaceMedals();
    }

    /// <param name="title">The key of the stage's name.</param>
    public void SetStage(int stageIndex, string title) =>
        (txtStage.Text, txt_Zone.Text) = (Words.Of("MINIGAME_HUD_STAGE", stageIndex + 1), Words.Of(title));

    public void Notify(RunnerIObservable observable)
    {
        if (Events.IsOver)
            return;

        switch (observable)
        {
            case RunnerMapManager map when CountsSectors:
                ProgressAchieveCount(map);
                break;
            case RunnerCharacterController character:
                Follow(character);
                break;
            case RunnerBossAIStrategy boss when boss.hp < boss.hpMax:
                RunnerShakeCamera.Instance.Shake(1);
                ProgressAchieveCount(boss);
                break;
        }
    }

    protected override void OnUpdate()
    {
        if (data is null)
            return;

        if (_readied.HasHappened)
            CountIn();
        else if (_isTimerRunning && !IsBossBeaten)
            CountDown();

        objWarning.SetActive(_warned.Age < WarningSeconds || bossIntroAnim.ActiveSelf);
        speedupAnim.SetActive(_spedUp.Age < 1);
        ShowProgress();

        if (!Events.IsOver && MiniGameRound.TakeForcedMedal() is { } medal)
        {
            currentMedalIndex = medal;
            Events.Publish(E_Event.Lose);
        }
    }

    // The call that starts the damage warning leaves hearts and time bonus to the next; the first in an immunity leaves the bonus.
    private void Follow(RunnerCharacterController character)
    {
        if (gameMode == E_Mode.Collect)
            ProgressAchieveCount(character);

        if (character.abilityLife.isDamage && _warned.Age >= WarningSeconds)
        {
            _warned = Moment.Now;
            return;
        }

        if (gameMode == E_Mode.Escape)
            StepHearts(character.abilityLife.lifeAmount);

        if (character.abilityImmune.IsImmune && _protected.Age >= data.immuneDuration)
            _protected = Moment.Now;
        else
            TakeTimeBonus(character.abilityDisplayInfo);
    }

    private void TakeTimeBonus(RunnerCharacterDisplayInfo info)
    {
        if (info.AddTimeLimit <= 0)
            return;

        timerSec += info.AddTimeLimit;
        txt_Bonus.SetNumber((long)info.AddTimeLimit, "+0");
        txt_Bonus.Object.SetActive(false);
        txt_Bonus.Object.SetActive(true);
        txtTimer.PlayHit();
        info.Reset();
    }

    private void Ready()
    {
        _readied = Moment.Now;
        readyAnim.Object.SetActive(gameMode != E_Mode.Boss);
        bossIntroAnim.SetActive(gameMode == E_Mode.Boss);
        RunnerSoundManager.SetMusic(gameMode);
        RunnerSoundManager.PlayMusic(0);
    }

    private void CountIn()
    {
        if (_readied.Age >= IntroSeconds(gameMode))
            Events.Publish(E_Event.Start);
        else if (_readied.Age >= timerCount && _readied.Age > 0)
            SoundTimer(CountFrom - timerCount++);
    }

    private void SoundTimer(int number)
    {
        if (gameMode == E_Mode.Boss)
        {
            if (number == CountFrom)
                RunnerSoundManager.PlaySound(Boss_Intro);

            return;
        }

        readyAnim.Text = number > 0 ? $"{number}" : Words.Of("RUNNER_GO");
        readyAnim.PlayHit();
        RunnerSoundManager.PlaySound(number > 0 ? RunnerDefine.Sound.Timer : UI_Timer_Start);
    }

    private void StartGame()
    {
        StopTimer();
        _isTimerRunning = true;

        if (gameMode != E_Mode.Boss)
            return;

        RunnerSoundManager.SetBossMusic();
        RunnerSoundManager.PlayMusic(0);
    }

    private void StopTimer()
    {
        (_readied, _isTimerRunning) = (default, false);
        readyAnim.Object.SetActive(false);
        bossIntroAnim.SetActive(false);
    }

    private void CountDown()
    {
        // An hourglass that was picked up always counts before the time runs out.
        if (timerSec <= 0)
            TakeTimeBonus(RunnerCharacterController.Instance.abilityDisplayInfo);

        if (timerSec <= 0)
            Events.Publish(E_Event.Lose);
        else
            timerSec -= Time.Delta;

        ShowTime();
    }

    private void ShowTime()
    {
        var seconds = Math.Max((int)timerSec, 0);

        if (seconds == _shownSeconds)
            return;

        _shownSeconds = seconds;
        txtTimer.SetMinutes(seconds);
        txtTimer.Tint = seconds < FewSeconds ? Theme.Current.Color("warn") : Color.White;

        if (seconds < FewSeconds)
            txtTimer.PlayHit();
    }

    private void Phase()
    {
        _spedUp = Moment.Now;
        RunnerSoundManager.PlayMusic(++currentPhase);
        RunnerSoundManager.PlaySound(UI_SpeedUp_Popup);
    }

    private void OpenResult()
    {
        var (score, unit) = gameMode switch
        {
            E_Mode.Collect => (_count, "RUNNER_COINS"),
            E_Mode.Boss => (_count, "RUNNER_DAMAGE"),
            _ => ((int)RunnerMapManager.Instance.sectorScroller.Travelled, "RUNNER_METRES"),
        };

        MiniGameRound.Record(currentMedalIndex, score, Words.Of(score == 1 ? $"{unit}_ONE" : unit));

        MiniGameRound.ShowResult(this, completeText, failText).Forget();
    }
}
