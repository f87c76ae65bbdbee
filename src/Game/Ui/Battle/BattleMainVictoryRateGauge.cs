using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>The odds of winning, as a needle and as Dwindle's mood.</summary>
public sealed class BattleMainVictoryRateGauge : Component
{
    private const float Sweep = 160;
    private const float NeedleSpeed = 3;
    private const float SecondsPerMood = 2;

    private static readonly string[] Moods = ["smoking", "guttering", "flickering", "glowing", "blazing"];

    private SceneObject sp_Needle = null!;
    private Image sp_Mascot = null!;
    private float _shown = 0.5f;
    private int _mood = Moods.Length / 2;
    private float _moodLeft;

    /// <summary>From 0 to 1; 0.5 is even.</summary>
    public float ratio { get; set; } = 0.5f;

    protected override void OnUpdate()
    {
        _shown = float.Lerp(_shown, ratio, Math.Min(Time.UnscaledDelta * NeedleSpeed, 1));
        sp_Needle.LocalRotation = Angles.Euler(0, 0, (0.5f - _shown) * Sweep);

        var mood = Math.Clamp((int)MathF.Ceiling(_shown * Moods.Length) - 1, 0, Moods.Length - 1);

        if ((_moodLeft -= Time.UnscaledDelta) > 0 || mood == _mood)
            return;

        (_mood, _moodLeft) = (mood, SecondsPerMood);
        sp_Mascot.Show($"mascot/{Moods[mood]}");
        Sounds.Play($"dwindle.{Moods[mood]}");
        sp_Mascot.Object.Get<UiClips>()!.Play(ClipSet.Hit);
    }
}
