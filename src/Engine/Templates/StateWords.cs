/*
 * Parses the attributes of one state setting in its constructor and keeps the results in
 * properties without setters. StateReader builds animator states from them. Length and Loops fall
 * back on the parsed clips, calls and appearances, so those must be assigned first.
 */
using Engine.Animation;
using Engine.Ui;

namespace Engine.Templates;

/// <summary>A <c>state</c> as it is written. It is read once, however many elements are made from it.</summary>
internal sealed class StateWords
{
    private static readonly string[] Known = ["id", "play", "length", "loop", "next", "call", "show", "hide", "default", "trigger", "when"];

    public StateWords(Setting setting)
    {
        if (setting.Attributes.Keys.FirstOrDefault(word => !Known.Contains(word)) is { } unknown)
            throw new FormatException($"a state has no attribute '{unknown}'; it has {string.Join(' ', Known)}");

        // Words with @ are timed appearances, the rest plain names. A lookup yields an empty
        // sequence for a missing key, so a state without show needs no special case.
        var shows = Shorthand.Split(setting["show"]).ToLookup(word => word.Contains('@'));

        var id = setting["id"] ?? throw new FormatException("a state needs an id");
        Names = [.. Shorthand.Split(id).SelectMany(AnimatorController.Family)];
        Clips = Shorthand.Clips(setting["play"]);
        // The sort is stable, so calls at the same time keep their written order.
        Calls = [.. Shorthand.Split(setting["call"]).Select(ReadCall).OrderBy(call => call.Time)];
        (Shown, Hidden, Appearances) = ([.. shows[false]], Shorthand.Split(setting["hide"]), [.. shows[true].Select(ReadAppearance)]);
        Length = setting["length"] is { } seconds ? Shorthand.Number(seconds) : Ends().Max();
        // All is true when there are no clips, hence the check that there is one.
        Loops = setting["loop"] is { } flag ? Shorthand.Flag(flag) : Clips.Length > 0 && Clips.All(clip => clip.Repeats);
        Next = setting["next"] is { } next ? new AnimatorTransition(next) { ExitTime = 1 } : null;
        IsDefault = setting["default"] is { } isDefault && Shorthand.Flag(isDefault);
        CanRestart = setting["trigger"] is not null;
        Conditions =
        [
            .. Shorthand.Split(setting["when"]).Select(ReadCondition),
            .. Shorthand.Split(setting["trigger"]).Select(trigger => new AnimatorCondition(trigger, ConditionKind.Trigger)),
        ];
    }

    public string[] Names { get; }

    public UiClip[] Clips { get; }

    /// <summary>By time.</summary>
    public MotionEvent[] Calls { get; }

    public string[] Shown { get; }

    public string[] Hidden { get; }

    public (string Element, float From, float To)[] Appearances { get; }

    public float Length { get; }

    public bool Loops { get; }

    public AnimatorTransition? Next { get; }

    public bool IsDefault { get; }

    /// <summary>All must hold for the state to begin by itself.</summary>
    public AnimatorCondition[] Conditions { get; }

    public bool CanRestart { get; }

    /// <summary>
    /// The 0 keeps Max from failing on a state with nothing timed. An appearance without an end
    /// counts by its start: show a@.5 and call Done@.3, without clips, give a length of 0.5.
    /// </summary>
    private IEnumerable<float> Ends() => Clips.Select(clip => clip.End).Concat(Calls.Select(call => call.Time)).Append(0)
        .Concat(Appearances.Select(span => float.IsFinite(span.To) ? span.To : span.From));

    /// <summary><c>auto</c>, <c>!auto</c> or <c>SubIndex=2</c>.</summary>
    private static AnimatorCondition ReadCondition(string word) => word.Split('=') is [var name, var number]
        ? new AnimatorCondition(name, ConditionKind.Equal, Shorthand.Number(number))
        : new AnimatorCondition(word.TrimStart('!'), word[0] == '!' ? ConditionKind.False : ConditionKind.True);

    /// <summary><c>sp_Glow@.5</c> or <c>sp_Glow@.5-2</c>.</summary>
    private static (string, float, float) ReadAppearance(string word)
    {
        var parts = word.Split('@');
        // .5-2 is split at the dash into 0.5 and 2, so neither time can be written as a
        // difference.
        var times = Array.ConvertAll(parts[1].Split('-'), time => Shorthand.Number(time));
        return (parts[0], times[0], times is [_, var to] ? to : float.PositiveInfinity);
    }

    /// <summary><c>OnFinished@.3</c> or <c>ShowPage(1)@.3</c>.</summary>
    private static MotionEvent ReadCall(string word)
    {
        var parts = word.Split('@');
        // ShowPage(1)@.3 yields ShowPage, 1 and the time 0.3; without brackets the argument is
        // empty, and without @ the time is 0. Calls are parted at blanks, so an argument cannot
        // hold one.
        var call = parts[0].Split('(', ')');
        return new MotionEvent(parts.Length > 1 ? Shorthand.Number(parts[1]) : 0, call[0], call.Length > 1 ? call[1] : "");
    }
}
