using System.Reflection;
using Kav.Framework.Json;

namespace ContentBuilder.Data;

/// <summary>The rows of one table on their way into its file.</summary>
public sealed class TableFile
{
    private readonly string _name;
    private readonly object _table;
    private readonly MethodInfo? _keyOf;
    private readonly Dictionary<object, YamlValue> _originsByKey = [];
    private readonly List<object> _rows = [];

    public TableFile(Kav.Data.TableFile file)
    {
        _name = file.Filename;
        _table = file.NewTable();

        var tableType = _table.GetType();
        _keyOf = tableType.GetMethod(nameof(ClientStringTable.GetKeyValue));
        RowType = _keyOf?.GetParameters()[0].ParameterType ?? tableType.GetProperty(nameof(ConfigTable12.Data))!.PropertyType;
    }

    public Type RowType { get; }

    public IReadOnlyList<object> Rows => _rows;

    private bool IsSettings => _keyOf is null;

    public void Add(YamlValue origin, object row)
    {
        var key = _keyOf?.Invoke(_table, [row]) ?? "settings";

        if (!_originsByKey.TryAdd(key, origin))
            throw origin.Error($"{_name} already has '{key}', from {_originsByKey[key].File}({_originsByKey[key].Row}).");

        _rows.Add(row);
    }

    public bool Has(object key) => _originsByKey.ContainsKey(key);

    /// <summary>One row on each line, without the columns that hold their defaults.</summary>
    public string ToJson()
    {
        var blank = Activator.CreateInstance(RowType)!;
        var lines = Rows.Select(row => GameJson.Serialize(RowType.GetFields()
            .Where(field => field.GetValue(row) is var value && value is not Array { Length: 0 } && !Equals(value, field.GetValue(blank)))
            .ToDictionary(field => field.Name, field => field.GetValue(row))));

        return IsSettings ? lines.SingleOrDefault("{}") : $"[\n{string.Join(",\n", lines)}\n]";
    }
}
