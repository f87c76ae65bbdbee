using Engine.Hosting;
using Kav.App;
using Kav.Features.Tutorial;

namespace Game.Tests.Screens;

/// <summary>
/// A player without patience or plan, who starts the real game and taps, drags and presses the back key by the dice.
/// Whatever he does, nothing may be logged as an error, and there must soon be something to press again.
/// </summary>
internal sealed partial class Monkey : IDisposable
{
    private const int MovesPerMood = 60;
    private const int RememberedMoves = 25;

    private static readonly Key[] Keys = [Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down];
    private static readonly string[] Exits = ["btn_Back", "btn_Home", "btn_Option", "btn_Pause"];

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("monkey-");
    private readonly ManualTime _calendar = new();
    private readonly LogRecorder _log = new();
    private readonly Queue<string> _moves = [];
    private readonly Dictionary<string, int> _presses = [];
    private readonly Random _dice;
    private readonly Action? _prepare;
    private readonly Action _start;
    private GameLoop _loop = null!;
    private Pilot _pilot = null!;
    private bool _isRestless;

    /// <param name="prepare">Runs in each new loop, before the game does.</param>
    /// <param name="start">Runs in place of the game's own start.</param>
    public Monkey(int seed, Action? prepare = null, Action? start = null)
    {
        (Seed, _dice, _prepare, _start) = (seed, new Random(seed), prepare, start ?? (() => GameStart.Run()));
        Start();
    }

    public int Seed { get; }

    public int MovesMade { get; private set; }

