using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>The odds of winning, as a needle, a percentage and Dwindle's mood. Bands run from 0, the best, to 4.</summary>
public sealed class BattleMainVictoryRateGauge : Component
{
    private const float Sweep = 160;
    private const float NeedleSpeed = 10;
    private const float Tremble = 0.001f;
    private const float NoiseSpeed = 4;
    private const float SecondsPerBand = 2;
    private const float SpeechSeconds = 4.5f;

    private static readonly (float Above, string Mood, uint Rgb, string Text)[] Bands =
    [
        (0.8f, "blazing", 0x43FF62, "80~100%"),
        (0.6f, "glowing", 0xC8FF54, "60~80%"),
        (0.4f, "flickering", 0xFFF600, "40~60%"),
        (0.2f, "guttering", 0xFF7B21, "20~40%"),
        (float.NegativeInfinity, "smoking", 0xFF3621, "0~20%"),
    ];

    [Child("sp_Needle")] private Image holderImg = null!;
    private Image sp_Mascot = null!;
    private SceneObject trs_speech = null!;
    private Label victorySpeechTXT = null!;
    private Label victoryRateTXT = null!;
    private float beforeAnimCoolRemaining;
    private float noiseX;
    private float _speechLeft;
    private bool _isAdvice;
    private float _shown = 0.5f;

    /// <summary>Where the gauge stands, from 0 to 1; 0.5 is even.</summary>
    public float ratio { get; set => field = Math.Clamp(value, 0, 1); } = 0.5f;

    /// <summary>The band that is shown; -1 before the first.</summary>
    public int beforeAnimIdx { get; private set; } = -1;

    /// <summary>What Dwindle says in each band.</summary>
    public Func<int, string>? speechTextGetterDelegate { get; set; }

    public static int GetIdxFromRatio(float ratio)
    {
        var band = 0;

        while (ratio <= Bands[band].Above)
            band++;

        return band;
    }

    public static Color GetTextColorFromIdx(int idx) => Color.FromRgb(Bands[idx].Rgb);

    public string GetSpeechTextFromIdx(int idx) => speechTextGetterDelegate?.Invoke(idx) ?? Bands[idx].Text;

    public void PlayAnimByIdx(int idx)
    {
        sp_Mascot.Show($"mascot/{Bands[idx].Mood}");
        sp_Mascot.Object.Get<UiClips>()!.Play(ClipSet.Hit);
        Sounds.Play($"dwindle.{Bands[idx].Mood}");
    }

    /// <summary>Gives advice, which no remark on the odds cuts short.</summary>
    public void Say(string words) => Speak(words, isAdvice: true);

    protected override void OnUpdate()
    {
        var (seconds, band) = (Time.UnscaledDelta, GetIdxFromRatio(ratio));

        noiseX += NoiseSpeed * seconds;
        _shown = float.Lerp(_shown, ratio, Math.Min(seconds * NeedleSpeed, 1)) + (2 * Noise.At(noiseX, 0) - 1) * Tremble;
        holderImg.Alpha = 1 - Noise.At(noiseX + 0.5f, 0) / 2;
        holderImg.Object.LocalRotation = Angles.Euler(0, 0, (0.5f - _shown) * Sweep);
        victoryRateTXT.SetNumber((int)(ratio * 100), @"0\%");

        // Who stops the battle has something to say, often Dwindle himself, and he does not talk in two places at once.
        trs_speech.SetActive(!Time.BattlePause.IsPaused && (_speechLeft -= seconds) > 0);

        if (Time.BattlePause.IsPaused || (beforeAnimCoolRemaining -= seconds) > 0 || band == beforeAnimIdx)
            return;

        (beforeAnimIdx, beforeAnimCoolRemaining, victoryRateTXT.Color) = (band, SecondsPerBand, GetTextColorFromIdx(band));
        PlayAnimByIdx(band);

        if (!_isAdvice || _speechLeft <= 0)
            Speak(GetSpeechTextFromIdx(band), isAdvice: false);
    }

    private void Speak(string words, bool isAdvice)
    {
        (victorySpeechTXT.Text, _speechLeft, _isAdvice) = (words, SpeechSeconds, isAdvice);
        trs_speech.SetActive(false);
        trs_speech.SetActive(true);
    }
}
