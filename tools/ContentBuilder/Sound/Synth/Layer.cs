using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Synth;

public enum Source { Sine, Triangle, Saw, Square, Pulse, Fm, Noise, Rumble, Crackle, Pluck, Strike, Sing }

public sealed record FilterSetting(FilterKind Kind, Curve Frequency, float Resonance);

/// <summary>The same layer played several times: a roll, an arpeggio, a shower of sparks.</summary>
/// <param name="Pitches">Offsets in half tones for each repeat, used in turn.</param>
/// <param name="Step">Further half tones added with each repeat.</param>
/// <param name="Fade">Decibels added with each repeat.</param>
/// <param name="Scatter">Half tones of chance up or down, kept to the game's five home notes.</param>
/// <param name="Rush">Factor on the waiting time with each repeat: below 1 the repeats hurry.</param>
public sealed record Repeat(
    int Times, float Every, (float Value, bool Relative)[] Pitches, float Step, float Fade, float Scatter, float Rush);

/// <summary>One line of a sound recipe: a source, its shape in time, its tone and its place.</summary>
public sealed record Layer
{
    public required Source Source { get; init; }
    public Curve Pitch { get; init; } = Curve.Flat(0, relative: true);
    public Shape Shape { get; init; } = Shape.Hit(0.3f);
    public float Gate { get; init; } = 0.1f;
    public float Decibel { get; init; }
    public float Start { get; init; }
    public float Pan { get; init; }
    public int Voices { get; init; } = 1;
    public float Detune { get; init; } = 12;
    public bool Wide { get; init; }
    public IReadOnlyList<FilterSetting> Filters { get; init; } = [];
    public float Drive { get; init; }
    public float RingHertz { get; init; }
    public float VibratoRate { get; init; }
    public float VibratoDepth { get; init; }
    public float VibratoDelay { get; init; }
    public float TremoloRate { get; init; }
    public float TremoloDepth { get; init; }
    public Repeat? Repeat { get; init; }

    /// <summary>Fm: frequency of the second wave as a multiple of the first, and how much it bends it.</summary>
    public float FmRatio { get; init; } = 1;
    public Curve FmAmount { get; init; } = Curve.Flat(1);

    /// <summary>Strike: the body that is struck. Sing: the vowels in turn.</summary>
    public string Body { get; init; } = "";

    /// <summary>Pluck: how hard the string's edge is. Crackle: grains a second. Sing: size of the throat.</summary>
    public float Amount { get; init; } = 0.5f;
}

/// <summary>What is asked of a layer: a pitch in half tones, a strength, and how long the key is held.</summary>
/// <param name="Shift">Half tones added to everything, fixed pitches too.</param>
public readonly record struct Touch(float Note, float Strength, int Gate, float Shift = 0, float SlideFrom = float.NaN);
