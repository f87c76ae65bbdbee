using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using EngineLog = Engine.Diagnostics.Log;

namespace Quillmarsh.Corvane;

/// <summary>
/// The game's running commentary. It is silent, and costs nothing, unless a developer has the engine's log print its lowest level.
/// A fault that must be noticed belongs in the engine's log instead.
/// </summary>
public static partial class CLogger
{
    private static readonly Lock FileGate = new();

    public static int LogLevel { get; set; }

    /// <summary>The folder under which the commentary is also kept in files. None unless a developer asks for it.</summary>
    public static string? systemPath { get; private set; }

    /// <summary>Whether lines are written at all, for a caller whose line is costly to make.</summary>
    public static bool IsHeard => EngineLog.PrintFrom == Engine.Diagnostics.LogLevel.Info;

    /// <summary>A message, a format with its arguments, or a tag with a message.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Log(object? message, params ReadOnlySpan<object?> args) => Write("", message, args);

    /// <inheritdoc cref="Log"/>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void LogWarning(object? message, params ReadOnlySpan<object?> args) => Write("warning: ", message, args);

    /// <inheritdoc cref="Log"/>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void LogError(object? message, params ReadOnlySpan<object?> args) => Write("error: ", message, args);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void LogColor(string message, string color) => Write("", "<color={0}>{1}</color>", [color, message]);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Assert(bool condition) => AssertFormat(condition, "Assertion failed");

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void AssertFormat(bool condition, string message)
    {
        if (!condition)
            Write("error: ", message, []);
    }

    public static string CreateLogMessage(string tag, string message, DateTime time = default) => $"[{tag}] {message}";

    /// <summary>Adds a line to the file of its day, if there is a <see cref="systemPath"/>.</summary>
    public static void CreateLogFile(string logMessage, DateTime time)
    {
        lock (FileGate)
        {
            if (systemPath is null)
                return;

            try
            {
                var folder = Directory.CreateDirectory(systemPath + CGameConstants.FILE_LOG_PATH).FullName;
                File.AppendAllText(Path.Combine(folder, $"{time:yyyy-MM-dd}.txt"), $"{time:HH:mm:ss} {logMessage}\n");
            }
            catch (Exception fault) when (SafeFile.IsDiskFault(fault))
            {
                systemPath = null;
                EngineLog.Warning($"The commentary is no longer kept in files: {fault.Message}");
            }
        }
    }

    public static void SetFilePath(string? path) => systemPath = path;

    private static void Write(string level, object? message, ReadOnlySpan<object?> args)
    {
        if (!IsHeard)
            return;

        var caller = new StackTrace().GetFrames().Select(frame => frame.GetMethod()).First(x => x?.DeclaringType != typeof(CLogger));
        var time = TimeProvider.System.GetLocalNow().DateTime;
        var line = CreateLogMessage(TagOf(caller!), level + Format($"{message}", args), time);

        EngineLog.Info(line);
        CreateLogFile(line, time);
    }

    // The compiler moves lambdas and the rest of async methods into types of its own, with names such as "<Command>d__5".
    private static string TagOf(MethodBase caller)
    {
        var (type, name) = (caller.DeclaringType, caller.Name);

        while (type is { DeclaringType: { } outer } && type.Name.StartsWith('<'))
            (type, name) = (outer, name.StartsWith('<') ? name : type.Name);

        return $"{type?.Name}-{name.TrimStart('<').Split('>')[0]}";
    }

    internal static string Format(string text, ReadOnlySpan<object?> args)
    {
        try
        {
            if (!args.IsEmpty && text.Contains('{'))
                return string.Format(text, args);
        }
        catch (FormatException)
        {
            // A slip in a log line must never break the screen that wrote it.
        }

        return args.IsEmpty ? text : $"{text} {string.Join(' ', args)}";
    }
}
