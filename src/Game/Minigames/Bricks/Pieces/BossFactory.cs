namespace Kav.Minigames.Bricks;

/// <summary>Makes the bosses that a stage can name. The Landlord is the only one.</summary>
public sealed partial class BossFactory(GameField game)
{
    private readonly Func<BossData, Boss>[] _templates = [data => new Boss(game, data)];

    /// <param name="index">Counted from 1.</param>
    public Boss Get(int index, BossData data) => _templates[index - 1](data);
}
