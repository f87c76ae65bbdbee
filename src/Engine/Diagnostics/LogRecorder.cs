using System.Collections.Concurrent;

namespace Engine.Diagnostics;

/// <summary>Keeps what is logged while it exists, for tests and tours that must know.</summary>
public sealed class LogRecorder : IDisposable
{
    private readonly ConcurrentQueue<LogEntry> _entries = new();

    public LogRecorder() => Log.Written += _entries.Enqueue;

    public IReadOnlyList<LogEntry> Entries => [.. _entries];

    public IReadOnlyList<LogEntry> Errors => [.. _entries.Where(entry => entry.Level == LogLevel.Error)];

    public IReadOnlyList<LogEntry> Warnings => [.. _entries.Where(entry => entry.Level == LogLevel.Warning)];

    public void Clear() => _entries.Clear();

    public void Dispose() => Log.Written -= _entries.Enqueue;
}
