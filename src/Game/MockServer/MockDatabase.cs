using System.Buffers;
using System.Text.Json;
using Kav.MockServer.Records;

namespace Kav.MockServer;

/// <summary>The offline player's records and their file. Changes are either committed to the file whole, or rolled back whole.</summary>
public sealed partial class MockDatabase(string path)
{
    public const string USERREPOSITORY_FILENAME = "user_repository.kav";

    /// <summary>The endings of the copies that are kept before a new game, and before a save is fitted to other content.</summary>
    public const string PreviousSuffix = ".previous";
    public const string UnmendedSuffix = ".unmended";

    private static readonly JsonSerializerOptions Format = SaveReader.Format;
    private static readonly JsonWriterOptions Layout = new() { Indented = true, SkipValidation = true, Encoder = Format.Encoder };

    // Two buffers that change places, so that a save leaves no large garbage behind.
    private ArrayBufferWriter<byte> _committed = new();
    private ArrayBufferWriter<byte> _draft = new();
    private Task _writing = Task.CompletedTask;

    public MockUserDataRepository Repository { get; private set; } = new();

    /// <summary>Where the file lies now, if the last load found it damaged.</summary>
    public string? SetAsideAs { get; private set; }

    /// <summary>Where a copy of the file lies, if the last load found values in it that had to be mended.</summary>
    public string? UnmendedAs { get; private set; }

    public bool ExistUserInfoToFile => File.Exists(path);

    /// <summary>Takes the records from the file. False if there is none, or if it was damaged and has been set aside.</summary>
    public bool LoadUserInfoFromFile()
    {
        List<string> mends = [];
        (var loaded, SetAsideAs) = SafeFile.Read(path, bytes => SaveReader.Read(bytes, mends));
        UnmendedAs = null;

        if (loaded is null)
            return false;

        Repository = loaded;
        _committed.ResetWrittenCount();

        if (mends.Count == 0)
        {
            Write(_committed);
            return true;
        }

        // Nothing counts as committed yet, so that the next commit writes what was mended.
        mends.ForEach(mend => Log.Warning($"{USERREPOSITORY_FILENAME}: {mend}"));
        UnmendedAs = KeepCopy(UnmendedSuffix);
        return true;
    }

    /// <summary>Begins from nothing. The old file stays beside the new one, in case that was not what the player meant.</summary>
    public void ClearUserRepository()
    {
        KeepCopy(PreviousSuffix);
        Repository = new();
    }

    /// <summary>Copies the file to a free name with that ending, and answers that; null if there is no file.</summary>
    public string? KeepCopy(string suffix)
    {
        if (!ExistUserInfoToFile)
            return null;

        var copy = SafeFile.FreeName(path + suffix);
        File.Copy(path, copy);
        return copy;
    }

    /// <summary>Saves, unless nothing has changed or nobody has logged in.</summary>
    /// <exception cref="InvalidDataException">The records make no sense. They are rolled back, and the file stays as it was.</exception>
    public void Commit()
    {
        if (HasDrafted())
            WriteDraft();
    }

    /// <summary>Does the same, but leaves the disk to another thread. Until that is done, the records must stay as they are.</summary>
    /// <inheritdoc cref="Commit"/>
    public Task CommitInBackground() => HasDrafted() ? _writing = Task.Run(WriteDraft) : Task.CompletedTask;

    /// <summary>Returns when no save is being written any more.</summary>
    public void AwaitDisk() => Task.WaitAny(_writing);

    public void Rollback() =>
        Repository = _committed.WrittenCount == 0
            ? new()
            : JsonSerializer.Deserialize<MockUserDataRepository>(_committed.WrittenSpan, Format)!;

    /// <summary>Makes a text the save, and the records in use. False, and nothing changes, if it is no sound save.</summary>
    public bool SetUserInfoJsonFromFile(string json)
    {
        List<string> mends = [];

        try
        {
            if (SaveReader.Read(System.Text.Encoding.UTF8.GetBytes(json), mends) is null || mends.Count > 0)
                return false;
        }
        catch (JsonException fault)
        {
            CLogger.Log($"JSON 형식이 올바르지 않습니다. {fault.Message}");
            return false;
        }

        SafeFile.WriteText(path, json);
        return LoadUserInfoFromFile();
    }

    /// <inheritdoc cref="SetUserInfoJsonFromFile"/>
    public bool CopyFromUserInfoFile(string source) => File.Exists(source) && SetUserInfoJsonFromFile(File.ReadAllText(source));

    /// <summary>Keeps a copy of the save under a name, in the folder "userinfo" beside it.</summary>
    public void CopyToUserInfoFile(string name)
    {
        if (!SafePath.IsPlainName(name))
            throw new ArgumentException("A copy is named with letters, digits, dots, dashes and underscores.", nameof(name));

        if (ExistUserInfoToFile)
            SafeFile.Write(Path.Combine(Path.GetDirectoryName(path)!, "userinfo", name + ".kav"), File.ReadAllBytes(path));
    }

    // Whether there is anything to save. It then stands in the draft.
    private bool HasDrafted()
    {
        AwaitDisk();

        if (Repository.userRepository.Count == 0)
            return false;

        Write(_draft);

        if (_draft.WrittenSpan.SequenceEqual(_committed.WrittenSpan))
            return false;

        List<string> faults = [];

        if (!SaveCheck.Mend(Repository, faults) || faults.Count > 0)
        {
            Rollback();
            throw new InvalidDataException($"The records are not saved: {string.Join(' ', faults)}");
        }

        return true;
    }

    private void WriteDraft()
    {
        SafeFile.Write(path, _draft.WrittenSpan);
        (_committed, _draft) = (_draft, _committed);
    }

    private void Write(ArrayBufferWriter<byte> buffer)
    {
        buffer.ResetWrittenCount();
        using var writer = new Utf8JsonWriter(buffer, Layout);
        JsonSerializer.Serialize(writer, Repository, Format);
    }
}
