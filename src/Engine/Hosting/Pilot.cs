using Engine.Input;
using Engine.Ui;

namespace Engine.Hosting;

/// <summary>
/// Plays a loop as a player would, through its real input, in even frames. It needs no window. See <see cref="Sight"/> for selectors.
/// </summary>
public sealed class Pilot(GameLoop loop)
{
    public const float FrameSeconds = 1f / 60;

    private const int DragFrames = 12;

    private readonly InputState _input = InputState.Current;

    /// <summary>Seconds of game time after which a wait gives up.</summary>
    public float Patience { get; set; } = 30;

    /// <summary>Runs after every frame; a host may draw there, a watchdog throw.</summary>
    public Action? AfterFrame { get; set; }

    public void Frames(int count = 1)
    {
        for (; count > 0; count--)
        {
            loop.Tick(FrameSeconds);
            AfterFrame?.Invoke();
        }
    }

    public void Run(float seconds) => Frames((int)MathF.Ceiling(seconds / FrameSeconds));

    /// <exception cref="TimeoutException">It did not happen in time; <paramref name="complaint"/> says what.</exception>
    public void RunUntil(Func<bool> condition, Func<string>? complaint = null, float? seconds = null)
    {
        for (var frames = (seconds ?? Patience) / FrameSeconds; !condition(); frames--)
        {
            if (frames <= 0)
                throw new TimeoutException($"After {seconds ?? Patience} s: {complaint?.Invoke() ?? "the condition still does not hold"}.");

            Frames();
        }
    }

    /// <summary>Runs frames until a task of the game has ended, and passes its fault on.</summary>
    public void Finish(Task task)
    {
        RunUntil(() => task.IsCompleted, () => "the task still runs");
        task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Finish(Task)"/>
    public T Finish<T>(Task<T> task)
    {
        Finish((Task)task);
        return task.GetAwaiter().GetResult();
    }

    public SceneObject WaitFor(string selector, float? seconds = null)
    {
        RunUntil(() => Sight.Find(selector) != null, () => $"{selector} is not to be seen", seconds);
        return Sight.Find(selector)!;
    }

    public void WaitUntilGone(string selector, float? seconds = null) =>
        RunUntil(() => Sight.Find(selector) == null, () => $"{selector} is still there", seconds);

    /// <summary>Waits until the element can be touched, then taps it.</summary>
    public void Tap(string selector) => TapAt(Reach(selector));

    public void Tap(Component target) => TapAt(Reach(() => [target.Object], target.Name));

    public void TapAt(Vector2 point)
    {
        Press(point);
        Release();
    }

    public void MoveTo(Vector2 point)
    {
        _input.MovePointer(point);
        Frames();
    }

    public void Press(Vector2 point)
    {
        _input.MovePointer(point);
        _input.SetButton(PointerButton.Primary, down: true);
        Frames();
    }

    public void Release()
    {
        _input.SetButton(PointerButton.Primary, down: false);
        Frames();
    }

    /// <param name="rest">Seconds for which the pointer stands still before it lets go; with none, the drag is a flick.</param>
    public void Drag(Vector2 from, Vector2 to, float rest = 0.5f)
    {
        Press(from);

        for (var step = 1; step <= DragFrames; step++)
            MoveTo(Vector2.Lerp(from, to, (float)step / DragFrames));

        Run(rest);
        Release();
    }

    public void Drag(string selector, Vector2 way, float rest = 0.5f)
    {
        var from = Reach(selector);
        Drag(from, from + way, rest);
    }

    public void TurnWheel(string selector, float notches)
    {
        _input.MovePointer(Reach(selector));
        _input.TurnWheel(notches);
        Frames();
    }

    /// <summary>Types into whatever has the keyboard.</summary>
    public void Type(string text)
    {
        _input.Type(text);
        Frames();
    }

    public void Strike(Key key)
    {
        _input.SetKey(key, down: true);
        _input.SetKey(key, down: false);
        Frames(2);
    }

    /// <summary>Waits until input is open and nothing covers the element, and answers a point on it.</summary>
    public Vector2 Reach(string selector) => Reach(() => Sight.All(selector), selector);

    private Vector2 Reach(Func<IReadOnlyList<SceneObject>> candidates, string name)
    {
        Vector2? point = null;
        var scale = Vector3.One;

        RunUntil(() => !InputLock.Current.IsLocked && (point = FirstOpenPoint()) is { } open && HasItsSize(HitTest.Top(open)!), Why);
        return point!.Value;

        // A window that is still growing moves its buttons away between press and release.
        bool HasItsSize(SceneObject hit)
        {
            var before = scale;
            scale = hit.Scale;
            return scale == before;
        }

        Vector2? FirstOpenPoint() => candidates().Select(Sight.OpenPoint).FirstOrDefault(open => open is not null);

        static string Cover(SceneObject target) => HitTest.Top(Sight.VisiblePart(target).Centre)?.Path ?? "nothing that takes touches";

        string Why() =>
            candidates() is not [var first, ..] ? $"{name} is not to be seen"
            : InputLock.Current.IsLocked ? $"input is locked, so {name} cannot be touched"
            : $"{name} cannot be touched; in its middle lies {Cover(first)}";
    }
}
