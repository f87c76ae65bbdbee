using System.Buffers;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kav.Framework.Json;
using Kav.MockServer.Records;

namespace Kav.MockServer;

/// <summary>The offline player's records and their file. Changes are either committed to the file whole, or rolled back whole.</summary>
public sealed class MockDatabase(string path)
{
    public const string USERREPOSITORY_FILENAME = "user_repository.kav";

    /// <summary>The endings of the copies that are kept before a new game, and before a save is fitted to other content.</summary>
    public const string PreviousSuffix = ".previous";
    public const string UnmendedSuffix = ".unmended";

    private static readonly JsonSerializerOptions Format = new(GameJson.Options)
    {
        RespectNullableAnnotations = true,
        ReferenceHandler = null,
        NumberHandling = JsonNumberHandling.Strict,
    };

    private static readonly JsonWriterOptions Layout = new() { Indented = true, SkipValidation = true, Encoder = Format.Encoder };

    // Two buffers that change places, so that a save leaves no large garbage behind.
    private ArrayBufferWriter<byte> _committed = new();
    private ArrayBufferWriter<byte> _draft = new();

    public MockUserDataRepository Repository { get; private set; } = new();

    /// <summary>Where the file lies now, if the last load found it damaged.</summary>
    public string? SetAsideAs { get; private set; }

    public bool ExistUserInfoToFile => File.Exists(path);

    /// <summary>Takes the records from the file. False if there is none, or if it was damaged and has been set aside.</summary>
    public bool LoadUserInfoFromFile()
    {
        (var loaded, SetAsideAs) = SafeFile.Read(path, Parse);

        if (loaded is null)
            return false;

        Repository = loaded;
        Write(_committed);
        return true;
    }

    /// <summary>Begins from nothing. The old file stays beside the new one, in case that was not what the player meant.</summary>
    public void ClearUserRepository()
    {
        KeepCopy(PreviousSuffix);
        Repository = new();
    }

    /// <summary>Copies the file, if there is one, to a name with that ending. No earlier copy is overwritten.</summary>
    public void KeepCopy(string suffix)
    {
        if (ExistUserInfoToFile)
            File.Copy(path, SafeFile.FreeName(path + suffix));
    }

    /// <summary>Saves, unless nothing has changed or nobody has logged in.</summary>
    /// <exception cref="InvalidDataException">The records would not load again; the file stays as it was.</exception>
    public void Commit()
    {
        if (Repository.userRepository.Count == 0)
            return;

        Write(_draft);

        if (_draft.WrittenSpan.SequenceEqual(_committed.WrittenSpan))
            return;

        if (!SaveCheck.IsSound(Repository))
            throw new InvalidDataException("The records are not saved, as they would not load again.");

        SafeFile.Write(path, _draft.WrittenSpan);
        (_committed, _draft) = (_draft, _committed);
    }

    public void Rollback() =>
        Repository = _committed.WrittenCount == 0
            ? new()
            : JsonSerializer.Deserialize<MockUserDataRepository>(_committed.WrittenSpan, Format)!;

    public string GetUserInfoJsonFromFile() => ExistUserInfoToFile ? File.ReadAllText(path) : "";

    /// <summary>Makes a text the save, and the records in use. False, and nothing changes, if it is no sound save.</summary>
    public bool SetUserInfoJsonFromFile(string json)
    {
        MockUserDataRepository? parsed;

        try
        {
            parsed = Parse(System.Text.Encoding.UTF8.GetBytes(json));
        }
        catch (JsonException fault)
        {
            CLogger.Log($"JSON 형식이 올바르지 않습니다. {fault.Message}");
            return false;
        }

        if (parsed is null)
            return false;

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

    private static MockUserDataRepository? Parse(byte[] bytes)
    {
        var text = bytes.AsSpan(bytes.AsSpan().StartsWith("\uFEFF"u8) ? 3 : 0);
        return JsonSerializer.Deserialize<MockUserDataRepository>(text, Format) is { } read && SaveCheck.IsSound(read) ? read : null;
    }

    private void Write(ArrayBufferWriter<byte> buffer)
    {
        buffer.ResetWrittenCount();
        using var writer = new Utf8JsonWriter(buffer, Layout);
        JsonSerializer.Serialize(writer, Repository, Format);
    }
}
