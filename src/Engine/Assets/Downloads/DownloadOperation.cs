namespace Engine.Assets.Downloads;

/// <summary>A download of some bundles, to be watched from frame to frame or awaited.</summary>
public sealed class DownloadOperation
{
    private long _downloaded;

    internal DownloadOperation(long totalBytes, Func<DownloadOperation, Task> run)
    {
        TotalBytes = totalBytes;
        Task = run(this);
    }

    /// <summary>Fails with an <see cref="AssetException"/>. The bundles that came whole before that are kept.</summary>
    public Task Task { get; }

    public long TotalBytes { get; }

    public long DownloadedBytes => Interlocked.Read(ref _downloaded);

    /// <summary>The share that has arrived, from 0 to 1; with nothing to fetch it is 1.</summary>
    public float Progress => TotalBytes == 0 ? 1 : (float)DownloadedBytes / TotalBytes;

    public bool IsDone => Task.IsCompleted;

    public bool Succeeded => Task.IsCompletedSuccessfully;

    internal void Count(long bytes) => Interlocked.Add(ref _downloaded, bytes);
}
