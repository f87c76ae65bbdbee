using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Kav.Data;

/// <summary>Reads the objects of a JSON text one by one into the public fields of new rows.</summary>
/// <remarks>The general serializer would spend longer preparing itself for ninety row types than the whole start-up may take.</remarks>
internal ref struct JsonRows
{
    private const int QuotedLength = 300;

    private readonly Type _rowType;
    private readonly FieldInfo[] _fields;
    private readonly byte[] _json;
    private Utf8JsonReader _reader;
    private int _rowStart;

    public JsonRows(Type rowType, string text)
    {
        _rowType = rowType;
        _fields = rowType.GetFields(BindingFlags.Public | BindingFlags.Instance);
        _json = Encoding.UTF8.GetBytes(text.Trim('\uFEFF', ' ', '\t', '\r', '\n'));
        _reader = new Utf8JsonReader(_json, new JsonReaderOptions { AllowTrailingCommas = true, AllowMultipleValues = true });
    }

    /// <summary>The text from the start of the latest row on, for an error message.</summary>
    public readonly string CurrentText => Encoding.UTF8.GetString(_json, _rowStart, Math.Min(QuotedLength, _json.Length - _rowStart));

    /// <summary>The next row, or null after the last. Rows stand in a list, or bare one after another.</summary>
    public object? Next()
    {
        while (_reader.Read())
        {
            _rowStart = (int)_reader.TokenStartIndex;

            if (_reader.TokenType == JsonTokenType.StartObject)
                return ReadRow();

            if (_reader.TokenType is not (JsonTokenType.StartArray or JsonTokenType.EndArray))
                throw new JsonException($"A row must be an object, not {_reader.TokenType}.");
        }

        return null;
    }

    public object Single() => Next() is { } row && Next() is null ? row : throw new JsonException("The text must hold one object.");

    private object ReadRow()
    {
        var row = Activator.CreateInstance(_rowType)!;
        var (isEmpty, isKnown) = (true, false);

        try
        {
            while (_reader.Read() && _reader.TokenType == JsonTokenType.PropertyName)
            {
                var field = FieldNamed(_reader.GetString());
                (isEmpty, isKnown) = (false, isKnown || field is not null);
                _reader.Read();

                if (field is null || _reader.TokenType == JsonTokenType.Null)
                    _reader.Skip();
                else
                    field.SetValue(row, ReadValue(field.FieldType));
            }
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException)
        {
            throw new JsonException(error.Message, error);
        }

        // An error message in JSON, say, which would leave every setting at its default.
        return isEmpty || isKnown ? row : throw new JsonException("None of the object's members belongs to a row.");
    }

    private readonly FieldInfo? FieldNamed(string? name)
    {
        foreach (var field in _fields)
        {
            if (field.Name == name)
                return field;
        }

        return null;
    }

    private object ReadValue(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Int32 => type.IsEnum ? Enum.ToObject(type, _reader.GetInt32()) : _reader.GetInt32(),
        TypeCode.Int64 => _reader.GetInt64(),
        TypeCode.Single => _reader.GetSingle() is var number && float.IsFinite(number) ? number : throw new JsonException("Too large."),
        TypeCode.Boolean => _reader.TokenType == JsonTokenType.Number ? _reader.GetInt32() != 0 : _reader.GetBoolean(),
        TypeCode.String => _reader.GetString() ?? "",
        _ => ReadArray(type),
    };

    private Array ReadArray(Type type)
    {
        if (_reader.TokenType != JsonTokenType.StartArray)
            throw new JsonException($"Expected a list, not {_reader.TokenType}.");

        var elements = new List<object>();

        while (_reader.Read() && _reader.TokenType != JsonTokenType.EndArray)
            elements.Add(ReadValue(type.GetElementType()!));

        var array = Array.CreateInstanceFromArrayType(type, elements.Count);
        Array.Copy(elements.ToArray(), array, elements.Count);
        return array;
    }
}
