using System.Text.Json.Nodes;
using Engine.Hosting;
using Engine.Input;
using TestServer;

namespace Tour;

/// <summary>What each line of a script does.</summary>
internal sealed class TourSteps(TourRun run)
{
    public const string Help = """
        dotnet run -c Release --project tests/Tour -- FILE [--out FOLDER] [--size 1280x720] [other options of the game]

        It starts from an empty data folder, from a copy of --data FOLDER, or from --save early, middle or late.
        WHAT is a name (btn_Ok), a visible text ("Mail"), the third of a name (btn_Menu#3; #-1 is the last), or one below another (trs_Top/btn_Back).
        X and Y are canvas units from the centre, y up. Steps wait for what they need, for 30 s of game time.

          args OPTIONS                  the game's options, before the first other step
          also OPTIONS                  more of them, for a file that is included
          wait SECONDS                  lets game time pass
          wait WHAT [SECONDS]           until it is to be seen; it fails early when nothing moves for 30 s
          gone WHAT [SECONDS]           until it is no longer to be seen
          expect WHAT "TEXT"            until it or something in it shows that text
          note WHAT                     keeps the text that it shows, for a later: expect WHAT noted
          tap WHAT | X Y
          tap WHAT until WHAT [SECONDS] again and again, whenever it can be touched
          follow                        taps where the tutorial's arrow points
          press WHAT | X Y, move WHAT | X Y, release
          drag WHAT DX DY | X Y DX DY
          wheel WHAT NOTCHES
          wheel WHAT NOTCHES until WHAT [SECONDS]
          type "TEXT"                   into the field that was tapped
          key NAME                      Escape, Enter, Tab, Down, A, ...
          later HOURS                   moves the calendar on
          restart [OPTIONS]             quits and starts again on the same data
          server                        from now on the game plays on a server in this process; --server URL names any other
          server zone MEMBER JSON       changes what its routing answers
          server STEP MISHAP [TIMES]    makes a request go wrong: routing, login, 21, ...; silent, cut, gibberish, 500, ...
          shot FILE.png
          look                          prints the controls and texts on the screen
          include FILE
          quit
        """;

    private const float StillSeconds = 30;
    private const float SecondsBetweenTries = 0.25f;

    private string _noted = "";

    private Pilot Pilot => run.Pilot;

    private GameServer Server => run.Server ?? throw new TourException("The step 'server' must come first.");

    public void Do(string[] words)
    {
        switch (words)
        {
            case ["args", .. var options]: run.Restart(options); break;
            case ["also", .. var options]: run.AddOptions(options); break;
            case ["restart", .. var options]: run.Restart(options.Length > 0 ? options : null); break;
            case ["wait", var seconds] when float.TryParse(seconds, out var time): Pilot.Run(time); break;
            case ["wait", var what, .. var limit]: Await(() => Sight.Find(what) != null, $"{what} is not to be seen", limit); break;
            case ["gone", var what, .. var limit]: Await(() => Sight.Find(what) == null, $"{what} is still there", limit); break;
            case ["note", var what]: _noted = Texts(what).First(); break;
            case ["expect", var what, "noted"]: Expect(what, _noted); break;
            case ["expect", var what, var text]: Expect(what, text.Trim('"')); break;
            case ["tap", var what, "until", var goal, .. var limit]: RepeatUntil(Pilot.TapAt, what, goal, limit); break;
            case ["tap", .. var place]: Pilot.TapAt(Point(place)); break;
            case ["follow"]: Follow(); break;
            case ["press", .. var place]: Pilot.Press(Point(place)); break;
            case ["move", .. var place]: Pilot.MoveTo(Point(place)); break;
            case ["release"]: Pilot.Release(); break;
            case ["drag", .. var place, var x, var y]: Drag(Point(place), Point([x, y])); break;
            case ["wheel", var what, var notches]: Pilot.TurnWheel(what, float.Parse(notches)); break;
            case ["wheel", var what, var notches, "until", var goal, .. var limit]:
                RepeatUntil(_ => Pilot.TurnWheel(what, float.Parse(notches)), what, goal, limit); break;
            case ["type", var text]: Pilot.Type(text.Trim('"')); break;
            case ["key", var name]: Pilot.Strike(Enum.Parse<Key>(name, ignoreCase: true)); break;
            case ["later", var hours]: run.SkipTime(TimeSpan.FromHours(double.Parse(hours))); break;
            case ["server"]: run.Serve(); break;
            case ["server", "zone", var member, var json]: Server.Zone[member] = JsonNode.Parse(json); break;
            case ["server", var step, var mishap, .. var times]: Spoil(step, mishap, times); break;
            case ["shot", var file]: run.Shoot(file); break;
            case ["look"]: Look(); break;
            default: throw new TourException("There is no such step; run the tour without a file to see them all.");
        }
    }

    private Vector2 Point(string[] place) => place switch
    {
        [var what] => Pilot.Reach(what),
        [var x, var y] => new Vector2(float.Parse(x), float.Parse(y)),
        _ => throw new TourException("A place is an element, or x and y."),
    };

    private void Follow()
    {
        Pilot.TapAt(Pilot.WaitFor("TutorialArrow").Get<UiRect>()!.ToCanvas(new Vector2(0, -50)));
        Pilot.Frames();
    }

    private void Drag(Vector2 from, Vector2 way) => Pilot.Drag(from, from + way);

    private void Spoil(string step, string mishap, string[] times) =>
        Server.Spoil(step, Enum.Parse<Mishap>(mishap, ignoreCase: true), times is [var count] ? int.Parse(count) : int.MaxValue);

    private void Look()
    {
        Pilot.Frames();
        Console.WriteLine(ScreenState.Describe());
    }

    private void Expect(string what, string text) => Pilot.RunUntil(
        () => Texts(what).Any(shown => shown.Contains(text, StringComparison.OrdinalIgnoreCase)),
        () => Sight.Find(what) == null ? $"{what} is not to be seen" : $"{what} shows \"{string.Join("\", \"", Texts(what))}\"");

    private static IEnumerable<string> Texts(string what) => Sight.All(what).SelectMany(Sight.TextsOf);

    private void RepeatUntil(Action<Vector2> act, string what, string goal, string[] limit)
    {
        var next = 0.0;

        Await(() =>
        {
            if (Sight.Find(goal) != null)
                return true;

            if (Time.Unscaled >= next && !InputLock.Current.IsLocked && Sight.Find(what) is { } target
                && Sight.OpenPoint(target) is { } point)
            {
                act(point);
                next = Time.Unscaled + SecondsBetweenTries;
            }

            return false;
        }, $"{goal} is not to be seen", limit);
    }

    private void Await(Func<bool> condition, string complaint, string[] limit)
    {
        var pilot = Pilot;
        var (state, movedAt) = (0, Time.Unscaled);

        pilot.RunUntil(() =>
        {
            if (Time.Frame % 60 == 0 && ScreenState.Fingerprint() is var now && now != state)
                (state, movedAt) = (now, Time.Unscaled);

            if (run.AwaitsServer)
                movedAt = Time.Unscaled;

            return Time.Unscaled - movedAt <= StillSeconds
                ? condition()
                : throw new TourException($"Nothing has moved for {StillSeconds} s, and {complaint}.");
        }, () => complaint, limit is [var seconds] ? float.Parse(seconds) : null);
    }
}
