/*
 * Splits a signal into lows, highs and a band, one sample at a time. Tune sets the coefficients
 * and must come before Run; it keeps the two state values, so retuning in mid-sound is possible.
 * Being a struct, a copy runs on with its own state.
 */
using System.Runtime.CompilerServices;

namespace ContentBuilder.Sound.Dsp;

public enum FilterKind { Low, High, Band }

/// <summary>A resonant filter that stays calm while its frequency moves (trapezoidal state-variable form).</summary>
public struct Filter
{
    private float _first, _second, _a1, _a2, _a3, _damping;

    public void Tune(float hertz, float resonance)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 16, Tuning.Rate * 0.45f) / Tuning.Rate);
        _damping = 1 / Math.Max(resonance, 0.3f);
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Run(float input, FilterKind kind)
    {
        var v3 = input - _second;
        var band = _a1 * _first + _a2 * v3;
        var low = _second + _a2 * _first + _a3 * v3;
        _first = 2 * band - (_first - Tuning.Floor);
        _second = 2 * low - _second;
        // The three outputs add up to the input.
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.High => input - _damping * band - low,
            _ => _damping * band,
        };
    }
}
