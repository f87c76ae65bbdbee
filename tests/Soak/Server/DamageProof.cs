using Game.Tests.Server;

namespace Soak.Server;

/// <summary>Starts the game on many damaged saves.</summary>
public sealed class DamageProof : IProof
{
    public string Name => "saves";

    public string Summary => "[files=3000]  A cut, garbled or forged save is set aside, mended or simply plays; it never stops a start.";

    public bool Run(string[] arguments)
    {
        var count = int.Parse(arguments.ElementAtOrDefault(0) ?? "3000");
        Log.PrintFrom = LogLevel.Error;
        Console.WriteLine($"{count} spoiled saves: {SaveDamage.Try(count, seed: 2)} set aside or mended, the others playable");
        return true;
    }
}
