using System.Diagnostics.CodeAnalysis;

namespace Kav.Data;

/// <summary>Rows found by the values of several columns, joined as in "3_1_10".</summary>
public abstract class MultipleKeyTable<T>(params string[] keyFieldNames) : Table<string, T>(keyFieldNames)
    where T : class, new()
{
    public bool TryGetValue([MaybeNullWhen(false)] out T row, params object[] keys) => TryGetValue(Join(keys), out row);

    public override string GetKeyValue(T row) => Join(Array.ConvertAll(KeyFields, field => field.GetValue(row)!));

    private static string Join(object[] keys) => string.Join('_', Array.ConvertAll(keys, key => key is Enum ? (int)key : key));
}
