namespace ContentBuilder.Sound.Dsp;

/// <summary>How a sound's energy is spread over the frequencies.</summary>
public sealed class Spectrum
{
    private const int Size = 4096;
    private const int Windows = 200;

    private readonly double[] _power = new double[Size / 2];

    public Spectrum(Clip clip)
    {
        var block = new Complex[Size];

        // Samples spread over the whole piece tell its colour as well as every moment of it would.
        for (var at = 0; at < clip.Length; at += Math.Max(Size, clip.Length / Windows))
        {
            for (var i = 0; i < Size; i++)
            {
                var window = 0.5 - 0.5 * Math.Cos(2 * Math.PI * i / Size);
                var place = at + i;

                // Left and right travel through one transform as the two halves of a complex number.
                block[i] = place < clip.Length ? new Complex(clip.Left[place], clip.Right[place]) * window : Complex.Zero;
            }

            Transform(block);

            for (var i = 1; i < Size / 2; i++)
                _power[i] += Sq(block[i]) + Sq(block[Size - i]);
        }
    }

    /// <summary>How far the clear range from 2 to 5 kHz lies above the body of the sound, in decibels.</summary>
    public double Presence => Between(2000, 5000) - Between(125, 1000);

    public double Between(double low, double high)
    {
        var sum = 1e-20;

        for (var i = 1; i < Size / 2; i++)
        {
            var hertz = (double)i * Tuning.Rate / Size;

            if (hertz >= low && hertz < high)
                sum += _power[i];
        }

        return 10 * Math.Log10(sum);
    }

    private static double Sq(Complex value) => value.Real * value.Real + value.Imaginary * value.Imaginary;

    /// <summary>The fast Fourier transform, in place; the length must be a power of two.</summary>
    private static void Transform(Complex[] data)
    {
        var size = data.Length;

        for (int i = 1, j = 0; i < size; i++)
        {
            var bit = size >> 1;

            for (; (j & bit) != 0; bit >>= 1)
                j ^= bit;

            j |= bit;

            if (i < j)
                (data[i], data[j]) = (data[j], data[i]);
        }

        for (var length = 2; length <= size; length <<= 1)
        {
            var turn = Complex.FromPolarCoordinates(1, -2 * Math.PI / length);

            for (var start = 0; start < size; start += length)
            {
                var factor = Complex.One;

                for (var i = 0; i < length / 2; i++)
                {
                    var (a, b) = (data[start + i], data[start + i + length / 2] * factor);
                    data[start + i] = a + b;
                    data[start + i + length / 2] = a - b;
                    factor *= turn;
                }
            }
        }
    }
}
