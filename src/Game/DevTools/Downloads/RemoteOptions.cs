namespace Kav.DevTools.Downloads;

internal sealed record RemoteOption() : StartOption(
    "remote", "[FOLDER]", "Publishes some bundles there as an update, which the game then has to download.")
{
    public override void Apply(Launch launch, string value)
    {
        var mishaps = MishapsOption.Read(launch["mishaps"]);
        launch.Prepare += () => RehearsalServer.Open(value.Length > 0 ? value : DataFolder.Current.PathOf("remote"), mishaps);
    }
}

internal sealed record MishapsOption() : StartOption(
    "mishaps", "full,cut,damaged", "what goes wrong with the download, each once and in that order.", "remote")
{
    public static List<Mishap> Read(string? list) =>
    [
        .. (list?.Split(',') ?? []).Select(word => Enum.TryParse<Mishap>(word, ignoreCase: true, out var mishap) && Enum.IsDefined(mishap)
            ? mishap
            : throw new FormatException($"--mishaps knows full, cut and damaged, but not '{word}'.")),
    ];
}

/// <summary>What can be made to go wrong in a rehearsed download.</summary>
internal enum Mishap
{
    /// <summary>The disk has no room.</summary>
    Full,

    /// <summary>The line breaks half-way through a file.</summary>
    Cut,

    /// <summary>One byte arrives changed.</summary>
    Damaged,
}
