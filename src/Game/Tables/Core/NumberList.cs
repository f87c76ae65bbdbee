using System.Globalization;

namespace Kav.Data;

/// <summary>Columns that hold their numbers as one text with commas.</summary>
internal static class NumberList
{
    public static T[] Parse<T>(string text)
        where T : IParsable<T> => Array.ConvertAll(text.Split(','), piece => T.Parse(piece, CultureInfo.InvariantCulture));
}
