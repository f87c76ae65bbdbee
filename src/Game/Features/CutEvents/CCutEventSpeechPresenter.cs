using Kav.Sound;

namespace Kav.Features.CutEvents;

/// <summary>Types the text of a speech bubble letter by letter, in real time.</summary>
public sealed class CCutEventSpeechPresenter : Presenter<ICutEventSpeechView>
{
    private const string LetterSound = "ui.letter";
    private const int LettersPerSound = 2;

    private string m_Speech = "";
    private bool m_HasNext;
    private int m_SpeechDelay;

    /// <summary>Whether the next mark shows when the typing ends.</summary>
    public bool HasNext { set => m_HasNext = value; }

    /// <summary>Milliseconds for each letter; 0 shows the rest with the next one.</summary>
    public int SpeechDelay { set => m_SpeechDelay = value; }

    public bool ShowNextMark { set => View.HasNext = value; }

    public void Setup(string speech, bool hasNext, int speechDelay) =>
        (m_Speech, m_HasNext, m_SpeechDelay) = (speech, hasNext, speechDelay);

    public async Task TypingSpeech()
    {
        if (m_Speech.Length == 0)
            return;

        View.Speech = m_Speech;

        if (m_SpeechDelay > 0)
        {
            View.VisibleLetters = 0;

            // No fixed step comes while the game's time stands still, and the typing must go on then too.
            await this.DelaySeconds(Time.FixedSeconds + m_SpeechDelay / 1000.0, Clock.Unscaled);

            var (typed, due) = (0, 1.0);

            // A machine that draws fewer frames than letters are due shows several at once.
            while (typed < m_Speech.Length && m_SpeechDelay > 0)
            {
                for (; typed < Math.Min((int)due, m_Speech.Length); typed++)
                {
                    if (typed % LettersPerSound == 0 && char.IsLetterOrDigit(m_Speech[typed]))
                        Sounds.Play(LetterSound);
                }

                View.VisibleLetters = typed;
                await this.NextFrame();
                due += Time.UnscaledDelta * 1000 / Math.Max(m_SpeechDelay, 1);
            }
        }

        (View.VisibleLetters, View.HasNext) = (int.MaxValue, m_HasNext);
    }
}
