namespace Kav.Ui.Hud;

/// <summary>A number that rolls up to a higher amount and shows a lower one at once.</summary>
/// <param name="owner">The rolling ends with it.</param>
/// <param name="write">Shows a number.</param>
public sealed class RollingCounter(Component owner, Action<long> write)
{
    public const float RollSeconds = 0.5f;

    private Tween? _rolling;
    private long _last;

    public RollingCounter(Label label) : this(label, label.SetAmount)
    {
    }

    /// <summary>Does nothing if it has that amount already. A rise starts from the last amount, not from where the roll stands.</summary>
    public void Show(long amount, float seconds = RollSeconds, Ease ease = Ease.OutQuad)
    {
        if (amount != 0 && amount == _last)
            return;

        _rolling?.Kill();

        if (amount > _last)
            _rolling = owner.Count(_last, amount, seconds, Clock.Unscaled, write, ease);
        else
            write(amount);

        _last = amount;
    }
}
