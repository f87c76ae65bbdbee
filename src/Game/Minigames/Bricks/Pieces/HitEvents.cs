namespace Kav.Minigames.Bricks;

/// <summary>What wears bricks and the boss down: a ball or a missile.</summary>
public interface IHitter
{
    HitEvents Hits { get; }
}

/// <summary>What came of a hit. The brick or boss that was hit says it here, for whoever listens to the hitter.</summary>
public sealed class HitEvents
{
    /// <summary>A brick of that name was hit and still stands.</summary>
    public event Action<string>? OnStrikeBlockEvent;

    /// <summary>A brick was broken.</summary>
    public event Action<Block>? OnContactBlockEvent;

    public event Action<Boss>? OnContactBossEvent;

    /// <summary>Comes in place of the last hit's <see cref="OnContactBossEvent"/>.</summary>
    public event Action<Boss>? OnKillingBossEvent;

    internal void Report(Block block)
    {
        if (block.IsBroken)
            OnContactBlockEvent?.Invoke(block);
        else
            OnStrikeBlockEvent?.Invoke(block.BlockData.Name);
    }

    internal void Report(Boss boss) => (boss.IsBeaten ? OnKillingBossEvent : OnContactBossEvent)?.Invoke(boss);
}
