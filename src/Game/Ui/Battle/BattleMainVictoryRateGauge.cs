using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>The odds of winning, as a needle and as Dwindle's mood.</summary>
public sealed class BattleMainVictoryRateGauge : Component
{
    private const float Sweep = 160;
    private const float NeedleSpeed = 3;
    private const float SecondsPerMood = 2;
    private const float SpeechSeconds = 4.5f;
    private const float SecondsBetweenSpeeches = 12;

    private static readonly string[] Moods = ["smoking", "guttering", "flickering", "glowing", "blazing"];

    private SceneObject sp_Needle = null!;
    private Image sp_Mascot = null!;
    private SceneObject trs_speech = null!;
    private Label victorySpeechTXT = null!;
    private Label victoryRateTXT = null!;
    private float _sinceSpeech = SecondsBetweenSpeeches;
    private float _shown = 0.5f;
    private int _mood = Moods.Length / 2;
    private float _moodLeft;

    /// <summary>From 0 to 1; 0.5 is even.</summary>
    public float ratio { get; set; } = 0.5f;

    /// <summary>What Dwindle says in each mood, from the worst to the best.</summary>
    public Func<int, string>? speechTextGetterDelegate { get; set; }

    public void Say(string words) => (victorySpeechTXT.Text, _sinceSpeech) = (words, 0);

    protected override void OnUpdate()
    {
        _shown = float.Lerp(_shown, ratio, Math.Min(Time.UnscaledDelta * NeedleSpeed, 1));
        sp_Needle.LocalRotation = Angles.Euler(0, 0, (0.5f - _shown) * Sweep);
        victoryRateTXT.SetNumber((int)MathF.Round(_shown * 100), @"0\%");
        trs_speech.SetActive((_sinceSpeech += Time.UnscaledDelta) < SpeechSeconds);

        var mood = Math.Clamp((int)MathF.Ceiling(_shown * Moods.Length) - 1, 0, Moods.Length - 1);

        if ((_moodLeft -= Time.UnscaledDelta) > 0 || mood == _mood)
            return;

        (_mood, _moodLeft) = (mood, SecondsPerMood);
        sp_Mascot.Show($"mascot/{Moods[mood]}");
        Sounds.Play($"dwindle.{Moods[mood]}");
        sp_Mascot.Object.Get<UiClips>()!.Play(ClipSet.Hit);

        // The odds swing with every wave, and a remark on each swing would be chatter.
        if (speechTextGetterDelegate is not null && _sinceSpeech >= SecondsBetweenSpeeches)
            Say(speechTextGetterDelegate(mood));
    }
}
