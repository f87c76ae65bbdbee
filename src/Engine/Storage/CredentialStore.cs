using System.Security.Cryptography;
using System.Text.Json;

namespace Engine.Storage;

/// <summary>Keeps secrets apart from the settings.</summary>
public interface ICredentialStore
{
    static ICredentialStore Current => GameLoop.Current.Service<ICredentialStore>(static () => new FileCredentialStore(DataFolder.Current));

    /// <summary>
    /// The secret, or null if there is none or an empty one. One that an earlier version left among the settings is moved to the store
    /// first, or stays there if that cannot be written.
    /// </summary>
    /// <exception cref="IOException">The store cannot be read, so there may well be one.</exception>
    static string? ReadOrTakeOver(string key)
    {
        var (kept, open) = (Current.Read(key) ?? "", Settings.Current.GetString(key));

        if (open.Length > 0 && (kept.Length > 0 || SafeFile.Attempt(FileCredentialStore.FileName, () => Current.Write(key, open))))
            Settings.Current.Delete(key);

        return kept.Length > 0 ? kept : open.Length > 0 ? open : null;
    }

    /// <summary>The secret, or null if there is none.</summary>
    /// <exception cref="IOException">The store cannot be read, so there may well be one.</exception>
    string? Read(string key);

    void Write(string key, string secret);

    void Delete(string key);
}

/// <summary>A file that only its owner can read. On Windows it is also sealed with the user's login.</summary>
public sealed class FileCredentialStore(DataFolder folder) : ICredentialStore
{
    public const string FileName = "credentials.dat";

    private readonly string _path = folder.PathOf(FileName);

    public string? Read(string key) => Load().GetValueOrDefault(key);

    public void Write(string key, string secret) => Change(secrets => secrets[key] = secret);

    public void Delete(string key) => Change(secrets => secrets.Remove(key));

    private Dictionary<string, string> Load()
    {
        try
        {
            return File.Exists(_path) ? Parse(File.ReadAllBytes(_path)) : [];
        }
        catch (Exception fault) when (fault is JsonException or CryptographicException or UnauthorizedAccessException)
        {
            throw new IOException($"{FileName} cannot be read ({fault.GetType().Name}).");
        }
    }

    private void Change(Action<Dictionary<string, string>> change)
    {
        var secrets = SafeFile.Read(_path, Parse).Value ?? [];
        change(secrets);

        var bytes = JsonSerializer.SerializeToUtf8Bytes(secrets);
        var sealedBytes = OperatingSystem.IsWindows() ? ProtectedData.Protect(bytes, null, DataProtectionScope.CurrentUser) : bytes;
        SafeFile.Write(_path, sealedBytes, WriteOptions.OwnerOnly);
    }

    private static Dictionary<string, string> Parse(byte[] stored)
    {
        var bytes = OperatingSystem.IsWindows() ? ProtectedData.Unprotect(stored, null, DataProtectionScope.CurrentUser) : stored;
        return JsonSerializer.Deserialize<Dictionary<string, string>>(bytes) ?? throw new JsonException();
    }
}
