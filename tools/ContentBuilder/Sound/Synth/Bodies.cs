namespace ContentBuilder.Sound.Synth;

/// <summary>A way in which a struck thing swings: frequency as a multiple of the note, loudness, and how long it rings.</summary>
public readonly record struct Mode(float Ratio, float Gain, float Ring);

/// <summary>Struck bodies, told apart by the ratios of their overtones.</summary>
public static class Bodies
{
    public static readonly IReadOnlyDictionary<string, Mode[]> All = new Dictionary<string, Mode[]>
    {
        // Clear and round: the voice of buttons and of the lantern.
        ["glass"] = [new(1, 1, 1), new(2.0f, .32f, .62f), new(3.01f, .16f, .42f), new(5.43f, .1f, .2f), new(8.2f, .05f, .1f)],
        ["bell"] = [new(.5f, .25f, 1), new(1, 1, .9f), new(2, .5f, .7f), new(3, .3f, .5f),
            new(4.2f, .22f, .4f), new(5.43f, .16f, .3f), new(6.8f, .1f, .2f)],
        ["bar"] = [new(1, 1, 1), new(3.98f, .28f, .3f), new(9.6f, .1f, .1f)],
        ["wood"] = [new(1, 1, 1), new(2.57f, .55f, .6f), new(4.95f, .35f, .4f), new(7.9f, .18f, .25f)],
        ["metal"] = [new(1, .8f, 1), new(1.51f, .5f, .9f), new(2.756f, 1, .8f), new(4.1f, .5f, .7f),
            new(5.404f, .7f, .55f), new(8.93f, .4f, .35f), new(11.7f, .2f, .25f)],
        ["skin"] = [new(1, 1, 1), new(1.59f, .6f, .6f), new(2.14f, .4f, .45f), new(2.65f, .3f, .35f), new(3.5f, .18f, .25f)],
        ["stone"] = [new(1, 1, 1), new(1.83f, .8f, .7f), new(3.27f, .5f, .5f), new(4.9f, .4f, .35f), new(6.3f, .25f, .2f)],
    };
}

/// <summary>The strong frequencies of a singing throat for each vowel (Hz, gain, width in Hz).</summary>
public static class Vowels
{
    public readonly record struct Formant(float Hertz, float Gain, float Width);

    public static readonly IReadOnlyDictionary<char, Formant[]> All = new Dictionary<char, Formant[]>
    {
        ['a'] = [new(800, 1, 90), new(1180, .66f, 100), new(2850, .27f, 150), new(3900, .17f, 180)],
        ['e'] = [new(420, 1, 80), new(1900, .42f, 120), new(2700, .34f, 150), new(3600, .15f, 180)],
        ['i'] = [new(290, 1, 70), new(2150, .42f, 120), new(2950, .34f, 150), new(3900, .15f, 180)],
        ['o'] = [new(460, 1, 80), new(820, .5f, 90), new(2800, .16f, 150), new(3800, .1f, 180)],
        ['u'] = [new(330, 1, 70), new(700, .28f, 90), new(2650, .1f, 170), new(3800, .05f, 190)],
    };

    /// <summary>The throat between two vowels; the path may have any number of stops.</summary>
    public static Formant At(string path, int formant, float part)
    {
        var place = Math.Clamp(part, 0, 1) * (path.Length - 1);
        var index = Math.Min((int)place, path.Length - 1);
        var from = All[path[index]][formant];

        if (index == path.Length - 1)
            return from;

        var to = All[path[index + 1]][formant];
        var share = place - index;
        return new(
            from.Hertz * MathF.Pow(to.Hertz / from.Hertz, share),
            from.Gain * MathF.Pow(to.Gain / from.Gain, share),
            from.Width + (to.Width - from.Width) * share);
    }
}
