using System.Text;

namespace Kav.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class NetFunction
{
    public static byte[] GZipDecompress(byte[] bytes) => ZipHelper.Unzip(bytes);

    public static object? ToDecompressedObject(string text, Type type) => ToObject(Decompress(text), type);

    public static T? ToDecompressedObject<T>(string text) => ToObject<T>(Decompress(text));

    public static byte[] ToByteArray(object value) => Encoding.UTF8.GetBytes(ToJson(value));

    public static DateTime UnixTimeStampToDateTime(uint seconds) => CMiscFunc.FromServerTime(seconds).ToLocalTime();

    public static uint DateTimeToUnixTimestamp(DateTime time) =>
        Convert.ToUInt32((time.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds);
}
