using Kav.Battle.LocalTables;
using Kav.Battle.Units;
using Kav.Framework.Sqlite;
using Microsoft.Data.Sqlite;

namespace Game.Tests.Battle.Rules;

public sealed class LocalTableTests : IDisposable
{
    private const string Database = """
        CREATE TABLE Tbl_Character (Variation TEXT, TID INT, Name TEXT, Element INT, Model TEXT);
        CREATE TABLE Tbl_Hero (TID INT, Name TEXT, Element TEXT);
        CREATE TABLE Tbl_Monster (TID INT, Name TEXT, Element INT);
        CREATE TABLE Tbl_Persona (TID INT, Name TEXT, Element INT);
        CREATE TABLE Tbl_String (TID TEXT, KO TEXT, EN TEXT);
        INSERT INTO Tbl_Character VALUES (NULL, 11000001, 'Ada', 2, 'ada_model');
        INSERT INTO Tbl_Hero VALUES (1, 'Ada', 'Dark'), (2, NULL, NULL);
        INSERT INTO Tbl_Persona VALUES (3, 'Echo', 1);
        INSERT INTO Tbl_String VALUES ('HELLO', '안녕', 'Hello'), ('BYE', '잘 가', 'Bye'), ('HELLO', '친구', 'friend');
        """;

    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void All_tables_load_step_by_step_and_a_second_load_doubles_nothing()
    {
        using var loader = Open(Database);
        LocalDataTable.LoadAll(loader);

        Assert.Equal(
            [(1, false), (2, false), (3, false), (4, false), (5, false)],
            LocalDataTable.LoadAllAsync(loader).Select(_ => (LocalDataTable.g_currentLoad, LocalDataTable.g_isLoaded)));

        Assert.True(LocalDataTable.g_isLoaded);
        Assert.Equal(
            "Tbl_Character[TID=11000001, Name=Ada, Element=Water, Model=ada_model, Variation=]", $"{Tbl_Character.GetData(11000001)}");

        Assert.Equal(
            ["Tbl_Hero[TID=1, Name=Ada, Element=Dark]", "Tbl_Hero[TID=2, Name=, Element=None]"], Tbl_Hero.GetAll().Select(row => $"{row}"));

        Assert.Equal((0, 1, ""), (Tbl_Monster.GetAll().Count, Tbl_Persona.GetAll().Count, Tbl_Character.GetCharacterModelName(5)));
        Assert.Equal(("안녕\n친구\n", "\n"), (Tbl_String.GetValue("HELLO"), Tbl_String.GetValue("NOTHING")));
    }

    [Fact]
    public void A_repeated_id_fails_the_load_by_name_and_leaves_no_half_table()
    {
        using var loader = Open(Database + "INSERT INTO Tbl_Character VALUES ('', 11000001, 'Twin', 1, '');");
        Tbl_Character.Clear();

        Assert.Contains("11000001", Assert.Throws<ArgumentException>(() => LocalDataTable.LoadAll(loader)).Message);
        Assert.Equal((false, 0, null), (LocalDataTable.g_isLoaded, Tbl_Character.GetAll().Count, Tbl_Character.GetData(11000001)));
    }

    [Theory]
    [InlineData(10_999_999, EntityType.None)]
    [InlineData(11_000_000, EntityType.Hero)]
    [InlineData(12_999_999, EntityType.Persona)]
    [InlineData(13_000_000, EntityType.Monster)]
    [InlineData(14_000_000, EntityType.None)]
    public void An_id_tells_the_kind_of_actor(int id, EntityType kind) => Assert.Equal(kind, Tbl_Character.GetCharacterEntityType(id));

    private static SQLiteLoaderClient Open(string statements)
    {
        var folder = Directory.CreateDirectory(DataFolder.Current.Root).FullName;

        using (var connection = new SqliteConnection($"Data Source={Path.Combine(folder, "local.db")};Pooling=False"))
        {
            connection.Open();
            using var command = new SqliteCommand(statements, connection);
            command.ExecuteNonQuery();
        }

        var loader = new SQLiteLoaderClient(folder);
        Assert.True(loader.Load("local.db"));
        return loader;
    }
}
