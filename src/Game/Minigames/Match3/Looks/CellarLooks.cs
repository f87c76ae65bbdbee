using Engine.Graphics;
using Kav.Sound;

namespace Kav.Minigames.Match3;

/// <summary>All that is seen of the match-3 beside the shared HUD: the room, the boards, what flies between them, and the words.</summary>
public sealed class CellarLooks(LevelManager game, Match3Data data) : Component
{
    /// <summary>Canvas units to one of the world.</summary>
    public const float PixelsPerUnit = 90;

    /// <summary>The flame of the HUD's lantern, from the canvas's top left corner.</summary>
    private static readonly Vector2 Lantern = new(236, -312);

    private readonly List<BoardLook> _boards = [];
    private Panel_Match3 _room = null!;
    private WorldSprite _veil = null!;
    private Flock<AnimateItems> _icons = null!;
    private OrientationGameCameraHandle orientationGameCameraHandle = null!;
    private Moment _dimmed;

    public FlatWorld World { get; private set; } = null!;

    public CellarArt Art { get; } = new(data);

    public CellarEffects Effects { get; private set; } = null!;

    public Hud_Match3Words Words { get; private set; } = null!;

    /// <summary>The board that is being played.</summary>
    public BoardLook Board => _boards[game.levelData.currentSublevelIndex];

    /// <summary>How many things are in flight that a turn waits for.</summary>
    public int animateItems => _icons.Live.Count;

    public void ShowLevel()
    {
        _boards.ForEach(board => board.Object.Destroy());
        _boards.Clear();
        _icons.ReturnAll();
        _room.ShowLevel(game, Art);
        Words.HideAll();
    }

    public BoardLook AddBoard(FieldBoard board)
    {
        var carrier = new SceneObject(nameof(FieldBoard), Object) { Position = OrientationGameCameraHandle.MiddleOf(_boards.Count) };

        _boards.Add(carrier.Add(new BoardLook(board, game)));
        return _boards[^1];
    }

    /// <summary>A clock that stands still must not give time to think.</summary>
    public void ShowPause(bool isPaused)
    {
        _boards.ForEach(board => board.ArePiecesHidden = isPaused && game.levelData.limitType == LIMIT.TIME);

        if (SoundManager.Exists)
            SoundManager.Instance.PlayMusic(isPaused ? MusicState.Quiet : MusicState.Whole);
    }

    public void ShowEnd()
    {
        Words.HideAll();
        Board.ShowEnd(hasMedal: game.stars > 0);
    }

    /// <summary>Darkens the room for a moment.</summary>
    public void Dim() => _dimmed = Moment.Now;

    /// <summary>Sends a piece's picture to the goal that wanted it.</summary>
    public void Collect(Item item, TargetCounter counter)
    {
        var goal = _room.DisplayOf(counter);

        goal.Expect();
        _icons.Take(Board.WorldOf(item.square.Place)).Fly(Art.PictureOf(item), World.ToWorld(goal.Place), item.square, goal.Receive);
    }

    /// <summary>Sends a spark from the lantern to a square.</summary>
    public void SendTrail(Square target, Action<Square> callback)
    {
        var lantern = World.ToWorld(Canvas.Bounds.At(Vector2.UnitY) + Lantern);
        _icons.Take(lantern).Fly(Art["match3/fx/pop"], Board.WorldOf(target.Place), target, callback);
    }

    protected override void OnCreated()
    {
        World = FlatWorld.Create(Object, PixelsPerUnit);
        orientationGameCameraHandle = new OrientationGameCameraHandle(World);
        Effects = new CellarEffects(World, Art, Object);
        _room = MiniGameRound.AddScreen(Panel_Match3.Address, Object, FlatVisual.CanvasLayer - 1).Get<Panel_Match3>()!;
        Words = MiniGameRound.AddScreen(Hud_Match3Words.Address, Object).Get<Hud_Match3Words>()!;
        _icons = new Flock<AnimateItems>(Object, nameof(AnimateItems), () => new AnimateItems(Effects, icon => _icons.Return(icon)));
        _veil = WorldSprite.Create(Object, Theme.PlainPicture, Depth.Veil);
        (_veil.Size, _veil.Color, _veil.IsFixedToScreen) = (Canvas.Core.Size, Color.FromRgb(0x05020F).WithAlpha(0), true);
        game.OnCombo += _room.Cheer;
    }

    protected override void OnLateUpdate()
    {
        var isStruck = game.field.NextBomb is { timer: < 1 } && game.gameStatus is GameState.BombFailed or GameState.GameOver;

        _veil.Alpha = WickGauge.Follow(_veil.Alpha, isStruck ? 0.6f : _dimmed.Age < 0.6f ? 0.4f : 0, closeEnough: 0.005f);
        orientationGameCameraHandle.AnimateField(game.levelData.currentSublevelIndex);
    }
}

/// <summary>Keeps the camera on the board that is being played, and pans from one to the next.</summary>
public sealed class OrientationGameCameraHandle(FlatWorld world)
{
    public const float PanSeconds = 0.8f;

    /// <summary>Distance between two boards, in units of the world: the next one is off the screen.</summary>
    private const float BoardGap = 18;

    /// <summary>Height at which boards stand, in units of the world: below the HUD.</summary>
    private const float BoardHeight = -64 / CellarLooks.PixelsPerUnit;

    private int _board;
    private Moment _changed;

    public static Vector3 MiddleOf(int board) => new(board * BoardGap, BoardHeight, 0);

    public void AnimateField(int board)
    {
        if (board != _board)
            (_changed, _board) = (board > _board ? Moment.Now : default, board);

        world.Focus = new Vector3((board - _changed.Fall(PanSeconds, Ease.InOutCubic)) * BoardGap, 0, 0);
    }
}
