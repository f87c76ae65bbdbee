using System.Text;

namespace Engine.Storage;

/// <summary>Files that survive a crash at any moment: written aside and renamed, and set aside when they turn out damaged.</summary>
public static class SafeFile
{
    /// <summary>How long another program may hold a file on Windows, as virus scanners and backups do, before its replacement fails.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    public static void WriteText(string path, string text, WriteOptions options = WriteOptions.None) =>
        Write(path, Encoding.UTF8.GetBytes(text), options);

    /// <summary>Afterwards the file is whole and new. If this throws, it is whole and old.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, WriteOptions options = WriteOptions.None)
    {
        var aside = path + ".tmp";
        var mode = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, BufferSize = 0 };

        if (options.HasFlag(WriteOptions.OwnerOnly) && !OperatingSystem.IsWindows())
            mode.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

        try
        {
            using (var file = new FileStream(aside, mode))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: !options.HasFlag(WriteOptions.DoNotWaitForDisk) && !IsTemporary(path));
            }

            Replace(path, aside);
        }
        catch when (File.Exists(aside))
        {
            Discard(aside);
            throw;
        }
    }

    /// <summary>Gives a file that was written aside its name, in the place of an older one.</summary>
    public static void Replace(string path, string aside)
    {
        if (!OperatingSystem.IsWindows() || !SpinWait.SpinUntil(() => HasReplaced(path, aside), Patience))
            File.Move(aside, path, overwrite: true);
    }

    /// <summary>Deletes a file that nobody needs any more. If another program holds it, it stays.</summary>
    public static void Discard(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception fault) when (IsDiskFault(fault))
        {
            Log.Info($"{Path.GetFileName(path)} stays: {fault.Message}");
        }
    }

    /// <summary>Reads and parses a file. One that makes <paramref name="parse"/> throw or answer null is set aside.</summary>
    /// <exception cref="IOException">It is there but cannot be opened, which says nothing about its content.</exception>
    public static FileRead<T> Read<T>(string path, Func<byte[], T?> parse) where T : class
    {
        if (!File.Exists(path))
            return new(null, null);

        var bytes = File.ReadAllBytes(path);

        try
        {
            if (parse(bytes) is { } value)
                return new(value, null);
        }
        catch (Exception fault) when (fault is not OutOfMemoryException)
        {
            // Only the kind of fault: a parser's message may quote the file, and the file may hold secrets.
            Log.Info($"{Path.GetFileName(path)} does not parse ({fault.GetType().Name}).");
        }

        return new(null, SetAside(path));
    }

    /// <summary>The path itself if no file has it, else the path with the lowest number from 2 up that is free.</summary>
    public static string FreeName(string path)
    {
        var free = path;

        for (var number = 2; File.Exists(free); number++)
            free = $"{path}{number}";

        return free;
    }

    /// <summary>Renames a file to a name that is still free, and answers that.</summary>
    public static string SetAside(string path)
    {
        var aside = FreeName(path + ".damaged");

        File.Move(path, aside);
        Log.Warning($"{Path.GetFileName(path)} is damaged and has been kept as {Path.GetFileName(aside)}.");
        return aside;
    }

    /// <summary>Does work that the program can go on without. A failure of the disk is announced as <see cref="SaveFailed"/>.</summary>
    public static bool Attempt(string fileName, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception fault) when (IsDiskFault(fault))
        {
            Log.Warning($"{fileName} cannot be reached: {fault.Message}");
            MessageBroker.Publish(new SaveFailed(fileName, fault));
            return false;
        }
    }

    /// <summary>Whether a fault is the disk's doing (full, gone, forbidden) and not the program's.</summary>
    public static bool IsDiskFault(Exception fault) => fault is IOException or UnauthorizedAccessException;

    // A loop without a folder of its own, as for a rehearsal or a test, keeps nothing beyond its end.
    private static bool IsTemporary(string path) =>
        GameLoop.IsRunning && DataFolder.Current is { IsTemporary: true } folder
        && Path.GetFullPath(path).StartsWith(folder.Root, StringComparison.Ordinal);

    private static bool HasReplaced(string path, string aside)
    {
        try
        {
            File.Move(aside, path, overwrite: true);
            return true;
        }
        catch (Exception fault) when (IsDiskFault(fault))
        {
            return false;
        }
    }
}

/// <summary>How a file is written, where the careful default does not fit.</summary>
[Flags]
public enum WriteOptions
{
    None = 0,

    /// <summary>Other users of the machine cannot read it.</summary>
    OwnerOnly = 1,

    /// <summary>Much faster. Still safe when the program dies, though not when the power does.</summary>
    DoNotWaitForDisk = 2,
}

/// <summary>What a file held. Both are null when there was none.</summary>
/// <param name="SetAsideAs">Where it lies now, if it was damaged.</param>
public readonly record struct FileRead<T>(T? Value, string? SetAsideAs) where T : class;

/// <summary>Sent through the broker when something that the player expects to be kept could not be written.</summary>
public sealed record SaveFailed(string FileName, Exception Reason);
