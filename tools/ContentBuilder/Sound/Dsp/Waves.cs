namespace ContentBuilder.Sound.Dsp;

/// <summary>
/// One cycle of each basic wave, stored with fewer and fewer overtones, so that high notes never carry
/// overtones above what the sample rate can hold (those would come back as false tones).
/// </summary>
public static class Waves
{
    public const int Size = 4096;

    private const float HighestOvertone = 17000;
    private static readonly int[] OvertoneSteps =
        [1, 2, 3, 4, 5, 6, 8, 10, 12, 16, 20, 24, 32, 40, 48, 64, 80, 96, 128, 160, 192, 256, 320, 384, 512];

    public static readonly float[][] Sine = [Build(n => n == 1 ? 1 : 0, 1)];
    public static readonly float[][] Triangle = BuildAll(n => n % 2 == 0 ? 0 : (n % 4 == 1 ? 1f : -1f) * 0.81f / (n * n));
    public static readonly float[][] Saw = BuildAll(n => 0.6f / n);
    public static readonly float[][] Square = BuildAll(n => n % 2 == 0 ? 0 : 1.1f / n);
    public static readonly float[][] Pulse = BuildAll(n => 0.9f * MathF.Sin(MathF.PI * n * 0.22f) / n);

    public static float[] For(float[][] wave, float hertz)
    {
        if (wave.Length == 1)
            return wave[0];

        var allowed = HighestOvertone / Math.Max(hertz, 1);
        var index = 0;

        while (index + 1 < OvertoneSteps.Length && OvertoneSteps[index + 1] <= allowed)
            index++;

        return wave[index];
    }

    public static float Read(float[] table, float phase)
    {
        var place = phase * Size;
        var index = (int)place;
        var part = place - index;
        return table[index] + (table[index + 1] - table[index]) * part;
    }

    private static float[][] BuildAll(Func<int, float> strength) => [.. OvertoneSteps.Select(count => Build(strength, count))];

    private static float[] Build(Func<int, float> strength, int overtones)
    {
        var table = new float[Size + 2];

        for (var n = 1; n <= overtones; n++)
        {
            var gain = strength(n);

            if (gain == 0)
                continue;

            // The soft end of the series keeps the edges of the wave from ringing.
            if (overtones > 1)
                gain *= MathF.Cos(MathF.PI / 2 * n / (overtones + 1));

            for (var i = 0; i < table.Length; i++)
                table[i] += gain * MathF.Sin(2 * MathF.PI * ((long)n * i % Size) / Size);
        }

        return table;
    }
}
