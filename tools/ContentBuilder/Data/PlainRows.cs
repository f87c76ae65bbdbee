/*
 * Copies hand-written rows from the `tables` section of the data files into the set. The key of a
 * table selects the row type, and reflection then matches each cell to the field of the same name,
 * so a new column needs no code here unless its type is new.
 */
namespace ContentBuilder.Data;

/// <summary>Rows that are written out by hand, under `tables:` in any data file.</summary>
internal static class PlainRows
{
    public static void Add(TableSet set)
    {
        foreach (var table in set.Content.Files("data", "*.yaml").SelectMany(file => file.Yaml["tables"].Members))
        {
            var rowType = set.FileNamed(table.Key)?.RowType ?? throw table.Error($"There is no table '{table.Key}'.");

            foreach (var source in table.Items)
                set.Add(source, Read(rowType, source), table.Key);
        }
    }

    private static object Read(Type rowType, YamlValue source)
    {
        var row = Activator.CreateInstance(rowType)!;

        // The allowed keys are the row type's public fields. A column that is left out keeps the
        // value a new row has.
        foreach (var cell in source.Only([.. rowType.GetFields().Select(field => field.Name)]).Members)
        {
            var field = rowType.GetField(cell.Key)!;
            field.SetValue(row, ReadCell(field.FieldType, cell));
        }

        return row;
    }

    /// <summary>
    /// The type code of an enum is that of its underlying number, so the enum case must come before
    /// the plain Int32 one. Arrays have no code of their own and end in the last case, which treats
    /// everything but long[] as ints.
    /// </summary>
    private static object ReadCell(Type type, YamlValue cell) => Type.GetTypeCode(type) switch
    {
        TypeCode.Int32 when type.IsEnum => Enum.TryParse(type, cell.Text(), ignoreCase: true, out var member)
            ? member
            : throw cell.Error($"'{cell.Key}' must be one of {string.Join(", ", Enum.GetNames(type))}."),
        TypeCode.Int32 => cell.Int(),
        TypeCode.Int64 => cell.Long(),
        TypeCode.Single => cell.Float(),
        TypeCode.Boolean => cell.Bool(),
        TypeCode.String => cell.Text(),
        _ => type == typeof(long[]) ? cell.Items.Select(item => item.Long()).ToArray() : cell.Ints(),
    };
}
