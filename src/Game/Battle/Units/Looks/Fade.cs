namespace Kav.Battle.Units.Looks;

/// <summary>A value from 0 to 1 that can be sent on its way. A new way replaces the old one.</summary>
public sealed class Fade
{
    private float _goal = 1;
    private float _perSecond;
    private float _delay;

    public float Value { get; private set; } = 1;

    public void Set(float value) => Value = _goal = value;

    public void Run(float from, float to, float seconds, float delay = 0) =>
        (Value, _goal, _perSecond, _delay) = (from, to, 1 / seconds, delay);

    public void Advance(float seconds)
    {
        if (Value == _goal || (_delay -= seconds) > 0)
            return;

        Value += Math.Clamp(_goal - Value, -_perSecond * seconds, _perSecond * seconds);
    }
}
