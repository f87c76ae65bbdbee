using System.Runtime.CompilerServices;

namespace Ondrel;

/// <summary>A load of the asset service: how far it has come, and what it holds.</summary>
public interface IBundleDownloadOperation
{
    int Key { get; }

    long SizeKBytes { get; }

    /// <summary>An estimate of the kilobytes that are done.</summary>
    long CurrentSizeKBytes { get; }

    /// <summary>The number of locations to load.</summary>
    int Count { get; }

    int CurrentCount { get; }

    bool IsDone { get; }

    bool IsSucceeded { get; }

    /// <summary>Whether this part of a group holds the asset that was asked for.</summary>
    bool IsMainAsset { get; }

    AssetLoadHandle? Handle { get; }

    IReadOnlyList<AsyncOperationHandle> AddressableHandles { get; }

    /// <summary>The handle whose result is that of the whole operation, if there is one.</summary>
    AsyncOperationHandle? MainAddressableHandle { get; }

    /// <summary>Whether the operation survives a release that keeps what belongs to the application.</summary>
    bool ApplicationBundle { get; set; }

    AssetLoadHandle CreateExternalHandle(Task task);

    /// <summary>Releases all that was loaded, and ends a load that is under way.</summary>
    void ReleaseAddressableHandle();
}

/// <summary>What a caller of the asset service watches or awaits. Awaiting it never throws.</summary>
public sealed class AssetLoadHandle(IBundleDownloadOperation? operation, Task? task)
{
    public long SizeKBytes => operation?.SizeKBytes ?? 0;

    public long CurrentKBytes => operation?.CurrentSizeKBytes ?? 0;

    public int Count => operation?.Count ?? 0;

    public int CurrentCount => operation?.CurrentCount ?? 0;

    public bool IsDone => operation?.IsDone ?? true;

    public bool IsSucceeded => operation?.IsSucceeded ?? false;

    public object? Result => operation?.MainAddressableHandle?.Result;

    public Task Task => GameLoop.Current.Until(() => task is not { IsCompleted: false }).AsTask();

    public TaskAwaiter GetAwaiter() => Task.GetAwaiter();
}
