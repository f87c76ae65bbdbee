using System.Diagnostics;
using System.Text.Json;

namespace Soak.Presses;

/// <summary>A process of its own that tries one moment after another: a process has but one game loop, and a machine many cores.</summary>
internal sealed class Worker : IDisposable
{
    public const string Word = "worker";

    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    private readonly Process _process = Process.Start(new ProcessStartInfo(
        Path.ChangeExtension(typeof(Worker).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null), [PressesProof.Command, Word])
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
    })!;

    /// <summary>The other end of <see cref="Try"/>, until the input ends.</summary>
    public static void Serve()
    {
        while (Console.ReadLine() is { } line)
            Console.WriteLine(JsonSerializer.Serialize(Trial.Of(JsonSerializer.Deserialize<Moment>(line, Format)!), Format));
    }

    /// <exception cref="InvalidOperationException">The game broke; the error output says how.</exception>
    public Trial Try(Moment moment)
    {
        _process.StandardInput.WriteLine(JsonSerializer.Serialize(moment, Format));

        return JsonSerializer.Deserialize<Trial>(
            _process.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"The game broke at {moment}."), Format)!;
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        _process.WaitForExit();
        _process.Dispose();
    }
}
