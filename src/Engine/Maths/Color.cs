using System.Globalization;

namespace Engine.Maths;

/// <summary>A colour with straight alpha. Channels run from 0 to 1 but are not clamped, so halving and doubling loses nothing.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);

    public static Color Black => new(0, 0, 0);

    public static Color Clear => default;

    public Vector3 Rgb => new(R, G, B);

    public Vector4 Rgba => new(R, G, B, A);

    public static Color operator *(Color left, Color right) => From(left.Rgba * right.Rgba);

    /// <summary>Scales all four channels.</summary>
    public static Color operator *(Color color, float factor) => From(color.Rgba * factor);

    public static Color From(Vector4 channels) => new(channels.X, channels.Y, channels.Z, channels.W);

    public static Color FromBytes(int red, int green, int blue, int alpha = 255) => From(new Vector4(red, green, blue, alpha) / 255);

    public static Color FromRgb(uint rgb) => FromBytes((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    public static Color Lerp(Color from, Color to, float share) => From(Vector4.Lerp(from.Rgba, to.Rgba, share));

    /// <inheritdoc cref="TryParse"/>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour; write #RRGGBB or #RRGGBBAA.");

    /// <summary>Reads <c>RRGGBB</c> or <c>RRGGBBAA</c>, with or without <c>#</c>.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        var digits = text.TrimStart('#');
        color = default;

        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, null, out var bits))
            return false;

        color = digits.Length == 6 ? FromRgb(bits) : FromRgb(bits >> 8).WithAlpha((bits & 0xFF) / 255f);
        return true;
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Four bytes as the graphics card wants them: red in the lowest.</summary>
    public uint Pack() => ToByte(R) | ToByte(G) << 8 | ToByte(B) << 16 | ToByte(A) << 24;

    /// <summary><c>#RRGGBB</c>, as runs in texts take it.</summary>
    public string ToHex() => $"#{ToByte(R):X2}{ToByte(G):X2}{ToByte(B):X2}";

    private static uint ToByte(float channel) => (uint)(Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}
