using Kav.Minigames;

namespace Kav.DevTools.Minigames;

/// <summary>How one round went that a simple player played without a window.</summary>
/// <param name="Fault">What went wrong, if anything: a broken rule, a logged error or warning, or a round that did not end.</param>
public sealed record MiniGameTrial(int Medal, int Score, float Seconds, string? Fault)
{
    private const float LongestRound = 600;

    /// <summary>Plays in a loop of its own, which ends any that is running.</summary>
    public static MiniGameTrial Play(MiniGameEntry game, int mode, int zone, PlayerSkill skill, int seed, int framesPerSecond = 60)
    {
        using var loop = new GameLoop(seed: seed);
        string? complaint = null;

        Log.Written += Note;

        try
        {
            var player = game.StartAlone(mode, zone, skill)!;

            while (!CMiniGameLoader.isShowMiniGameResult && (complaint ??= player.Fault) is null && Time.Unscaled < LongestRound)
                loop.Tick(1f / framesPerSecond);

            complaint ??= CMiniGameLoader.isShowMiniGameResult ? null : "The round did not end.";
            return new(CUserInfo.Instance.MiniGameResult, CUserInfo.Instance.MiniGameScore, (float)Time.Unscaled, complaint);
        }
        finally
        {
            Log.Written -= Note;
        }

        void Note(LogEntry entry) => complaint ??= entry.Level >= LogLevel.Warning ? entry.ToString() : null;
    }
}
