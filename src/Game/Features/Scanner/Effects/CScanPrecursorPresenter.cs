using Engine.Animation;

namespace Kav.Features.Scanner.Effects;

/// <summary>Streaks of light across a cell that announce a hit.</summary>
public sealed class CScanPrecursorPresenter : Presenter<CScanPrecursorView>
{
    private const int CrossSteps = 55;
    private const int LineSteps = 100;

    /// <summary>A cross, at a random angle and size.</summary>
    public void PlayPrecursor()
    {
        var (angle, scale) = (Dice.Effects.Range(0, 180), Dice.Effects.Range(0.8f, 1));

        foreach (var (line, turn) in (ReadOnlySpan<(Animator, int)>)[(View.m_HitLine, angle), (View.m_HitLine_S, angle + 90)])
        {
            (line.Object.LocalRotation, line.Object.LocalScale) = (Angles.Euler(0, 0, turn), new Vector3(scale));
            Flash(line, "line", CrossSteps).Forget();
        }
    }

    public void PlaySpecialPrecursor() => Flash(View.m_Bonus_HitLine, "line", LineSteps).Forget();

    public void PlayDelayPrecursor() => Flash(View.m_HitLine_Delay, "line_delay", LineSteps).Forget();

    private async Task Flash(Animator line, string state, int steps)
    {
        line.Object.SetActive(true);
        line.Play(state, 0);
        await this.FixedSteps(steps);
        line.Object.SetActive(false);
    }
}

/// <summary>The streaks of the three precursors.</summary>
public sealed class CScanPrecursorView : View
{
    public Animator m_HitLine = null!;
    public Animator m_HitLine_S = null!;
    public Animator m_Bonus_HitLine = null!;
    public Animator m_HitLine_Delay = null!;
}
