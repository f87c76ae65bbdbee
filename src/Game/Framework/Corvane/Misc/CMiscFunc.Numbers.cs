namespace Quillmarsh.Corvane;

/// <summary>
/// The framework's small functions: numbers and times as texts, chance, timers, files. The text functions run on any thread.
/// </summary>
public static partial class CMiscFunc
{
    private const string FallingColor = "bad";
    private const string SteadyColor = "#B3D9FF";

    private static readonly (long Size, string Suffix)[] Units =
        [(1_000_000_000_000, "T"), (1_000_000_000, "B"), (1_000_000, "M"), (1_000, "K")];

    /// <summary>1,234,567</summary>
    public static string ChangeNumberToString(long number) => number.ToString("#,##0");

    /// <summary>1,234.50</summary>
    public static string ChangeNumberToString(float number) => number.ToString("#,##0.00");

    public static long ChangeStringToLong(string value) => long.Parse(Ungrouped(value, nameof(value)));

    public static long GetChangedValue(string beforeValue, long current) =>
        current - long.Parse(Ungrouped(beforeValue, nameof(beforeValue)));

    public static int GetChangedValue(string beforeValue, int current) => current - int.Parse(Ungrouped(beforeValue, nameof(beforeValue)));

    public static string ToFixed(float value, int min) => ((float)Math.Round(value, min)).ToString();

    /// <summary>999, 1K, 999K, 1M: cut, never rounded up.</summary>
    public static string ChangeNumberToString_KMB(long number) => Cut(number, from: 1) ?? number.ToString();

    /// <summary>9999, 10K, 9999K, 10M</summary>
    public static string ChangeNumberToString_KMB_v2(long number) => Cut(number, from: 10) ?? number.ToString();

    /// <summary>99,999, 100K, 99999K, 100M</summary>
    public static string ChangeNumberToString_KMB_v3(long number) => Cut(number, from: 100) ?? ChangeNumberToString(number);

    /// <summary>Rounded to as many decimals as leave that many digits in all: 123.5K.</summary>
    public static string ChangeNumberToString_KMBwithMaxDigit(long number, int maxdigit) =>
        Rounded(number, scaled => Math.Max(0, maxdigit - Math.Floor(scaled).ToString().Length));

    /// <summary>A cost, then what the player has; coloured when that is too little. Shortened late, or "1K/1K" would hide the difference.</summary>
    public static string GenerateRequireResources(long current, long require, string color) =>
        ColoredIf(current < require, color, $"{ChangeNumberToString_KMB_v3(require)}/{ChangeNumberToString_KMB_v3(current)}");

    public static string GenerateRequireResourcesFull(long current, long require, string color) =>
        ColoredIf(current < require, color, ChangeNumberToString(require));

    public static string GenerateIncrementStat(int prev, int next, string color) => ((long)next - prev) switch
    {
        > 0 and var gain => Colored(color, $"(+{ChangeNumberToString(gain)})"),
        var loss => Colored(loss < 0 ? FallingColor : SteadyColor, $"({ChangeNumberToString(loss)})"),
    };

    public static string GenerateIncrementPersonaStat(float target, float current, string color)
    {
        var gap = ChangeNumberToString((long)Math.Abs(target - current));

        if (target == current)
            return $"({Colored(color, "-")})";

        return target < current ? $"({Colored("good", $"▲ {gap}")})" : $"({Colored("bad", $"▼ {gap}")})";
    }

    public static string ToOrdinal(long number) =>
        number < 0 ? number.ToString() : Ordinal(number, isTeen: number % 100 is >= 11 and <= 13);

    public static string GetRankText(long rank) => Ordinal(rank, isTeen: rank is >= 4 and <= 20);

    private static string Ordinal(long number, bool isTeen) =>
        number + ((isTeen ? 0 : number % 10) switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" });

    private static string Colored(string color, string text) => $"<color={color}>{text}</color>";

    private static string ColoredIf(bool condition, string color, string text) => condition ? Colored(color, text) : text;

    private static string Ungrouped(string text, string name) =>
        string.IsNullOrEmpty(text) ? throw new ArgumentException("A number is needed.", name) : text.Replace(",", "").Trim();

    private static (long Size, string Suffix) UnitOf(double number, int from)
    {
        foreach (var unit in Units)
        {
            if (number >= unit.Size * from)
                return unit;
        }

        return (1, "");
    }

    private static string? Cut(long number, int from) =>
        UnitOf(number, from) is { Size: > 1 } unit ? $"{number / unit.Size}{unit.Suffix}" : null;

    private static string Rounded(long number, Func<double, int> decimalsFor)
    {
        var (size, suffix) = UnitOf(Math.Abs((double)number), from: 10);
        var scaled = (double)number / size;

        return Math.Round(scaled, Math.Min(decimalsFor(scaled), 15)) + suffix;
    }
}
