using Game.Tests.Screens;

namespace Soak.Screens;

/// <summary>Lets monkeys who press on and on begin in each room in turn.</summary>
public sealed class ImpatientProof : MonkeyProof
{
    private const int MovesPerHaste = 50;

    public override string Name => "impatient";

    protected override string Claim => "Hammering one spot or key spends nothing that was not in sight for half a second.";

    /// <param name="moves">A hundred hasty presses take as long as this many moves.</param>
    protected override void Play(int seed, int moves) => Watch(Monkey.InHaste(seed), monkey => monkey.Play(moves / MovesPerHaste));
}
