using Engine.Hosting;
using Engine.Input;

namespace Engine.Ui;

/// <summary>
/// The hand on the mouse, or the one on the keys. What binds takes its presses once it has stood there unchanged for half a second. If it
/// came while the hand was pressing quickly, those presses are meant for what was there before, and count only after a whole second.
/// </summary>
/// <remarks>
/// No press makes the wait longer, and what binds to nothing has none. Nor has a hand that has moved since its last press, not even for
/// what comes after it has arrived.
/// </remarks>
public sealed class Hand
{
    /// <summary>Seconds that it takes to see what has come.</summary>
    public const double Glance = 0.5;

    /// <summary>Seconds after which every press counts.</summary>
    public const double Look = 1;

    /// <summary>Seconds between two presses that make the second a new thought.</summary>
    private const double Pause = 0.45;

    private const long Never = -2;

    private readonly Row _row = GameLoop.Current.Service<Row>();
    private (Control? Control, Action? Meaning, string Words) _offer;
    private double _cameAt;
    private long _watchedFrame = Never;

    /// <summary>Whether anything has been pressed so recently that it matters what comes.</summary>
    public static bool AreBusy => Time.Unscaled - InputState.Current.LastPressedAt < Look;

    /// <summary>Tells the hand that it has gone elsewhere: what it finds there was there before, and its next press is a new thought.</summary>
    public void MoveOn()
    {
        (_offer, _watchedFrame) = (default, Never);

        if (_row.Hand == this)
            _row.Hand = null;
    }

    /// <summary>Tells it what it would press, in each frame in which hands are busy.</summary>
    public void Watch(SceneObject? target)
    {
        var control = target?.Get<Control>() is { IsBinding: true } binding ? binding : null;
        var offer = control == null ? default : (control, (control as Button)?.Action, WordsOf(control.Object));

        // What has come while nobody was busy surprises nobody.
        if (_offer != offer)
            (_offer, _cameAt) = (offer, Time.Frame - _watchedFrame > 1 ? double.NegativeInfinity : Time.Unscaled);

        _watchedFrame = Time.Frame;
    }

    /// <summary>Whether a press now is meant for what it hits; a control that refuses it says so.</summary>
    /// <param name="isEarly">Nothing takes presses yet. Such a one may go on with a row, but begins none.</param>
    public bool Press(bool isEarly = false)
    {
        var now = Time.Unscaled;
        var goesOn = _row.Hand == this && now - _row.LastAt < Pause;

        if (!goesOn && !isEarly)
            (_row.Hand, _row.BeganAt) = (this, now);

        if (goesOn || !isEarly)
            _row.LastAt = now;

        if (isEarly || _offer.Control is not { } control || now - _cameAt >= (_row.BeganAt >= _cameAt ? Glance : Look))
            return true;

        control.Refuse();
        return false;
    }

    // Prices and counts change with every press, and the control still means the same.
    private static string WordsOf(SceneObject target) =>
        string.Concat(Sight.TextsOf(target).SelectMany(text => text).Where(letter => !char.IsDigit(letter) && letter is not (',' or '.')));

    /// <summary>Quick presses of one hand. The first that the other hand makes is a new thought.</summary>
    private sealed class Row
    {
        public Hand? Hand;
        public double BeganAt;
        public double LastAt;
    }
}
