namespace Engine.Diagnostics;

/// <summary>The process's log. Any thread may write, with or without a running loop. Never give it a password or a token.</summary>
public static class Log
{
    private static string? _lastPrinted;

    /// <summary>Every entry, printed or not, on the thread that wrote it.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>The least level that is printed to the error output.</summary>
    public static LogLevel PrintFrom { get; set; } = LogLevel.Warning;

    public static void Info(string message) => Write(new(LogLevel.Info, message));

    public static void Warning(string message) => Write(new(LogLevel.Warning, message));

    public static void Error(string message) => Write(new(LogLevel.Error, message));

    /// <summary>The one handler for faults that nobody caught. Cancellation is how work ends with its owner, and is ignored.</summary>
    public static void Fault(Exception fault, object? place = null)
    {
        if (fault is not OperationCanceledException)
            Write(new(LogLevel.Error, place is null ? fault.Message : $"{place}: {fault.Message}", fault));
    }

    /// <summary>Runs a callback whose failure must not stop its caller.</summary>
    public static void Guard(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception fault)
        {
            Fault(fault, callback.Target as EngineObject);
        }
    }

    private static void Write(LogEntry entry)
    {
        // A callback that fails in every frame would bury all else.
        if (entry.Level >= PrintFrom && Interlocked.Exchange(ref _lastPrinted, entry.Message) != entry.Message)
            Console.Error.WriteLine(entry);

        Written?.Invoke(entry);
    }
}

public enum LogLevel
{
    Info,
    Warning,
    Error,

    /// <summary>A threshold above every entry: nothing is printed.</summary>
    None,
}

/// <summary>One line of the log.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, Exception? Fault = null)
{
    public override string ToString() => Fault is null ? $"{Level}: {Message}" : $"{Level}: {Message}{Environment.NewLine}{Fault}";
}
