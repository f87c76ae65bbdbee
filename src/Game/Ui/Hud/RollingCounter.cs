namespace Kav.Ui.Hud;

/// <summary>A number that rolls up to a higher amount and shows a lower one at once.</summary>
/// <param name="write">Shows a number; without it, the label gets the bare amount.</param>
public sealed class RollingCounter(Label label, Action<long>? write = null)
{
    public const float RollSeconds = 0.5f;

    private Tween? _rolling;
    private long _last;

    private Action<long> Write => field ??= write ?? label.SetAmount;

    /// <summary>Answers false if it has that amount already. A rise starts from the last amount, not from where the roll stands.</summary>
    public bool Show(long amount, float seconds = RollSeconds, Ease ease = Ease.OutQuad)
    {
        if (amount != 0 && amount == _last)
            return false;

        _rolling?.Kill();

        if (amount > _last)
            _rolling = label.Count(_last, amount, seconds, Clock.Unscaled, Write, ease);
        else
            Write(amount);

        _last = amount;
        return true;
    }
}
