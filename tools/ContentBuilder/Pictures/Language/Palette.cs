using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace ContentBuilder.Pictures.Language;

/// <summary>Reads colours: #RRGGBB or a theme name, then +lighter, -darker, /opacity or ~share(other), in per cent.</summary>
internal sealed partial class Palette(IReadOnlyDictionary<string, SKColor> named)
{
    public SKColor Colour(string text)
    {
        var parts = Syntax().Match(text);
        var name = parts.Groups["base"].Value;

        if (!named.TryGetValue(name, out var colour) && !(name.StartsWith('#') && SKColor.TryParse(name, out colour)))
            throw new FormatException($"'{text}' is no colour");

        foreach (Capture change in parts.Groups["change"].Captures)
        {
            var halves = change.Value[1..].Split('(', 2);
            var share = float.Parse(halves[0], CultureInfo.InvariantCulture) / 100;

            colour = change.Value[0] switch
            {
                '+' => colour.Lighter(share),
                '-' => colour.Darker(share),
                '/' => colour.Faded(share),
                _ => colour.Mixed(Colour(halves[1][..^1]), share),
            };
        }

        return colour;
    }

    [GeneratedRegex(@"^(?<base>#?\w+)(?<change>[-+/][\d.]+|~[\d.]+\((?:[^()]|\([^()]*\))+\))*$")]
    private static partial Regex Syntax();
}

/// <summary>The ways in which the game's pictures change a colour.</summary>
internal static class ColourMixing
{
    private static readonly SKColor CoolShadow = new(0x0C, 0x0A, 0x28);
    private static readonly SKColor WarmShadow = new(0x56, 0x0E, 0x20);

    extension(SKColor colour)
    {
        /// <summary>How warm the colour is: 0 for blues and greys, 1 for reds and golds.</summary>
        public float Warmth => Math.Clamp((colour.Red - colour.Blue) / 130f, 0, 1);

        public Vector3 Rgb => new Vector3(colour.Red, colour.Green, colour.Blue) / 255;

        public SKColor Mixed(SKColor other, float share) => new(
            (byte)float.Lerp(colour.Red, other.Red, share),
            (byte)float.Lerp(colour.Green, other.Green, share),
            (byte)float.Lerp(colour.Blue, other.Blue, share),
            colour.Alpha);

        public SKColor Lighter(float share) => colour.Mixed(SKColors.White, share);

        /// <summary>Cool colours sink into indigo and warm ones into deep red, so that gold and skin never turn olive.</summary>
        public SKColor Darker(float share)
        {
            var richer = new SKColor(Deepened(colour.Red), Deepened(colour.Green), Deepened(colour.Blue), colour.Alpha);
            return richer.Mixed(CoolShadow.Mixed(WarmShadow, colour.Warmth), share);

            byte Deepened(byte channel) => (byte)(255 * MathF.Pow(channel / 255f, 1 + share));
        }

        public SKColor Faded(float share) => colour.WithAlpha((byte)Math.Clamp(colour.Alpha * share, 0, 255));
    }
}
