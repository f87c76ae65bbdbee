namespace Kav.DevTools.Cheats;

/// <summary>The commands of the battle's console, spelled as they are typed. A command's number does as well as its name.</summary>
public enum CommandType
{
    help, effect, summon, battle_log, killAllPlayer, killAllEnemies, kill, useSkill, useAutoSkill, camp, cut_event_enter,
    cut_event_victory, testBuff, personaCooltime, toggleTime, dissolve, undissolve, superPower, showReport, actorPlay, actorResume,
    win, lose, winStage,

    /// <summary>The number of commands.</summary>
    max,
}

/// <summary>One line of the console: a command and the words after it.</summary>
internal sealed record CheatLine(CommandType Command, string[] Arguments)
{
    public static readonly CommandType[] Commands = Enum.GetValues<CommandType>()[..^1];

    /// <summary>The commands whose hints name their arguments.</summary>
    public static readonly (CommandType Command, string Arguments)[] Hints =
    [
        (CommandType.effect, "[id] [duration](opt) [operation_value](opt)"),
        (CommandType.summon, "[id] [level] [count](default=1)"),
        (CommandType.battle_log, "[0=off/1=on](opt:toggle)"),
        (CommandType.useSkill, "[id]"),
        (CommandType.showReport, "[grading](opt)"),
    ];

    /// <exception cref="CheatRefusedException">The first word is no command.</exception>
    public static CheatLine Parse(string text)
    {
        var words = text.Split(' ');
        var index = int.TryParse(words[0], out var number) ? number : Array.FindIndex(Commands, command => $"{command}" == words[0]);

        return index >= 0 && index < Commands.Length
            ? new CheatLine(Commands[index], words[1..])
            : throw new CheatRefusedException($"There is no command '{words[0]}'; help lists them.");
    }

    /// <summary>An argument as a number; null for one that is missing or no whole number.</summary>
    public int? Number(int index) => int.TryParse(Arguments.ElementAtOrDefault(index), out var number) ? number : null;

    public int Require(int index, string what) => Number(index) ?? throw Wants(what);

    /// <summary>The argument as the id of a table's row.</summary>
    public int RequireId(int index, string what, IEnumerable<int> ids) =>
        Number(index) is { } id && ids.Contains(id) ? id : throw Wants($"the id of {what}, such as {ids.FirstOrDefault()}");

    public CheatRefusedException Wants(string what) => new($"{Command} wants {what}.");
}

/// <summary>A line that cannot be followed; the message tells the developer what is wanted.</summary>
internal sealed class CheatRefusedException(string message) : Exception(message);
