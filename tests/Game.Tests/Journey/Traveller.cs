using System.Text.RegularExpressions;
using Engine.Hosting;
using Game.Tests.App;
using Game.Tests.Tutorial;
using Kav.App;
using Kav.Features.Lobby;
using Tour;

namespace Game.Tests.Journey;

/// <summary>
/// Lives in the real game from an empty data folder on. The traveller reads the client's state to decide, as a player reads the screen,
/// but acts by taps and keys alone. A logged error or warning, a dead screen, a missing text or a restart that changes anything throws.
/// </summary>
internal sealed partial class Traveller : IDisposable
{
    private const int FramesBetweenLooks = 10;
    private const float SettleSeconds = 0.4f;
    private const int MostSteps = 40;
    private const int WordsPerMinute = 200;

    /// <summary>What a person needs to find a control. It passes on the calendar only, and costs no frames.</summary>
    private static readonly TimeSpan Thought = TimeSpan.FromSeconds(1);

    private readonly Installation _game;
    private readonly Pupil _pupil;
    private readonly Random _dice;
    private readonly HashSet<string> _knownTexts = [];

    public Traveller(int seed)
    {
        _game = new Installation { SkipsTutorial = false };
        (_pupil, _dice, _began) = (new Pupil(_game), new Random(seed), Now);
    }

    /// <summary>How often each thing was done.</summary>
    public SortedDictionary<string, int> Deeds { get; } = [];

    /// <summary>Labels that were seen with more text than they have room for.</summary>
    public SortedSet<string> Overflows { get; } = [];

    /// <summary>Hears of each deed as it is done.</summary>
    public Action<string>? Diary { get; init; }

    private static CUserInfo User => CUserInfo.Instance;

    private static SceneType Scene => CSceneModel.Current.CurrentSceneType;

    private static bool IsHome => Scene == SceneType.Lobby && CanTap("panel_lobbynew/btn_Continue");

    private Pilot Pilot => _game.Pilot;

    public void Dispose() => _pupil.Dispose();

    private static bool Sees(string selector) => Sight.Find(selector) != null;

    private static bool CanTap(string selector) => !InputLock.Current.IsLocked && Pupil.Reachable(selector) is not null;

    private static bool IsOpen(CONTENT_OPEN_TYPE content) => ContentManager.Instance.IsOpenedContent(content);

    private static List<T> OnScreen<T>() where T : Component =>
        [.. SceneManager.Current.FindAll<T>().Where(part => part.Object.ActiveInHierarchy)];

    /// <summary>A key of the string table, or a place for an argument.</summary>
    [GeneratedRegex(@"\b[A-Z]{2,}(_[A-Z0-9]+)+\b|\{\w+\}")]
    private static partial Regex Unfilled();

    [GeneratedRegex(@"[\p{L}']+")]
    private static partial Regex Word();

    private InvalidOperationException Fault(string what) =>
        new($"After {Played:g} of play, on day {Day}: {what}\n{ScreenState.Describe()}");

    private void Did(string deed, string detail = "")
    {
        Deeds[deed] = Deeds.GetValueOrDefault(deed) + 1;
        Diary?.Invoke($"{deed} {detail}");
    }

    private void ReadLog()
    {
        if (_game.Log.Entries.FirstOrDefault(entry => entry.Level >= LeastFault) is { Level: >= LogLevel.Warning } complaint)
            throw Fault($"{complaint}");

        _game.Log.Clear();
    }

    /// <summary>Checks every text in sight. One that is new, in more than its numbers, takes its time to read.</summary>
    private void ReadScreen()
    {
        foreach (var label in OnScreen<Label>().Where(label => label.Enabled && label.HasContent && Sight.IsVisible(label.Object)))
        {
            if (Unfilled().IsMatch(label.PlainText))
                throw Fault($"{label.Object.Path} lacks its text: {label.PlainText}");

            if (label.Overflows)
                Overflows.Add($"{label.Object.Parent?.Name}/{label.Name}: {label.PlainText}");

            var words = Word().Matches(label.PlainText);

            if (_knownTexts.Add(string.Join(' ', words)))
                _game.Calendar.Advance(TimeSpan.FromMinutes((double)words.Count / WordsPerMinute));
        }
    }

