namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    private const int ShortestDisplayName = 3;

    public static string GetColorToStringRGB(Color color) => color.ToHex();

    public static string GetColorToStringRGBA(Color color) => $"{color.ToHex()}{color.Pack() >> 24:X2}";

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
