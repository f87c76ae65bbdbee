namespace Tour;

/// <summary>
/// Plays every script; pictures go to artifacts/TestResults/Tour. Only classes run side by side, so the scripts are dealt out to four.
/// </summary>
public abstract class ScriptTests
{
    private const int Lanes = 4;

    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Scripts");

    public static TheoryData<string> ScriptsOf(int lane) =>
    [
        .. Directory.GetFiles(Folder, "*.tour").Select(file => Path.GetFileNameWithoutExtension(file)).Order()
            .Where((_, index) => index % Lanes == lane),
    ];

    private static async Task PlayThrough(string script)
    {
        var (exitCode, output) = await TourTests.Play(Path.Combine(Folder, $"{script}.tour"), script);
        Assert.True(exitCode == 0, output);
    }

    public sealed class Lane0 : ScriptTests
    {
        [SkippableTheory]
        [MemberData(nameof(ScriptsOf), 0)]
        public Task The_script_plays_through(string script) => PlayThrough(script);
    }

    public sealed class Lane1 : ScriptTests
    {
        [SkippableTheory]
        [MemberData(nameof(ScriptsOf), 1)]
        public Task The_script_plays_through(string script) => PlayThrough(script);
    }

    public sealed class Lane2 : ScriptTests
    {
        [SkippableTheory]
        [MemberData(nameof(ScriptsOf), 2)]
        public Task The_script_plays_through(string script) => PlayThrough(script);
    }

    public sealed class Lane3 : ScriptTests
    {
        [SkippableTheory]
        [MemberData(nameof(ScriptsOf), 3)]
        public Task The_script_plays_through(string script) => PlayThrough(script);
    }
}