    /// <summary>The screens on which he has pressed something.</summary>
    public SortedSet<string> Visited { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The scenes in which he has been.</summary>
    public SortedSet<string> Scenes { get; } = [];

    /// <exception cref="InvalidOperationException">The game broke; the message has his last moves.</exception>
    public void Play(int moves)
    {
        for (var move = 0; move < moves; move++)
        {
            if (_loop.IsQuitting)
                Start();

            // A player who is always on his way out never gets far in.
            if (MovesMade++ % MovesPerMood == 0)
                _isRestless = _dice.Next(3) == 0;

            if (IsHasty)
                Hurry();
            else
                Move();

            // Mostly he is quicker than any fade.
            _pilot.Frames(_dice.Next(4) == 0 ? _dice.Next(90) : _dice.Next(6));
            Scenes.UnionWith(SceneManager.Current.All.Select(scene => scene.Name));

            if (Complaint() is { } complaint)
                throw new InvalidOperationException($"Seed {Seed}, move {MovesMade}: {complaint}\nafter\n  {string.Join("\n  ", _moves)}");
        }
    }

    public void Dispose()
    {
        _loop.Dispose();
        _log.Dispose();
        _folder.Delete(recursive: true);
    }

    private static List<(SceneObject Target, Vector2 Point)> Choices() =>
    [
        .. from root in SceneManager.Current.All.Append(SceneManager.Current.Persistent).Distinct().SelectMany(scene => scene.Roots)
           from part in root.AllInChildren<Component>()
           where part is Control { IsUsable: true } or (not Control and (IClickHandler or IDragHandler) and { IsActiveAndEnabled: true })
           where Sight.IsVisible(part.Object)
           let point = Sight.OpenPoint(part.Object)
           where point is not null
           select (part.Object, point.Value),
    ];

    private static SceneObject ScreenOf(SceneObject part) =>
        part.Parent is { } parent && parent.Get<Canvas>() is null ? ScreenOf(parent) : part;

    private void Start()
    {
        _loop?.Dispose();
        _loop = new GameLoop(_calendar, Seed, _folder.FullName);
        (_pilot, _lastChoiceAt) = (new Pilot(_loop), 0);
        (_offer, _owned, _accident) = (default, null, null);
        EntryTutorialManager.Instance.SkipsUnasked = true;
        _prepare?.Invoke();
        _start();
        Note("start");
    }

    private void Move()
    {
        var choices = InputLock.Current.IsLocked ? [] : Choices();

        if (choices.Count > 0)
            _lastChoiceAt = Time.Unscaled;

        if (!_isRestless && choices.FindAll(choice => !Exits.Contains(choice.Target.Name)) is [_, _, ..] ways)
            choices = ways;

        switch (_isRestless || _dice.Next(10) == 0 ? _dice.Next(100) : _dice.Next(21, 100))
        {
            case < 15:
                Note("back");
                _pilot.Strike(Key.Escape);
                break;
            case < 17:
                Note("type");
                _pilot.Type($"Monkey{_dice.Next(100)}");
                break;
            case < 20:
                Note("wait");
                _calendar.Advance(TimeSpan.FromMinutes(_dice.Next(240)));
                _pilot.Run(_dice.Next(10));
                break;
            case 20:
                Interrupt();
                break;
            case < 25:
                Strike(_dice.GetItems(Keys, 1)[0]);
                break;
            case < 30 when choices.Count > 0:
                _pilot.Drag(Choose(choices, "drag"), Canvas.Bounds.At(new(_dice.NextSingle(), _dice.NextSingle())), rest: 0);
                break;
            case < 37 when choices.Count > 0:
                Hold(Choose(choices, "hold"));
                break;
            case < 92 when choices.Count > 0:
                Tap(Choose(choices, "tap"));
                break;
            default:
                Tap(Anywhere());
                break;
        }
    }

    /// <summary>The server has its say at any moment, too.</summary>
    private void Interrupt()
    {
        var notices = new Kav.App.ScreenNotices();

        if (_dice.Next(5) == 0 && Panel_Login.Opened == null && CSceneModel.Current.CurrentSceneType != SceneType.Init)
        {
            Note("the server sends him to the login");
            notices.ReturnToLogin();
            return;
        }

        Note("the server alerts him");
        AlertWhileLocked().Forget();

        async Task AlertWhileLocked()
        {
            using var busy = EventSystemScope.Lock();

            await notices.Alert("Trouble", "Something is amiss.", "OK");
        }
    }

    /// <summary>Draws two controls and takes the one pressed less often, so that all are reached in time.</summary>
    private Vector2 Choose(List<(SceneObject Target, Vector2 Point)> choices, string verb)
    {
        var (target, point) = _dice.GetItems([.. choices], 2).MinBy(choice => _presses.GetValueOrDefault(choice.Target.Path));
        var path = target.Path;

        _presses[path] = _presses.GetValueOrDefault(path) + 1;
        Visited.Add(target.InParents<UiBase>()?.Name ?? ScreenOf(target).Name);
        Note($"{verb} {path}");
        return point;
    }

    private void Strike(Key key)
    {
        Note($"key {key}");
        _pilot.Strike(key);
    }

    private void Tap(Vector2 point)
    {
        for (var taps = _dice.Next(5) == 0 ? 2 : 1; taps > 0; taps--)
            _pilot.TapAt(point);
    }

    // The back key comes with the button still down, or in the very frame in which it is let go.
    private void Hold(Vector2 point)
    {
        _pilot.Press(point);

        if (_dice.Next(2) == 0)
            _pilot.MoveTo(Anywhere());

        _pilot.Frames(_dice.Next(40));

        if (_dice.Next(2) == 0)
        {
            Note("back while holding");
            InputState.Current.SetKey(Key.Escape, down: true);
            InputState.Current.SetKey(Key.Escape, down: false);
            _pilot.Frames(_dice.Next(3));
        }

        _pilot.Release();
    }

    private Vector2 Anywhere()
    {
        var point = Canvas.Bounds.At(new Vector2(_dice.NextSingle(), _dice.NextSingle()));

        Note($"point at {HitTest.Top(point)?.Path ?? "nothing"}");
        return point;
    }

    private void Note(string move)
    {
        _moves.Enqueue($"{Time.Unscaled:F2} s  {move}{(InputLock.Current.IsLocked ? " (locked)" : "")}");

        if (_moves.Count > RememberedMoves)
            _moves.Dequeue();
    }
}
