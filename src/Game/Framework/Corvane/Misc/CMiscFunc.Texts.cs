using System.Collections;

namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    private const int ShortestDisplayName = 3;

    /// <summary>Reads "255,128,0"; what is missing at the end is 0.</summary>
    public static Color ColorParser(string colorString)
    {
        var channels = new float[3];

        foreach (var (index, part) in colorString.Split(',').Index())
            channels[index] = float.Parse(part) / 255;

        return new Color(channels[0], channels[1], channels[2]);
    }

    public static string ColorToBBCCodeColorString(Color color) =>
        $"[{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}]";

    public static string GetColorToStringRGB(Color color) => color.ToHex();

    public static string GetColorToStringRGBA(Color color) => $"{color.ToHex()}{color.Pack() >> 24:X2}";

    public static List<int> StrToListInt(string str, int offset = 0) => [.. StrToArrayInt(str).Select(number => number + offset)];

    public static int[] StrToArrayInt(string readString) => Array.ConvertAll(readString.Split(','), int.Parse);

    public static byte[] StrToByteArray(string readString) => Array.ConvertAll(readString.Split(','), byte.Parse);

    public static int MakeSafeInt(string encode_num) => int.Parse(encode_num.Replace("ENC_", "").Replace("_ENC", ""));

    public static bool CheckInSymbolList(int id, List<int> list) => list.Contains(id);

    /// <summary>Where the id first stands, or null.</summary>
    public static int? CheckInSymbolList(int id, int[] list) => Array.IndexOf(list, id) is >= 0 and var index ? index : null;

    public static bool BetweenInt(int target, int min, int max, bool includeMin = true, bool includeMax = true) =>
        (includeMin ? target >= min : target > min) && (includeMax ? target <= max : target < max);

    public static bool IsNullableType<T>(T value) => Nullable.GetUnderlyingType(typeof(T)) is not null;

    /// <summary>Joins items with a separator. Empty ones at the start leave none.</summary>
    public static string IEnumerableToString(IEnumerable enumerable, char seperator) =>
        string.Join(seperator, enumerable.Cast<object?>().Select(item => $"{item}").SkipWhile(text => text.Length == 0));

    public static void LogList(IEnumerable enumerable) => Log.Error(string.Concat(enumerable.Cast<object?>().Select(item => $", {item}")));

    /// <summary>"blue.F" for blue fox.</summary>
    public static string GetProperDisplayNameForce(string firstname, string lastname, string? nickname, int maxLength) =>
        $"{Start(firstname, Math.Max(maxLength, ShortestDisplayName) - 2)}.{Initial(lastname)}";

    public static string GetProperDisplayNameByNickname(string? nickname, int maxLength)
    {
        if (string.IsNullOrEmpty(nickname))
            return "";

        var length = Math.Min(nickname.Length, maxLength);

        if (nickname.Split(' ') is [var first, .., var last])
            return GetProperDisplayNameForce(first, last, null, length);

        if (nickname.Split('.') is [{ Length: >= 2 } head, var second, ..])
            return $"{Initial(head)}{Start(head[1..].ToLowerInvariant(), length - ShortestDisplayName)}.{Initial(second)}";

        return Start(nickname, length);
    }

    private static string Start(string text, int length) => text[..Math.Clamp(length, 0, text.Length)];

    private static string Initial(string text) => Start(text, 1).ToUpperInvariant();
}
