namespace Kav.Minigames.Match3;

// What scenes may call. No part of the game does.
public sealed partial class LevelManager
{
    private const float SecondsToMatch = 0.2f;

    /// <summary>Starts a cascade after a moment, unless one is running by then.</summary>
    public Task FindMatchDelay() => delayedCall(SecondsToMatch, FindMatches);

    public async Task delayedCall(float sec, Action? action)
    {
        await this.DelaySeconds(sec, Clock.Scaled);
        action?.Invoke();
    }
}
