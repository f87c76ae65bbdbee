/*
 * Fills public fields by reflection, matching them to names in the text. DeserializeAsList takes
 * the names from the header and works column by column; Deserialize takes one from the start of
 * each line. Both ask IsSupported before they call Parse, which hands arrays to ParseArray and
 * other types to ParseValue. A bad value is logged and reading goes on, but a missing cell throws
 * and ends it.
 */
using System.Reflection;

namespace Kav.Data;

/// <summary>Reads tab-separated text into the public fields of rows. A cell it cannot read is reported and skipped.</summary>
public sealed class CSVDeserializer(string debugTableName)
{
    /// <summary>
    /// Shared by both readers and used in the messages, so one instance can read only one text at a
    /// time. DeserializeAsList counts from 0 below the header; Deserialize counts the header as 0.
    /// </summary>
    private int currentRowIdx;

    /// <summary>One row for each line below the header, whose cells name the fields.</summary>
    public List<T> DeserializeAsList<T>(string csvText)
        where T : class, new()
    {
        var lines = Split(csvText);
        var rows = lines.Skip(1).Select(_ => new T()).ToList();

        foreach (var (column, name) in lines[0].Index())
        {
            // An unknown column is reported once and passed over whole, so its cells may even be
            // missing.
            if (typeof(T).GetField(name) is not { } field)
            {
                Log.Warning($"{InTable}{Yellow(name)} 필드는 {Yellow(typeof(T).Name)} 클래스에서 정의되지 않았습니다.");
            }
            else if (IsSupported(field))
            {
                for (currentRowIdx = 0; currentRowIdx < rows.Count; currentRowIdx++)
                    Parse(field, rows[currentRowIdx], Cell(lines[currentRowIdx + 1], column));
            }
        }

        return rows;
    }

    /// <summary>Fills one object from lines of a name and a value, below a header.</summary>
    public void Deserialize<T>(T targetObject, string csvText)
        where T : class
    {
        var lines = Split(csvText);

        for (currentRowIdx = 1; currentRowIdx < lines.Length; currentRowIdx++)
        {
            var cells = lines[currentRowIdx];

            if (typeof(T).GetField(cells[0]) is not { } field)
                Log.Warning($"{InLine}{Yellow(typeof(T).Name)} 클래스에 {Yellow(cells[0])}라는 변수가 없습니다");
            else if (IsSupported(field))
                Parse(field, targetObject, Cell(cells, 1));
        }
    }

    private string InTable => $"[CSV {Yellow(debugTableName + ".txt")}]: ";

    private string InLine => $"[CSV {Yellow(debugTableName + ".txt")} Line:{Yellow(currentRowIdx)}]: ";

    private static string Yellow(object text) => $"<color=yellow>{text}</color>";

    private static string[][] Split(string text) => Array.ConvertAll(text.Split('\r'), line => line.Split('\t'));

    /// <summary>
    /// An exception here leaves the values already set in place, so a target given to Deserialize
    /// may be partly filled.
    /// </summary>
    private string Cell(string[] cells, int column) =>
        column < cells.Length ? cells[column] : throw new InvalidDataException($"{debugTableName}: row {currentRowIdx} has too few cells.");

    private bool IsSupported(FieldInfo field)
    {
        // An enum has the type code of its underlying type, so one based on int passes as Int32.
        // Arrays pass whatever they hold; ParseArray checks their elements.
        var code = Type.GetTypeCode(field.FieldType);

        if (field.FieldType.IsArray || code is TypeCode.Int32 or TypeCode.Boolean or TypeCode.String or TypeCode.Single)
            return true;

        ReportUnsupported(field, $"{Yellow(field.DeclaringType!.Name)} ");
        return false;
    }

    private void ReportUnsupported(FieldInfo field, string owner)
    {
        Log.Error($"{InTable}{owner}클래스 변수 {Yellow(field.Name)}는 지원하지 않는 타입 {Yellow(field.FieldType)} 입니다");
        Log.Error($"{InTable}사용가능한 타입 {Yellow("int,float,bool,string,enum,int[],enum[]")}");
    }

    private void Parse(FieldInfo field, object target, string cell)
    {
        // An empty or refused cell leaves a single value at its initial setting, but replaces an
        // array with an empty one.
        if (field.FieldType.IsArray)
            field.SetValue(target, ParseArray(field, cell));
        else if (cell.Length > 0 && ParseValue(field, cell) is { } value)
            field.SetValue(target, value);
    }

    /// <summary>
    /// Null means that nothing is to be set. Booleans are tried as numbers first: 2 is true, 0 and
    /// -1 are false, and only other text is read as true or false. The enum case must precede the
    /// last one, which would report a bad enum as a bad int.
    /// </summary>
    private object? ParseValue(FieldInfo field, string cell) => Type.GetTypeCode(field.FieldType) switch
    {
        TypeCode.String => cell,
        TypeCode.Single => float.TryParse(cell, out var real) ? real : Refuse(field, cell, "float(실수)"),
        TypeCode.Boolean when int.TryParse(cell, out var number) => number > 0,
        TypeCode.Boolean => bool.TryParse(cell, out var flag) ? flag : Refuse(field, cell, "boolean"),
        _ when field.FieldType.IsEnum => ParseWhole(field.FieldType, cell) ?? Refuse(field, cell, "enum(열거형)"),
        _ => ParseWhole(field.FieldType, cell) ?? Refuse(field, cell, "int", particle: '가'),
    };

    private Array ParseArray(FieldInfo field, string cell)
    {
        var type = field.FieldType.GetElementType()!;
        var none = Array.CreateInstance(type, 0);

        if (cell.Length == 0)
            return none;

        if (Type.GetTypeCode(type) != TypeCode.Int32)
        {
            ReportUnsupported(field, owner: "");
            return none;
        }

        // One unreadable piece refuses the whole array: "1, 2,3" gives three values, while "1,,3"
        // gives none.
        var values = Array.ConvertAll(cell.Replace(" ", "").Split(','), piece => ParseWhole(type, piece));

        if (values.Contains(null))
        {
            Refuse(field, cell, type.IsEnum ? "enum array(열거형 배열)" : "int array(정수 배열)");
            return none;
        }

        // The field needs a real int or enum array, not an array of objects. The copy unboxes each
        // value, which works because ParseWhole already made it the element type.
        var array = Array.CreateInstance(type, values.Length);
        Array.Copy(values, array, values.Length);
        return array;
    }

    /// <summary>
    /// Enums are read by number, not by name: for MONSTER_GRADE_TYPE_12, "4" gives BOSS but "BOSS"
    /// gives null. A number without a name is accepted.
    /// </summary>
    private static object? ParseWhole(Type type, string text) =>
        !int.TryParse(text, out var number) ? null : type.IsEnum ? Enum.ToObject(type, number) : number;

    private object? Refuse(FieldInfo field, string cell, string expected, char particle = '이')
    {
        Log.Error($"{InLine}{Yellow(field.Name)}의 {Yellow(cell)}는 {Yellow(expected)}{particle} 아닙니다");
        return null;
    }
}
