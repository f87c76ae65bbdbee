namespace Kav.Minigames.Bricks;

/// <summary>The brick-breaker's HUD, in the sky on both sides of the tower, and the words that appear over the field.</summary>
public sealed class HudPanel : Component
{
    public const string Address = "ui/minigame/Hud_Bricks";

    private const float GoSeconds = 0.4f;

    [Child("trs_Clock")]
    public PlayTimer PlayTimer = null!;

    [Child("txt_Score")]
    public ScoreCounter ScoreCounter = null!;

    [Child("trs_Medals")]
    public MedalGauge MedalGauge = null!;

    [Child("trs_Lives")]
    public HeartPanel HeartPanel = null!;

    [Child("trs_Reward")]
    public RewardPopup RewardPopup = null!;

    [Child("sp_Final")]
    public SceneObject FinalWord = null!;

    [Child("sp_Complete")]
    public SceneObject completeText = null!;

    [Child("sp_Fail")]
    public SceneObject failText = null!;

    public Button btn_Pause = null!;

    [Child("txt_Stage")]
    public Label StageTitle = null!;

    [Child("sp_Ready")]
    private CountIn _countIn = null!;

    [Child("txt_Respawn")]
    private Label _respawnTimeText = null!;

    private Label txt_Zone = null!;
    private Image sp_Dwindle = null!;
    private string _mood = "";
    private Moment _counted;
    private float _countStays;

    /// <summary>Shows a number of the count-in, or for 0 its last word, and answers whether that is a change.</summary>
    public bool CountIn(int number)
    {
        (_counted, _countStays) = (Moment.Now, number > 0 ? 0 : GoSeconds);
        return _countIn.Show(number);
    }

    /// <summary>Counts the hundredths down where the paddle will be back; 0 takes the count away.</summary>
    public void ShowRespawn(float seconds, Vector2 onCanvas)
    {
        _respawnTimeText.Object.SetActive(seconds > 0);
        _respawnTimeText.Rect.AnchoredPosition = onCanvas;
        _respawnTimeText.SetNumber((long)(seconds * 100), @"00\.00");
    }

    public void ShowMood(string picture)
    {
        if (picture == _mood)
            return;

        sp_Dwindle.Show(_mood = picture);
        sp_Dwindle.PlayHit();
    }

    protected override void OnCreated()
    {
        (StageTitle.Text, txt_Zone.Text) = (MiniGameRound.StageTitle, MiniGameRound.ZoneName);
        ScoreCounter.OnUpdateMissionGaugeEvent += MedalGauge.SetMissionProgress;
    }

    // A number stays only while it is asked for, so a round that is given up in its count-in leaves none standing.
    protected override void OnLateUpdate()
    {
        if (_counted.Age > _countStays)
            _countIn.Hide();
    }
}
