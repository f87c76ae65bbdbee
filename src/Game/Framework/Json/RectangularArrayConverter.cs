using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kav.Framework.Json;

/// <summary>Two-dimensional arrays as a list of rows of equal length.</summary>
internal sealed class RectangularArrayConverter : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => typeToConvert.IsArray && typeToConvert.GetArrayRank() == 2;

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(typeToConvert.GetElementType()!))!;

    private sealed class Of<T> : JsonConverter<T[,]>
    {
        public override T[,] Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var rows = JsonSerializer.Deserialize<T[]?[]>(ref reader, options)!;
            var width = rows.FirstOrDefault()?.Length ?? 0;

            if (rows.Any(row => row?.Length != width))
                throw new JsonException("The rows of a rectangular array must be of one length.");

            var grid = new T[rows.Length, width];

            for (var row = 0; row < rows.Length; row++)
            {
                for (var column = 0; column < width; column++)
                    grid[row, column] = rows[row]![column];
            }

            return grid;
        }

        public override void Write(Utf8JsonWriter writer, T[,] value, JsonSerializerOptions options)
        {
            var rows = Enumerable.Range(0, value.GetLength(0))
                .Select(row => Enumerable.Range(0, value.GetLength(1)).Select(column => value[row, column]));

            JsonSerializer.Serialize(writer, rows, options);
        }
    }
}
