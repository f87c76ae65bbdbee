using Engine.Hosting;
using Kav.App;
using Kav.Battle.Scene;
using Kav.Features.Tutorial;

namespace Game.Tests.Tutorial;

/// <summary>
/// Goes through both tutorials, but clicks, drags and strikes keys by the dice, loses battles, closes the game and is sent to the login.
/// In the end the game must be open, bright and running.
/// </summary>
internal sealed class UnrulyPupil(int seed) : IDisposable
{
    private static readonly Key[] Keys =
        [Key.Escape, Key.Escape, Key.Enter, Key.Space, Key.T, Key.D1, Key.D2, Key.D3, Key.Left, Key.Right, Key.Tab];

    private readonly Pupil _pupil = new(seed);
    private readonly Random _dice = new(seed);

    // Each is drawn for a step beforehand, so that the short steps get their share too.
    private readonly List<(int Step, Action Befall)> _mishaps = [];

    /// <summary>What has befallen the pupil, and in which step.</summary>
    public List<string> Story { get; } = [];

    private Pilot Pilot => _pupil.Pilot;

    /// <summary>The entry step, or in the scanner's tutorial the scene's number as a negative.</summary>
    private static int Step =>
        Pupil.Tutorial.IsScannerTutorial ? -(int)CSceneModel.Current.CurrentSceneType : (int)Pupil.Tutorial.entryStep;

    /// <exception cref="InvalidOperationException">The game broke.</exception>
    public void Play()
    {
        int[] steps = [.. Enumerable.Range(1, 11), -(int)SceneType.Lobby, -(int)SceneType.Collection, -(int)SceneType.ScanNew];

        _mishaps.Add((_dice.GetItems(steps, 1)[0], _dice.Next(3) == 0 ? SendToLogin : Close));
        _mishaps.Add((_dice.GetItems([1, 2, 3, 5, 8, 9], 1)[0], () => Decide(win: false)));
        _mishaps.Add((_dice.Next(1, 20), () => Decide(win: true)));
        _pupil.Whim = Misbehave;

        FinishClean();
        _pupil.EarnScanner();
        FinishClean();
    }

    public void Dispose() => _pupil.Dispose();

    private void FinishClean()
    {
        _pupil.Finish();

        if (EntryTutorialManager.IsDue)
            throw new InvalidOperationException("The tutorial has let the player go before its last stage was won.");

        // The top bar is also dead while a last spin runs out.
        Pilot.RunUntil(() => Pupil.Leftover() is null, () => $"the tutorial has left {Pupil.Leftover()}", seconds: 5);
    }

    private bool Misbehave()
    {
        if (Step == 0 || _dice.Next(5) < 2)
            return false;

        if (_mishaps.FindIndex(mishap => mishap.Step == Step) is >= 0 and var due && _dice.Next(10) == 0)
        {
            var befall = _mishaps[due].Befall;

            _mishaps.RemoveAt(due);
            befall();
            return true;
        }

        switch (_dice.Next(10))
        {
            case < 3:
                Pilot.Strike(_dice.GetItems(Keys, 1)[0]);
                break;
            case < 7:
                Tap(Somewhere());
                break;
            case < 9:
                Pilot.Drag(Somewhere(), Somewhere(), rest: 0);
                break;
            default:
                InputState.Current.TurnWheel(_dice.Next(-2, 3));
                InputState.Current.SetButton(PointerButton.Secondary, down: true);
                Pilot.Frames();
                InputState.Current.SetButton(PointerButton.Secondary, down: false);
                break;
        }

        return true;
    }

    private void Tap(Vector2 point)
    {
        for (var taps = _dice.Next(1, 4); taps > 0; taps--)
            Pilot.TapAt(point);
    }

    /// <summary>Anywhere, or around the arrow's tip, where the hole lets touches through.</summary>
    private Vector2 Somewhere()
    {
        var area = Pupil.Pointed is { } pointed && _dice.Next(2) == 0 ? Area.Around(pointed, new Vector2(360)) : Canvas.Bounds;

        return area.At(new Vector2(_dice.NextSingle(), _dice.NextSingle()));
    }

    private void Decide(bool win)
    {
        if (!Pupil.IsFighting)
        {
            _mishaps.Add((Step, () => Decide(win)));
            return;
        }

        Note(win ? "won early" : "lost");
        (BattleManager.Instance.cheatWin, BattleManager.Instance.cheatLose) = (win, !win);
    }

    private void Close()
    {
        Note("closed");
        _pupil.Game.Start();
    }

    private void SendToLogin()
    {
        Note("sent to the login");
        new ScreenNotices().ReturnToLogin();
    }

    private void Note(string what) => Story.Add($"{what} in {(Step < 0 ? $"{(SceneType)(-Step)}" : $"{Pupil.Tutorial.entryStep}")}");
}