    /// <summary>Waits for something. Without a move of the caller's, windows are closed, lessons followed and comics read.</summary>
    private void Await(Func<bool> goal, string what, float seconds = 120, Action? move = null)
    {
        for (var looks = 0; !goal(); looks++)
        {
            if (looks * FramesBetweenLooks * Pilot.FrameSeconds > seconds)
                throw Stuck($"{what} has not come in {seconds} s");

            if (AnswersServer())
                continue;

            if (UiManager.Exists && (UiManager.Instance.HasOpenPopups || Sees("CutEventFrame")))
                ReadScreen();

            (move ?? _pupil.Follow)();
            Pilot.Frames(FramesBetweenLooks);
            ReadLog();
            MarkTime();
        }
    }

    /// <summary>Waits until the game has had nothing more to show for a moment.</summary>
    private void Settle(float seconds = 300, Action? move = null)
    {
        var calm = 0;

        Await(
            () => (calm = Pupil.IsFree ? calm + 1 : 0) * FramesBetweenLooks * Pilot.FrameSeconds > SettleSeconds,
            "a free hand", seconds, move);
    }

    /// <summary>Taps a control as soon as it is within reach, and closes no window on the way.</summary>
    private void Press(string selector)
    {
        Await(() => CanTap(selector), selector, move: () => { });
        ReadScreen();
        _game.Calendar.Advance(Thought);
        Pilot.Tap(selector);
        Pilot.Run(SettleSeconds);
    }

    /// <summary>Taps controls of the screen itself, and closes whatever lies over them.</summary>
    private void Tap(params string[] selectors)
    {
        foreach (var selector in selectors)
        {
            Await(() => CanTap(selector) && !UiManager.Instance.HasOpenPopups, selector);
            Press(selector);
        }
    }

    /// <summary>Says yes, if a dialog asks.</summary>
    private void Agree()
    {
        if (Array.Find(["popup_messagebox", "popup_system"], box => Sees($"{box}/btn_Comp")) is { } dialog)
            Press($"{dialog}/btn_Comp#1");
    }

    /// <summary>Makes a move again and again, until it has had its effect.</summary>
    private void Repeat(Action move, Func<bool> isDone, string what)
    {
        for (var steps = 0; !isDone(); steps++)
        {
            if (steps == MostSteps)
                throw Stuck($"{MostSteps} tries have not led to {what}");

            move();
        }
    }

    private void GoHome()
    {
        Settle();

        Repeat(() =>
        {
            var hasHouse = CanTap("btn_Home");

            if (hasHouse)
                Press("btn_Home");
            else
                Pilot.Strike(Key.Escape);

            Settle();

            if (hasHouse && Sees("panel_fabricator"))
                throw Fault("the house leads to the fabricator");
        }, () => IsHome, "the lobby");
    }

    /// <summary>Turns the lobby's cards to this one and opens it. A card on the way may begin a lesson that leads elsewhere.</summary>
    private void Enter(ContentType card, string landmark) => Repeat(() =>
    {
        GoHome();
        var way = Panel_LobbyNew.Instance!.GetCellIdxByContentType(card) - OnScreen<Panel_LobbyNew_ScrollView>()[0].SelectedIndex;

        ReadScreen();
        Pilot.Strike(way == 0 ? Key.Space : way > 0 ? Key.Right : Key.Left);
        Pilot.Run(1);

        // The mailbox is a window, which settling would close.
        if (!Sees("piece_mailbox"))
            Settle();
    }, () => Sees(landmark), landmark);

    /// <summary>Starts the game and plays until the player has a free hand: past the title and, for a newcomer, the tutorial.</summary>
    private void Arrive()
    {
        _game.Seed = _dice.Next();
        _game.Start(Prepare);
        Pilot.AfterFrame = EndFrame;
        Settle(seconds: 1200, move: PassTitle);
    }

    private void PassTitle()
    {
        if (Panel_Login.Opened != null)
            ReadScreen();

        if (CanTap("panel_login/btn_Continue"))
            Press("panel_login/btn_Continue");
        else if (CanTap("\"Agree\""))
            Press("\"Agree\"");
        else
            _pupil.Follow();
    }

    private void Restart()
    {
        GoHome();
        _past = Remember();
        Arrive();
        Did("restart");
    }
}
