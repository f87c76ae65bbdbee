using System.Text.Json;

namespace Kav.Data;

/// <summary>A table that is one record of settings.</summary>
public abstract class KeyValueTable<T> : AbstractTable
    where T : class, new()
{
    /// <summary>The settings: their defaults before a load, and nothing after an unload.</summary>
    public T Data { get; private set; } = new();

    public override void OnLoad(string tableName, string text)
    {
        var rows = new JsonRows(typeof(T), text);

        try
        {
            Data = (T)rows.Single();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"parse error {tableName} idx:0 {typeof(T).Name} json:{rows.CurrentText}", error);
        }
    }

    public override void OnLoadCSV(string tableName, string text) => new CSVDeserializer(tableName).Deserialize(Data ??= new T(), text);

    public override void Unload()
    {
        OnUnload();
        Data = null!;
    }
}
