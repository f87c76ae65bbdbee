using System.Security.Cryptography;
using Kav.Framework.Sqlite;
using Microsoft.Data.Sqlite;

namespace Game.Tests.Framework;

public sealed class SqliteTests : IDisposable
{
    private const string FileName = "heroes.db";

    private readonly GameLoop _loop = new();
    private readonly SQLiteLoaderClient _loader;
    private readonly string _path;

    public SqliteTests()
    {
        _path = DataFolder.Current.PathOf(FileName);
        _loader = new SQLiteLoaderClient(Directory.CreateDirectory(DataFolder.Current.Root).FullName);

        using var database = new SqliteConnection($"Data Source={_path};Pooling=False");
        database.Open();
        using var fill = new SqliteCommand("""
            PRAGMA journal_mode = WAL;
            CREATE TABLE empty (name);
            CREATE TABLE hero (name, [group], day, skills, rates, days);
            INSERT INTO hero VALUES ('Linstock', 1, 'Monday', '[1, 2, 3]', '0.5,2', '[Friday, Sunday]');
            INSERT INTO hero VALUES (NULL, 2, 'Sunday', 'NONE', 'NONE', NULL);
            """, database);
        fill.ExecuteNonQuery();
    }

    public void Dispose()
    {
        _loader.Dispose();
        _loop.Dispose();
    }

    [Fact]
    public void A_file_a_stream_and_bytes_give_the_same_records()
    {
        string[] expected = ["Linstock True Monday 1+2+3 0.5+2 Friday+Sunday", " False Sunday none none none"];

        Assert.True(_loader.Load(FileName));
        Assert.Equal(expected, new HeroLines().ReadAll(_loader, "name, group, day, skills, rates, days", "hero"));
        Assert.Empty(new HeroLines().ReadAll(_loader, "*", "empty"));

        using (var stream = File.OpenRead(_path))
            Assert.True(_loader.Load(stream));

        Assert.Equal(expected, new HeroLines().ReadAll(_loader, "*", "hero"));
        Assert.Equal(expected, new HeroLines().ReadAll(File.ReadAllBytes(_path), "*", "hero"));
    }

    [Theory]
    [InlineData("header", "*", "hero", "not a database")]
    [InlineData("page", "*", "hero", "malformed")]
    [InlineData("cut", "*", "hero", "malformed")]
    [InlineData("", "*", "villain", "no such table: villain")]
    [InlineData("", "name, age", "hero", "no such column: age")]
    public void A_database_that_cannot_be_read_is_named_with_the_cause(string damage, string columns, string table, string cause)
    {
        const int PageSize = 4096;
        var bytes = File.ReadAllBytes(_path);

        if (damage is "header" or "page")
            bytes.AsSpan(damage == "header" ? 0 : 2 * PageSize, 64).Fill(0xEE);

        File.WriteAllBytes(_path, damage == "cut" ? bytes[..PageSize] : bytes);
        _loader.Load(FileName);

        var message = Assert.Throws<InvalidDataException>(() => new HeroLines().ReadAll(_loader, columns, table)).Message;
        Assert.Contains(FileName, message);
        Assert.Contains(cause, message);
    }

    [Theory]
    [InlineData("*", "hero; DROP TABLE hero")]
    [InlineData("*", "hero] --")]
    [InlineData("sql FROM sqlite_master --", "hero")]
    public void Names_never_become_statements(string columns, string table)
    {
        _loader.Load(FileName);
        Assert.Throws<ArgumentException>(() => new HeroLines().ReadAll(_loader, columns, table));
    }

    [Fact]
    public void A_key_is_hexadecimal_digits_and_does_not_harm_a_plain_database()
    {
        Assert.Throws<FormatException>(() => _loader.Open(FileName, File.ReadAllBytes(_path), "0x'; SELECT 1 --"));
        Assert.True(_loader.Open(FileName, File.ReadAllBytes(_path), $"0x{Guid.NewGuid():N}"));
        Assert.Equal(2, new HeroLines().ReadAll(_loader, "*", "hero").Count);
    }

    [Fact]
    public void An_enciphered_database_opens_with_its_own_key_alone()
    {
        using var aes = Aes.Create();
        aes.KeySize = 128;
        byte[] enciphered = [.. aes.IV, .. aes.EncryptCbc(File.ReadAllBytes(_path), aes.IV, PaddingMode.None)];

        Assert.True(_loader.Open(FileName, enciphered, $"0x{Convert.ToHexString(aes.Key)}"));
        Assert.Equal(2, new HeroLines().ReadAll(_loader, "*", "hero").Count);

        _loader.Open(FileName, enciphered, $"0x{Guid.NewGuid():N}");
        Assert.Throws<InvalidDataException>(() => new HeroLines().ReadAll(_loader, "*", "hero"));
    }

    [Fact]
    public void A_missing_file_is_no_success_and_leaves_nothing_open()
    {
        _loader.Load(FileName);

        Assert.False(_loader.Load("other.db"));
        Assert.Throws<InvalidOperationException>(() => _loader.Query("SELECT 1"));
        Assert.ThrowsAny<Exception>(() => _loader.Load($"../{FileName}"));
    }

    private sealed class HeroLines : SqliteDB<string>
    {
        public override string Create(ISQLiteQuery row) =>
            $"{ToString(row, "name")} {ToBoolean(row, "group")} {ToEnum<DayOfWeek>(row, "day")} {Joined(ToListInt32(row, "skills"))} "
            + $"{Joined(ToListSingle(row, "rates"))} {Joined(ToList<DayOfWeek>(row, "days"))}";

        private static string Joined<TItem>(List<TItem>? items) => items is null ? "none" : string.Join('+', items);
    }
}
