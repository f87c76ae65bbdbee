using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Engine.Assets;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kav.Framework.Sqlite;

/// <summary>Opens a read-only copy of a database in memory, so that its file is neither locked nor changed.</summary>
/// <param name="folder">Where files are looked for; without one, in the game's packaged data.</param>
public partial class SQLiteLoaderClient(string? folder = null) : ISQLiteLoader, IDisposable
{
    private const string KeyProperty = "quillmarsh.database.key";

    // These two bytes of the header name the kind of journal. A write-ahead log needs a file, so a copy in memory must not ask for one.
    private const int JournalKindOffset = 18;
    private const short RollbackJournal = 0x0101;

    private const int CipherBlock = 16;

    private SqliteConnection? m_sqlite;
    private string _name = "";

    public bool Load(Stream stream)
    {
        using var copy = new MemoryStream();
        stream.CopyTo(copy);
        return Open("stream", copy.ToArray(), PropertyFile.Application[KeyProperty]);
    }

    public virtual bool Load(string fileName)
    {
        var path = SafePath.Inside(folder ?? ContentFolder.Locate(), fileName);
        return Open(fileName, File.Exists(path) ? File.ReadAllBytes(path) : [], PropertyFile.Application[KeyProperty]);
    }

    public virtual void Unload()
    {
        m_sqlite?.Dispose();
        m_sqlite = null;
    }

    /// <exception cref="InvalidDataException">The database is damaged, or lacks a table or column that the query names.</exception>
    public virtual ISQLiteQuery Query(string query) =>
        new SQLiteQueryClient(m_sqlite ?? throw new InvalidOperationException("No database is open: call Load first."), query, _name);

    public void Dispose()
    {
        Unload();
        GC.SuppressFinalize(this);
    }

    internal bool Open(string name, byte[] image, string? key)
    {
        Unload();

        if (image.Length == 0)
            return false;

        if (!string.IsNullOrEmpty(key))
            image = Decipher(image, Convert.FromHexString(DigitsOf(key)));

        (m_sqlite, _name) = (new SqliteConnection("Data Source=:memory:"), name);
        m_sqlite.Open();
        Attach(m_sqlite, image);

        return true;
    }

    private static bool IsPlain(byte[] image) => image.AsSpan().StartsWith("SQLite format 3"u8);

    // The first block is the initialisation vector. A wrong key gives noise, which the first query reports as no database.
    private static byte[] Decipher(byte[] image, byte[] key)
    {
        if (IsPlain(image) || image.Length < 2 * CipherBlock)
            return image;

        using var aes = Aes.Create();
        aes.Key = key;
        var wholeBlocks = image.AsSpan(0, image.Length / CipherBlock * CipherBlock);

        return aes.DecryptCbc(wholeBlocks[CipherBlock..], wholeBlocks[..CipherBlock], PaddingMode.None);
    }

    private static void Attach(SqliteConnection connection, byte[] image)
    {
        const int Flags = raw.SQLITE_DESERIALIZE_FREEONCLOSE | raw.SQLITE_DESERIALIZE_READONLY;
        var memory = raw.sqlite3_malloc64(image.Length);

        if (memory == 0)
            throw new InsufficientMemoryException($"There is no room for a database of {image.Length} bytes.");

        Marshal.Copy(image, 0, memory, image.Length);

        if (image.Length > JournalKindOffset + 1 && IsPlain(image))
            Marshal.WriteInt16(memory, JournalKindOffset, RollbackJournal);

        SqliteException.ThrowExceptionForRC(
            raw.sqlite3_deserialize(connection.Handle, "main", memory, image.Length, image.Length, Flags), connection.Handle);
    }

    private static string DigitsOf(string key) =>
        Key().IsMatch(key) ? key[2..] : throw new FormatException($"{KeyProperty} must be 0x and 32 hexadecimal digits.");

    [GeneratedRegex(@"^0x[0-9A-Fa-f]{32}\z")]
    private static partial Regex Key();
}
