using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Text.Json;

namespace Kav.Data;

/// <summary>Rows found by the value of one of their columns, and visited in the order of their file.</summary>
public abstract class Table<TKey, TData> : AbstractTable
    where TKey : notnull
    where TData : class, new()
{
    // Rows are never removed one by one, so the dictionary keeps the order in which they came.
    private readonly Dictionary<TKey, TData> dataContainer = [];
    private string debugTableName = "";

    protected Table(params string[] keyFieldNames) => KeyFields = Array.ConvertAll(keyFieldNames, name =>
        typeof(TData).GetField(name) ?? throw new MissingFieldException(typeof(TData).Name, name));

    public Dictionary<TKey, TData>.KeyCollection Keys => dataContainer.Keys;

    public Dictionary<TKey, TData>.ValueCollection Values => dataContainer.Values;

    public int Count => dataContainer.Count;

    /// <summary>Changes whenever the rows do, so that a view over them knows when it is stale.</summary>
    internal int Version { get; private set; }

    private protected FieldInfo[] KeyFields { get; }

    /// <summary>The row of a key, or null.</summary>
    public TData? this[TKey key] => dataContainer.GetValueOrDefault(key);

    /// <summary>The row of a key that must exist.</summary>
    public TData Require(TKey key) => this[key] ?? throw new KeyNotFoundException($"The table {debugTableName} has no row {key}.");

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TData row) => dataContainer.TryGetValue(key, out row);

    public bool ContainsKey(TKey key) => dataContainer.ContainsKey(key);

    public Dictionary<TKey, TData>.Enumerator GetEnumerator() => dataContainer.GetEnumerator();

    public virtual TKey GetKeyValue(TData row) => (TKey)KeyFields[0].GetValue(row)!;

    /// <summary>Adds a row; of two with the same key the first stays.</summary>
    public void AddItem(TKey key, TData row)
    {
        Version++;

        if (!dataContainer.TryAdd(key, row))
            Log.Error($"table:{debugTableName} class:{typeof(TData).Name} key:{key} already exists");
    }

    public override void OnLoad(string tableName, string text)
    {
        debugTableName = tableName;
        var rows = new JsonRows(typeof(TData), text);

        try
        {
            while (rows.Next() is TData row)
                AddNew(row);
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"parse error {tableName} idx:{Count} {typeof(TData).Name} json:{rows.CurrentText}", error);
        }

        OnAfterLoad();
    }

    public override void OnLoadCSV(string tableName, string text)
    {
        debugTableName = tableName;

        foreach (var row in new CSVDeserializer(tableName).DeserializeAsList<TData>(text))
            AddItem(GetKeyValue(row), row);

        // A table of this kind is asked for its running sums and look-ups too.
        OnAfterLoad();
    }

    public override void Unload()
    {
        OnUnload();
        dataContainer.Clear();
        Version++;
    }

    /// <summary>Builds what is derived from the rows, once all are in.</summary>
    protected virtual void OnAfterLoad()
    {
    }

    private void AddNew(TData row)
    {
        var key = GetKeyValue(row);

        if (key is "")
            throw new InvalidDataException($"a row has no key in the {debugTableName} idx:{Count}");

        if (ContainsKey(key))
            throw new InvalidDataException($"same key already exists in the {debugTableName} {key}");

        AddItem(key, row);
    }
}
