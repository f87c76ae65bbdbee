using Engine.Assets;
using Engine.Ui;

namespace Engine.Templates;

/// <summary>Reads a value that needs no other object: a number, a text, a choice, a colour, a vector, or an asset by its address.</summary>
internal static class PlainValues
{
    /// <summary>Whether a value of the type may hold blanks, so that a list of them is parted by semicolons.</summary>
    public static bool HoldsBlanks(Type type) => type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Vector4);

    public static object Read(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;

        return type switch
        {
            _ when type == typeof(string) => text,
            _ when type == typeof(float) => Shorthand.Number(text),
            _ when type == typeof(bool) => Shorthand.Flag(text),
            _ when type == typeof(Color) => Theme.Current.Color(text),
            _ when type == typeof(Edges) => Shorthand.Edges(Shorthand.Numbers(text)),
            _ when type == typeof(Vector2) => new Vector2(Spread(text, 2)),
            _ when type == typeof(Vector3) => new Vector3(Spread(text, 3)),
            _ when type == typeof(Vector4) => new Vector4(Spread(text, 4)),
            { IsEnum: true } => Shorthand.Choice(type, text),
            { IsPrimitive: true } => Convert.ChangeType(text, type),
            { IsClass: true } => LoadAsset(type, text),
            _ => throw new FormatException($"a {type.Name} cannot be written as one attribute; set its members, as in name.member"),
        };
    }

    private static float[] Spread(string text, int count) => Shorthand.Numbers(text) switch
    {
        [var all] => [.. Enumerable.Repeat(all, count)],
        var numbers when numbers.Length == count => numbers,
        _ => throw new FormatException($"write {count} numbers"),
    };

    private static object LoadAsset(Type type, string address) =>
        typeof(AssetStore).GetMethod(nameof(AssetStore.Load), [typeof(string)])!.MakeGenericMethod(type)
            .Invoke(AssetStore.Current, [address])!;
}
