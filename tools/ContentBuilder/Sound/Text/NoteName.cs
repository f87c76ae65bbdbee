/*
 * Converts between note names and half tone numbers, with twelve numbers to an octave.
 */
namespace ContentBuilder.Sound.Text;

/// <summary>Names such as D5 or Bb3 for numbered half tones (C4 = 60, A4 = 69 = 440 Hz).</summary>
public static class NoteName
{
    private static readonly string[] Names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    public static bool TryParse(string word, out int note)
    {
        note = 0;

        if (word.Length < 2 || word[0] is < 'A' or > 'G' || !char.IsDigit(word[^1]))
            return false;

        // The blanks stand for the black keys, so the place in the string is the distance from C:
        // E is 4, F is 5, B is 11.
        var step = "C D EF G A B".IndexOf(word[0]);
        var octave = word[^1] - '0';
        var sign = word[1..^1] switch { "" => 0, "#" => 1, "b" => -1, _ => int.MinValue };

        if (sign == int.MinValue)
            return false;

        // Bb3 gives 12 * (3 + 1) + 11 - 1 = 58.
        note = 12 * (octave + 1) + step + sign;
        return true;
    }

    public static string Of(int note) => $"{Names[((note % 12) + 12) % 12]}{note / 12 - 1}";

    /// <summary>
    /// The second remainder lifts negative notes into 0 to 11: -1 gives 11, which is B.
    /// </summary>
    public static string OfClass(int note) => Names[((note % 12) + 12) % 12];
}
