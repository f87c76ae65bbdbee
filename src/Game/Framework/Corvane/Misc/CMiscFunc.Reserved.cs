using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Engine.Graphics;

namespace Quillmarsh.Corvane;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class CMiscFunc
{
    /// <summary>The fingerprint of a text: 32 hexadecimal digits in lower case.</summary>
    [SuppressMessage("Security", "CA5351", Justification = "A fingerprint of a given form, which protects nothing.")]
    public static string GetMD5String(string data) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(data)));

    public static void SetLayerMaskAndSortingOrder(WorldSprite spriteRenderer, string layerName, int sortingOrder)
    {
        spriteRenderer.SetLayer(layerName);
        spriteRenderer.Order = sortingOrder;
    }

    public static Vector2 GetCameraCorner(Camera camera)
    {
        var aspect = GetScreenAspect(camera);

        return Vector2.Max(CornerAtSixteenToTen, new Vector2(CornerAtSixteenToTen.Y * aspect, CornerAtSixteenToTen.X / aspect));
    }

    /// <summary>Where a point of the world appears on a rectangle that fills the screen, from its centre.</summary>
    public static Vector2 GetCanvasPosition(Vector3 worldPos, UiRect canvasRect, Camera camera)
    {
        ArgumentNullException.ThrowIfNull(camera);
        ArgumentNullException.ThrowIfNull(canvasRect);

        return camera.WorldToCanvas(worldPos) / Canvas.Bounds.Size * canvasRect.Size;
    }

    /// <summary>
    /// The anchored position that puts the centre of <paramref name="to"/> where that of a rectangle at a canvas point is.
    /// </summary>
    public static Vector2 SwitchToRectTransform(Area fromRect, Vector2 fromPosition, UiRect to) =>
        to.AnchoredPosition + to.ToLocal(fromPosition + fromRect.Centre) - to.Bounds.Centre;

    /// <summary>A number from 0 to 999,999.</summary>
    public static int SafeRandom() => RandomRange(0, 1_000_000);

    public static int GetRandomIntUnder(int n) => RandomRange(0, n);

    public static List<T> ShuffleListObject<T>(List<T> list)
    {
        Shuffle(list);
        return list;
    }

    public static string SetSecondToDayHour(int ss) => $"{ss / Day:D2}:{ss % Day / Hour:D2}";

    public static DateTime FromServerTime(long serverTime) => DateTime.UnixEpoch.AddSeconds(serverTime);

    public static string GetMonthDate(DateTime date) => date.ToString("MMM");

    public static void ResetExecuteTime() => GameLoop.Current.Provide(new Timers { StartedAt = Time.RealTime });

    /// <summary>Seconds since the year 1, in UTC so that summer time gives and takes nothing.</summary>
    public static double GetTimeSecond() => TimeSpan.FromTicks(Time.UtcNow.Ticks).TotalSeconds;

    public static float GetDurationByFillAmount(float from, float to, float totalDuration)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(totalDuration);

        return Math.Abs(to - from) * totalDuration;
    }

    public static string GetConvertCurrency(long number) => ChangeNumberToString(number);

    public static string GetConvertCurrency(float number) => number.ToString("0.##");

    public static int ChangeStringToInt(string value) => int.Parse(Ungrouped(value, nameof(value)));

    public static string ChangeNumberTostring_KMBwithPrecision(long number, int precision) => Rounded(number, _ => precision);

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

    public static long GetFileSize(string _path) => File.Exists(_path) ? new FileInfo(_path).Length : 0;

    /// <summary>Empties a folder but for the names in <paramref name="excludePattern"/>, which stand between vertical bars.</summary>
    public static void RemoveSubDirecotry(string _path, string excludePattern)
    {
        if (!Directory.Exists(_path))
            return;

        foreach (var entry in Directory.GetFileSystemEntries(_path).ExceptBy(excludePattern.Split('|'), Path.GetFileName))
        {
            RemoveDirecotry(entry);
            RemoveFile(entry);
        }
    }

    public static string GetFacebookPhotoURL(object userid) => PhotoUrl(userid, "normal");

    public static string GetFacebookPhotoURL_Small(object userid) => PhotoUrl(userid, "square");

    public static string GetFacebookPhotoURL_Large(object userid) => PhotoUrl(userid, "large");

    private static readonly Vector2 CornerAtSixteenToTen = new(640, 400);

    /// <summary>Where the picture's right edge lies in the world, as near as the camera sees.</summary>
    public static float GetScreenAspect(Camera camera)
    {
        var (origin, direction) = camera.CanvasToRay(Canvas.Bounds.Max);

        return (origin + direction * (CameraView.Near / Vector3.Dot(direction, camera.Object.Forward))).X;
    }

    public static void RemoveFile(string _path)
    {
        if (File.Exists(_path))
            File.Delete(_path);
    }

    public static void RemoveDirecotry(string _path)
    {
        if (Directory.Exists(_path))
            Directory.Delete(_path, recursive: true);
    }
}
