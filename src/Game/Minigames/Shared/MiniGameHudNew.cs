using Engine.Animation;

namespace Kav.Minigames;

/// <summary>
/// The HUD that minigames share: stage, score with its gauge and three medals, and a lantern with the time or the moves left.
/// </summary>
public sealed class MiniGameHudNew : Singletone<MiniGameHudNew>
{
    public const string Address = "ui/minigame/Hud_MiniGame";

    private const int FewMoves = 5;
    private const float ClockFontSize = 64;
    private const float MovesFontSize = 116;

    public Button btn_Pause = null!;

    [Child("trs_Counter")]
    public LanternCounter counter = null!;

    [Child("trs_Gauge")]
    private WickGauge progressBar = null!;

    [Child("txt_ScoreTitle")]
    private Label scoreTitle = null!;

    [Child("txt_Stage")]
    private Label stageText = null!;

    [Child("txt_Score")]
    private Label scoreText = null!;

    private Label txt_Zone = null!;
    private readonly int[] targetScores = [1, 1, 1];
    private int currentAwardIndex;
    private int endTime;
    private bool isStart;
    private float accumulatedTime;
    private float _shownScore;

    public Subject<Unit> OnTimerEnd { get; } = new();

    /// <summary>Whole seconds left.</summary>
    public Value<int> CurrentTime { get; } = new();

    /// <summary>Whole seconds gone.</summary>
    public Value<int> CurrentIncreaseTime { get; } = new();

    public int currentScore { get; private set; }

    private Animator animator => Object.Get<Animator>()!;

    public void SetStage() => (stageText.Text, txt_Zone.Text) = (MiniGameRound.StageTitle, MiniGameRound.ZoneName);

    public void SetTargetScore(int bronzeScore, int silverScore, int goldScore)
    {
        (targetScores[0], targetScores[1], targetScores[2]) = (bronzeScore, silverScore, goldScore);
        SetMedalPosition();
        SetCurrentScore(0);
    }

    /// <param name="format">How the targets are written, such as <c>0 s</c>.</param>
    public void SetMedalPosition(string format = "N0")
    {
        for (var medal = 0; medal < targetScores.Length; medal++)
            progressBar.PlaceMedal(medal, (float)targetScores[medal] / targetScores[^1], targetScores[medal], format);
    }

    public void SetCurrentScore(int score)
    {
        var before = progressBar.Share;

        (currentScore, progressBar.Share) = (score, (float)score / targetScores[^1]);

        if (progressBar.Share != before)
            OnProgressChanged();
    }

    /// <summary>Never goes beyond the gold target.</summary>
    public void AddScore(int score)
    {
        SetCurrentScore(Math.Min(currentScore + score, targetScores[^1]));

        if (scoreText.Object.ActiveSelf)
            scoreText.PlayHit();
    }

    /// <summary>A score that passes two targets at once lights neither.</summary>
    public void RefreshBadge()
    {
        var medal = MiniGameRound.MedalFor(currentScore, targetScores[0], targetScores[1], targetScores[2]);

        if (medal == 0)
            return;

        MiniGameRound.Reach(medal);

        if (medal == currentAwardIndex + 1)
        {
            MiniGameSoundBase.Instance.PlaySoundByName("snd_minigame_ui_star");
            animator.SetBool(WickGauge.MedalFlags[medal - 1], true);
        }

        currentAwardIndex = medal;
    }

    public void SetTimer(int endTime)
    {
        this.endTime = endTime;
        counter.Open(Words.Of("MINIGAME_HUD_TIME"), ClockFontSize);
        SetTimerText();
    }

    public void StartTimer() => isStart = true;

    public void StopTimer() => isStart = false;

    /// <summary>Times are rounded, halves to the even neighbour, so the clock ends with half a second left.</summary>
    public void SetTimerText()
    {
        CurrentIncreaseTime.Value = (int)MathF.Round(accumulatedTime);
        CurrentTime.Value = (int)MathF.Round(endTime - accumulatedTime);
        counter.ShowTime(CurrentTime.Value);

        if (CurrentTime.Value >= 1)
            return;

        isStart = false;
        OnTimerEnd.OnNext(Unit.Default);
    }

    public int GetCurrentTime() => CurrentTime.Value;

    public int GetCurrentIncreaseTime() => CurrentIncreaseTime.Value;

    public void SetMoves(int moves)
    {
        counter.Open(Words.Of(moves == 1 ? "MINIGAME_HUD_LAST_MOVE" : "MINIGAME_HUD_MOVES"), MovesFontSize);
        counter.ShowCount(moves, isLow: moves <= FewMoves);
    }

    /// <summary>Hides the score of a game whose score is its time: the gauge takes the panel for itself.</summary>
    public void HideScore()
    {
        var panel = progressBar.Object.Parent!.Get<UiRect>()!;
        var room = scoreText.Rect.Width + scoreText.Rect.AnchoredPosition.X - progressBar.Margin;

        if (scoreText.Object.ActiveSelf)
            panel.Width -= room;

        scoreTitle.Object.SetActive(false);
        scoreText.Object.SetActive(false);
    }

    /// <summary>
    /// Makes way for a field that fills the screen: it shows through the panels, and the lantern hangs small beside the button.
    /// </summary>
    /// <param name="counterHook">What the lantern hangs from.</param>
    public void LieOverField(SceneObject counterHook)
    {
        counter.Object.SetParent(counterHook);
        counter.Object.Get<UiRect>()!.AnchoredPosition = Vector2.Zero;

        foreach (var panel in (ReadOnlySpan<SceneObject>)[stageText.Object.Parent!, scoreText.Object.Parent!])
            panel.Get<Image>()!.Color = Color.White.WithAlpha(0.6f);
    }

    public void Reset()
    {
        animator.Reset();
        animator.Play("UI_NC_Stars_0");
        (isStart, accumulatedTime, currentAwardIndex, _shownScore) = (false, 0, 0, 0);
        (CurrentIncreaseTime.Value, CurrentTime.Value) = (0, 0);
        SetCurrentScore(0);
        scoreText.SetAmount(0);
        counter.ShowTime(0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        counter.Object.SetActive(false);
        SetStage();
    }

    protected override void OnUpdate()
    {
        if (_shownScore != currentScore)
            scoreText.SetAmount((long)MathF.Round(_shownScore = WickGauge.Follow(_shownScore, currentScore, closeEnough: 0.5f)));

        if (!isStart)
            return;

        accumulatedTime += Time.Delta;
        SetTimerText();
    }

    private void OnProgressChanged()
    {
        var goesOut = progressBar.IsLit && !progressBar.IsFullEnoughForLight;

        progressBar.IsLit = progressBar.IsFullEnoughForLight;

        if (!goesOut)
            RefreshBadge();
    }
}
