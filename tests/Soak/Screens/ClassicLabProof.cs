using Game.Tests.Classic;

namespace Soak.Screens;

/// <summary>Lets many monkeys play in the older lab and cargo alone.</summary>
public sealed class ClassicLabProof : MonkeyProof
{
    public override string Name => "classic-lab";

    protected override string Claim => "Random taps in the older lab log no error, and client and server agree afterwards.";

    protected override void Play(int seed, int moves) =>
        Watch(OldLabMonkey.Make(seed), monkey => Console.WriteLine($"{OldLabMonkey.Play(monkey, moves)} changes of the minerals"));
}
