using Engine.Hosting;
using Kav.App;
using Kav.Features.Classic;

namespace Kav.DevTools;

/// <summary>What the command line asked for. The running loop has it as a service.</summary>
public sealed class Launch
{
    private readonly Dictionary<string, string> _given = [];

    /// <summary>The options of this run; none are set where no command line has started it.</summary>
    public static Launch Current => GameLoop.Current.Service<Launch>();

    /// <summary>Sets the new loop up, whatever is started in it.</summary>
    public Action? Prepare { get; set; }

    /// <summary>Runs once, in the new loop, before its first frame.</summary>
    public Action Start { get; set; } = GameStart.Run;

    /// <summary>When set, it plays the started game in place of a player, in even frames; the program ends with it.</summary>
    public Action<Pilot, IDisplay>? Script { get; set; }

    /// <summary>When set, it runs in the new loop in place of the game, no window opens, and its answer is the exit code.</summary>
    public Func<int>? Headless { get; set; }

    /// <summary>
    /// The folder for settings and saves. Without one it is the player's own, but a developer's start gets a temporary one, so that it
    /// never touches real saves.
    /// </summary>
    public string? DataFolder { get; set; }

    /// <summary>Where developers' tools keep what is to outlive a temporary folder; with the saves if it is not set.</summary>
    public string? ToolFolder { get; set; }

    /// <summary>The server to play on, in place of the network type and hosts that the build names.</summary>
    public Uri? Server { get; set; }

    public int? Seed { get; set; }

    public (int Width, int Height)? WindowSize { get; set; }

    public bool FullScreen { get; set; }

    /// <summary>Whether this is the game as a player starts it.</summary>
    public bool IsPlain => (Start == GameStart.Run || Start == ClassicStart.Run) && Prepare is null && Script is null && Headless is null;

    /// <summary>The value given for an option, named without its dashes; empty for a switch, null if it was not given.</summary>
    public string? this[string option] => _given.GetValueOrDefault(option);

    /// <exception cref="FormatException">The words cannot be understood; the message says why.</exception>
    public static Launch Parse(IReadOnlyList<string> words)
    {
        var (launch, options, chosen) = (new Launch(), TypeFinder.Make<StartOption>(), new List<StartOption>());

        for (var at = 0; at < words.Count; at++)
        {
            var option = options.Find(option => $"--{option.Name}" == words[at])
                ?? throw new FormatException($"There is no option '{words[at]}'; --help lists them.");
            var hasValue = option.Value is not null && at + 1 < words.Count && !words[at + 1].StartsWith("--", StringComparison.Ordinal);
            var value = hasValue ? words[++at] : "";

            if (value.Length == 0 && option.Value is [not '[', ..])
                throw new FormatException($"--{option.Name} needs {option.Value}.");

            launch._given[option.Name] = value;
            chosen.Add(option);
        }

        if (chosen.Find(option => option.GoesWith is { } other && launch[other] is null) is { } alone)
            throw new FormatException($"--{alone.Name} only goes with --{alone.GoesWith}.");

        foreach (var option in chosen)
            option.Apply(launch, launch._given[option.Name]);

        return launch;
    }

    /// <summary>Makes the loop that this launch runs in.</summary>
    public GameLoop MakeLoop(TimeProvider? time, string? dataFolder)
    {
        var loop = new GameLoop(time, Seed ?? (Script is null ? Environment.TickCount : 0), DataFolder ?? dataFolder);
        loop.Provide(this);
        Prepare?.Invoke();

        if (Server is not null)
            ServerOption.Connect(Server);

        return loop;
    }
}

/// <summary>One option of the command line. Found by type.</summary>
/// <param name="Name">Without its dashes.</param>
/// <param name="Value">What follows it, as the help shows it: FILE, or [FILE] if it may be left out; none for a switch.</param>
/// <param name="GoesWith">The option without which it would do nothing.</param>
public abstract record StartOption(string Name, string? Value, string Help, string? GoesWith = null)
{
    /// <summary>No loop runs yet, but all options have been read, so one may look at another. Bad values throw a FormatException.</summary>
    public virtual void Apply(Launch launch, string value)
    {
    }
}
