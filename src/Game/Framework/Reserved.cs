using Engine.Assets;

namespace Kav.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CSVBlockReader
{
    public bool OpenUTF8Encoding(TextAsset asset) => Open(asset);

    public string GetBlock(int line, int index) => block_lines.FindAt(line).FindAt(index, "");

    /// <summary>The lines with a bar after each block, to be looked at in a debugger. Prints nothing itself.</summary>
    public string Debug_PrintAll() => string.Join('\n', block_lines.Select(line => string.Concat(line.Select(block => $"{block}|"))));
}

public sealed partial class CSVFile
{
    public void SetFiledText(int line, int field, string text) => m_textLines[line][field] = text;

    public void RemoveLine(int line)
    {
        if (line < LineCount)
            m_textLines.RemoveAt(line);
    }
}

public static partial class CSVProcessor
{
    public static string GetFieldTextFromCSV(string line, int start, int length) => Clean(line.Substring(start, length));

    public static bool CheckUtf8(string path)
    {
        using var file = File.OpenRead(path);

        return IsUtf8(file);
    }
}

public static partial class DownloadSpeedChecker
{
    public static long GetSpeedKBInSecond(long accumDownloadedKBSize)
    {
        var last = GameLoop.Current.Service(() => new Interval(0, 0, 0));

        if (Time.RealTime - last.Start > 1)
            last = GameLoop.Current.Provide(new Interval(Time.RealTime, accumDownloadedKBSize, accumDownloadedKBSize - last.SizeAtStart));

        return last.Speed;
    }
}

public static partial class EnumUtil
{
    public static string[] GetInspectorNames(Type type) =>
        type.IsEnum
            ? [.. Enum.GetValues(type).Cast<Enum>().Select(GetInspectorName)]
            : throw new ArgumentException("The specified type is not an enum.");

    public static string GetInspectorName(this Enum value) => MarkOf<InspectorNameAttribute>(value)?.DisplayName ?? value.ToString();
}

public static partial class ListExtensions
{
    public static void FillDefault<T>(this List<T>? list, int count) => list.Fill(default!, count);

    public static int IndexOfReverse<T>(this IReadOnlyList<T>? list, Func<T, bool> predicate)
    {
        var index = (list?.Count ?? 0) - 1;

        while (index >= 0 && !predicate(list![index]))
            index--;

        return index;
    }

    /// <summary>Steps forward, and starts over after the last element.</summary>
    public static T? RepeatNext<T>(this IReadOnlyList<T> list, ref int index) =>
        list.FindAt(index = index + 1 < list.Count ? index + 1 : 0);

    /// <summary>The first of the nearest; the largest number there is for an empty list.</summary>
    public static uint ClosestTo(this IEnumerable<uint> list, uint target) =>
        list.DefaultIfEmpty(uint.MaxValue).MinBy(number => Math.Abs((long)number - target));
}

public sealed partial class PoolingManager
{
    public void DestroyObject(PoolingObject? po)
    {
        if (po == null)
            return;

        po.NotifyGone();
        po.Object.Destroy();
    }
}

public sealed partial class PoolingObject
{
    /// <summary>Has it return itself, as if it had been out for so many seconds already.</summary>
    public void ReserveDestory(float duration) => (runningTime, isAutoDestroy) = (duration, true);

    /// <summary>The layer that the object had when it first woke.</summary>
    public int LayerNumber { get; private set; }

    protected override void OnCreated() => LayerNumber = Object.Layer;
}

public static partial class TimeUtils
{
    public static bool TryGetRemainTime(string? time, out TimeSpan remain) => TryGetRemainTimeUTC(ParseUTC(time), out remain);

    public static bool TryGetRemainTimeUTC(DateTime? expireTimeUTC, out TimeSpan elapsedTime) =>
        (elapsedTime = expireTimeUTC - ServerTimeUTC ?? TimeSpan.Zero) > TimeSpan.Zero;
}

public static partial class YieldCache
{
    public static Wait GetR(ILifetime owner, float seconds) => EngineYield.RealSeconds(owner, seconds);
}

public static partial class CConstants
{
    public static string GetResponseProtocolEventName(int cmd) => $"{EVENT_PROTOCOL_RESPONSE}{cmd}";
}
