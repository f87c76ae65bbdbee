namespace ContentBuilder.Data;

/// <summary>From the units that people write to those that the tables hold.</summary>
internal static class Amounts
{
    public static int Whole(double number) => (int)Math.Round(number, MidpointRounding.AwayFromZero);

    public static int Milliseconds(double seconds) => Whole(seconds * 1000);

    public static int Centimetres(double metres) => Whole(metres * 100);

    /// <summary>Percent as ten-thousandths.</summary>
    public static int Rate(double percent) => Whole(percent * 100);

    /// <summary>Reads the value as a curve, `times` x x ^ `power` + `plus` in multiples of `step`.</summary>
    public static int At(this YamlValue curve, double x)
    {
        var step = curve.Only("times", "power", "plus", "step")["step"].Int(1);
        return Whole((curve["times"].Double(0) * Math.Pow(x, curve["power"].Double(1)) + curve["plus"].Double(0)) / step) * step;
    }

    /// <summary>The key of a map's member, where keys are numbers.</summary>
    public static int KeyNumber(this YamlValue member) =>
        int.TryParse(member.Key, out var number) ? number : throw member.Error($"'{member.Key}' must be a whole number.");

    /// <summary>"Captain's Watch" as "captains_watch".</summary>
    public static string KeyOf(string name) =>
        string.Concat(name.ToLowerInvariant().Replace(' ', '_').Replace('-', '_').Where(x => char.IsAsciiLetterOrDigit(x) || x == '_'));
}
