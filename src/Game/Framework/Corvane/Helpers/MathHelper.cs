namespace Quillmarsh.Corvane;

/// <summary>A few sums that the standard library lacks or does otherwise.</summary>
public static partial class MathHelper
{
    /// <summary>Holds a value between two bounds. Where these cross, the lower one wins.</summary>
    public static long Clamp(long value, long min, long max) => value < min ? min : Math.Min(value, max);

    /// <summary>Writes a number with a metric prefix: "1.5 kB".</summary>
    public static string ToSIString(
        double number, string? unitSymbol =
            null, double groupWeight = 1000, string unitMultipliers = " kMGTPEZY", string unitDivider = " mµnpfazy")
    {
        var exponent = number == 0 ? 0 : (int)Math.Floor(Math.Log10(Math.Abs(number)) / Math.Log10(groupWeight));
        exponent = Math.Clamp(exponent, 1 - unitDivider.Length, unitMultipliers.Length - 1);
        var prefix = exponent > 0 ? unitMultipliers[exponent] : unitDivider[-exponent];

        return $"{number / Math.Pow(groupWeight, exponent):0.###} {prefix}{unitSymbol}";
    }
}
