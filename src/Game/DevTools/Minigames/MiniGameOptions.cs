/*
 * Lets the command line start one minigame alone, with an optional mode, zone and simple player.
 * Apply checks all values at once, so a wrong one throws before anything starts, and leaves the
 * start itself to launch.Start.
 */
using Kav.Features.Scanner;
using Kav.Minigames;

namespace Kav.DevTools.Minigames;

internal sealed record MiniGameOption()
    : StartOption("minigame", "NAME", "Plays match3, runner, shooter or bricks alone, round after round.")
{
    public override void Apply(Launch launch, string value)
    {
        var game = MiniGameEntry.Named(value);
        var (mode, zone) = (Number(launch, "mode", 0, MiniGameRound.Modes - 1), Number(launch, "zone", 1, MiniGameZones.Count) - 1);
        // IsDefined is needed because TryParse also accepts numbers: "7" would parse, though no
        // skill has that value.
        PlayerSkill? skill = launch["player"] is not { } word ? null
            : Enum.TryParse<PlayerSkill>(word, ignoreCase: true, out var given) && Enum.IsDefined(given) ? given
            : throw new FormatException("--player is clumsy, decent or good.");

        launch.Start = () =>
        {
            game.StartAlone(mode, zone, skill);
            // Posting lets the closing round finish its event before the next one starts. The
            // handler calls StartAlone and not this delegate, so it is subscribed only once.
            MiniGameResultNew.ClosedAlone.Subscribe(_ => GameLoop.Current.Post(() => game.StartAlone(mode, zone, skill)));
        };
    }

    /// <summary>
    /// A missing option gives the least value, which makes zone 1 the default.
    /// </summary>
    private static int Number(Launch launch, string option, int least, int most) =>
        launch[option] is not { } word ? least
        : int.TryParse(word, out var number) && number >= least && number <= most ? number
        : throw new FormatException($"--{option} is a number from {least} to {most}, not '{word}'.");
}

internal sealed record ModeOption() : StartOption("mode", "0..3", "which of its four modes.", "minigame");

internal sealed record ZoneOption() : StartOption("zone", "1..7", "which zone.", "minigame");

internal sealed record PlayerOption() : StartOption("player", "SKILL", "a clumsy, decent or good simple player plays it.", "minigame");
