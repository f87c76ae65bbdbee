using Engine.Assets.Pictures;

namespace Kav.Minigames.Match3;

/// <summary>The room behind the board: Dwindle on his barrel, the card of what is new, and the goals that are not a score.</summary>
public sealed class Panel_Match3 : Component
{
    public const string Address = "ui/minigame/Panel_Match3";

    private const float CheerSeconds = 1.2f;

    private Image tex_Room = null!;
    private Image sp_Dwindle = null!;
    private Image sp_New = null!;
    private Label txt_New = null!;
    private Label txt_Pays = null!;
    private Label txt_Tip = null!;
    private UiRect trs_Goals = null!;
    private List<RewardIcon> trs_Goal = null!;
    private LevelManager? _game;
    private Moment _cheered;
    private string _mood = "";
    private int _medal;

    public void ShowLevel(LevelManager game, CellarArt art)
    {
        var level = game.levelData;
        var goals = level.TargetCounters.FindAll(counter => counter.targetLevel.name != TargetContainer.Stars);

        (_game, _medal) = (game, 0);
        tex_Room.Show($"match3/room/{level.Room}");
        sp_New.Show(level.Card);
        (txt_New.Text, txt_Pays.Text, txt_Tip.Text) = (CardText("NEW"), CardText("PAYS"), CardText("TIP"));
        trs_Goals.Object.SetActive(goals.Count > 0);

        for (var index = 0; index < trs_Goal.Count; index++)
        {
            trs_Goal[index].Object.SetActive(index < goals.Count);

            if (index < goals.Count)
                trs_Goal[index].Show(goals[index], art.PictureOf(goals[index].targetLevel));
        }

        string CardText(string part) => Words.Of($"MATCH3_{level.levelNum}_{part}");
    }

    public RewardIcon DisplayOf(TargetCounter counter)
    {
        var index = 0;

        while (trs_Goal[index].Counter != counter)
            index++;

        return trs_Goal[index];
    }

    public void Cheer()
    {
        _cheered = Moment.Now;
        sp_Dwindle.PlayHit();
    }

    protected override void OnLateUpdate()
    {
        if (_game is not { levelData: var level } game)
            return;

        var medal = MiniGameRound.MedalFor(game.Score, level.star1, level.star2, level.star3);
        var isPressed = MiniGameHudNew.Instance.counter.IsLow || game.field.NextBomb is { timer: <= BoardLook.AlarmingMoves };

        if (medal > _medal)
            Cheer();

        var mood = game.IsOver ? (medal > 0 ? "mascot/blazing" : "mascot/smoking")
            : _cheered.Age < CheerSeconds ? "mascot/blazing"
            : isPressed ? (medal > 0 ? "mascot/flickering" : "mascot/guttering")
            : "mascot/glowing";

        if (mood != _mood)
            sp_Dwindle.Show(mood);

        (_mood, _medal) = (mood, medal);
    }
}

/// <summary>One goal beside the board: its picture, and how much of it is left.</summary>
public sealed class RewardIcon : Component
{
    private Image sp_Icon = null!;
    private Image sp_Done = null!;
    private Label txt_Count = null!;
    private int _shown;
    private int _inFlight;

    public TargetCounter? Counter { get; private set; }

    /// <summary>The middle of its picture, on the canvas.</summary>
    public Vector2 Place => sp_Icon.Rect.CanvasBounds.Centre;

    /// <summary>Tells it that a piece which it was told to expect has arrived.</summary>
    public Action<Square> Receive => field ??= _ => _inFlight--;

    public void Show(TargetCounter counter, Picture picture) => (Counter, sp_Icon.Picture, _shown, _inFlight) = (counter, picture, -1, 0);

    /// <summary>Keeps counting a piece until it has arrived.</summary>
    public void Expect() => _inFlight++;

    protected override void OnLateUpdate()
    {
        if (Counter?.GetCount() + _inFlight is not { } left || left == _shown)
            return;

        txt_Count.SetNumber(_shown = left);
        txt_Count.Object.SetActive(left > 0);
        sp_Done.Object.SetActive(left == 0);
        sp_Icon.PlayHit();
    }
}
