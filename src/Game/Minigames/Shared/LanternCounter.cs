namespace Kav.Minigames;

/// <summary>The lantern that holds what is left of a round, time or moves, and turns red near the end.</summary>
public sealed class LanternCounter : Component
{
    private const int FewSeconds = 10;

    private Image sp_Lantern = null!;
    private Label txt_Timer = null!;
    private Label txt_Unit = null!;
    private int _seconds = -1;

    public bool IsLow { get; private set; }

    public void Open(string unit, float fontSize)
    {
        (txt_Unit.Text, txt_Timer.FontSize) = (unit, fontSize);
        Object.SetActive(true);
    }

    /// <summary>Shows a time as minutes and seconds. It may be called in every frame.</summary>
    public void ShowTime(int seconds)
    {
        if (seconds == _seconds)
            return;

        txt_Timer.SetMinutes(_seconds = seconds);
        SetLow(seconds <= FewSeconds);

        if (IsLow)
            txt_Timer.PlayHit();
    }

    /// <summary>The lantern swings with every new count.</summary>
    public void ShowCount(int count, bool isLow)
    {
        _seconds = -1;
        txt_Timer.SetNumber(count);
        SetLow(isLow);
        this.PlayHit();
    }

    private void SetLow(bool isLow)
    {
        if (isLow != IsLow)
            sp_Lantern.Show((IsLow = isLow) ? "minihud/lantern/low" : "minihud/lantern/calm");
    }
}
