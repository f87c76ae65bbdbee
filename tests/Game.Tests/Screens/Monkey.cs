using Engine.Hosting;
using Kav.App;
using Kav.Features.Lobby;
using Kav.Features.Tutorial;
using Kav.Ui.Hud;

namespace Game.Tests.Screens;

/// <summary>
/// A player without patience or plan, who starts the real game and taps, drags and presses the back key by the dice.
/// Whatever he does, nothing may be logged as an error, and there must soon be something to press again.
/// </summary>
internal sealed class Monkey : IDisposable
{
    private const float LongestHelplessSeconds = 30;
    private const float LongestOddSeconds = 3;
    private const int RememberedMoves = 25;

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("monkey-");
    private readonly ManualTime _calendar = new();
    private readonly LogRecorder _log = new();
    private readonly Queue<string> _moves = [];
    private readonly Dictionary<string, int> _presses = [];
    private readonly Random _dice;
    private readonly int _seed;
    private readonly Action? _prepare;
    private readonly Action _start;
    private GameLoop _loop = null!;
    private Pilot _pilot = null!;
    private double _lastChoiceAt;
    private double _lastSoundAt;

    /// <param name="prepare">Runs in each new loop, before the game does.</param>
    /// <param name="start">Runs in place of the game's own start.</param>
    public Monkey(int seed, Action? prepare = null, Action? start = null)
    {
        (_seed, _dice, _prepare, _start) = (seed, new Random(seed), prepare, start ?? (() => GameStart.Run()));
        Start();
    }

    /// <summary>Whether a lobby that is not whole counts against the game, beside errors and dead screens.</summary>
    public bool MindsOddities { get; init; } = true;

    /// <summary>The screens on which he has pressed something.</summary>
    public SortedSet<string> Visited { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <exception cref="InvalidOperationException">The game broke; the message has his last moves.</exception>
    public void Play(int moves)
    {
        for (var move = 0; move < moves; move++)
        {
            if (_loop.IsQuitting)
                Start();

            Move();

            // Mostly he is quicker than any fade.
            _pilot.Frames(_dice.Next(4) == 0 ? _dice.Next(90) : _dice.Next(6));

            if (Complaint() is { } complaint)
                throw new InvalidOperationException($"Seed {_seed}, move {move}: {complaint}\nafter\n  {string.Join("\n  ", _moves)}");
        }
    }

    public void Dispose()
    {
        _loop.Dispose();
        _log.Dispose();
        _folder.Delete(recursive: true);
    }

    private static List<(Control Control, Vector2 Point)> Choices() =>
    [
        .. from root in SceneManager.Current.All.Append(SceneManager.Current.Persistent).Distinct().SelectMany(scene => scene.Roots)
           from control in root.AllInChildren<Control>()
           where control.IsUsable && Sight.IsVisible(control.Object)
           let point = Sight.OpenPoint(control.Object)
           where point is not null
           select (control, point.Value),
    ];

    /// <summary>What must not last once no window is open and no change of scene runs.</summary>
    private static string? Oddity()
    {
        var ui = UiManager.Instance;

        if (ui.HasOpenPopups || InputLock.Current.Count > 0 || InputState.Current.IsHeld())
            return null;

        if (Time.Scale < 1)
            return $"game time runs at {Time.Scale}";

        if (!CSceneBase.UseNewUiSystem)
            return ClassicOddity();

        if (SceneManager.Current.FindFirst<CLobbyScene>() == null)
        {
            return ui.GetMainHud() is { IsShown: true }
                && CSceneModel.Current.CurrentSceneType is not (SceneType.Campaign or SceneType.Collection or SceneType.ScannerEventGame)
                ? "the top bar stands in a scene that has none"
                : null;
        }

        return ui is { CurrentPanel: Panel_LobbyNew { IsShown: true }, currentPanel: "panel_lobbynew" } && ui.GetMainHud()!.IsShown
            ? null
            : $"the lobby is not whole; the current panel is '{ui.currentPanel}'";
    }

    /// <summary>Each place of the older screens has one top bar, and the ship's buttons go with the main one.</summary>
    private static string? ClassicOddity()
    {
        if (SceneManager.Current.FindFirst<CLobbyScene>() == null)
            return UIHUDManager.Instance.IsActiveMainHUD ? "the older top bar stands outside the lobby" : null;

        string[] bars = ["UI_Hud", "UI_LabHud", "UI_CapsuleHud", "trs_OwnBar", "panel_mainhud"];
        var shown = bars.SelectMany(Sight.All).Select(bar => bar.Name).ToList();

        return shown.Count == 1 && UIHUDManager.Instance.IsActiveMainHUD == (Sight.Find("btn_Cockpit") != null)
            ? null
            : $"the older lobby is not whole; its top bars are [{string.Join(' ', shown)}]";
    }

    private void Start()
    {
        _loop?.Dispose();
        _loop = new GameLoop(_calendar, _seed, _folder.FullName);
        (_pilot, _lastChoiceAt, _lastSoundAt) = (new Pilot(_loop), 0, 0);
        _pilot.AfterFrame = () => _lastSoundAt = Oddity() is null ? Time.Unscaled : _lastSoundAt;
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

        switch (_dice.Next(100))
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
            case < 30 when choices.Count > 0:
                Hold(Choose(choices, "hold"));
                break;
            case < 90 when choices.Count > 0:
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
    private Vector2 Choose(List<(Control Control, Vector2 Point)> choices, string verb)
    {
        var (control, point) = _dice.GetItems([.. choices], 2).MinBy(choice => _presses.GetValueOrDefault(choice.Control.Object.Path));
        var path = control.Object.Path;

        _presses[path] = _presses.GetValueOrDefault(path) + 1;
        Visited.Add(control.Object.InParents<UiBase>()?.Name ?? control.Name);
        Note($"{verb} {path}");
        return point;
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

    private string? Complaint()
    {
        if (_log.Errors is [var error, ..])
            return $"{error}";

        if (MindsOddities && Time.Unscaled - _lastSoundAt > LongestOddSeconds)
            return Oddity();

        if (Time.Unscaled - _lastChoiceAt < LongestHelplessSeconds)
            return null;

        return InputLock.Current.IsLocked ? "the input stays locked" : Choices().Count == 0 ? "there is nothing to press" : null;
    }

    private void Note(string move)
    {
        _moves.Enqueue($"{Time.Unscaled:F2} s  {move}{(InputLock.Current.IsLocked ? " (locked)" : "")}");

        if (_moves.Count > RememberedMoves)
            _moves.Dequeue();
    }
}
