using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace ContentBuilder.Baking;

/// <summary>
/// A place in a YAML file. It knows its file and row, so every complaint about it points there. A key that is not there gives
/// a value too, which complains when it is read without a fallback.
/// </summary>
public sealed partial class YamlValue
{
    private readonly YamlNode? _node;

    private YamlValue(string file, int row, string key, YamlNode? node)
    {
        File = file;
        Row = row;
        Key = key;
        _node = node is YamlScalarNode { Style: ScalarStyle.Plain, Value: "" or "~" or "null" } ? null : node;
    }

    public string File { get; }

    public int Row { get; }

    /// <summary>The key that this value, or the list around it, stands under.</summary>
    public string Key { get; }

    public bool Exists => _node is not null;

    public bool IsMap => _node is YamlMappingNode;

    public bool IsList => _node is YamlSequenceNode;

    public bool IsScalar => _node is YamlScalarNode;

    /// <summary>The items of a list; none if it is missing, and the value itself if it stands alone.</summary>
    public IReadOnlyList<YamlValue> Items => _node switch
    {
        null => [],
        YamlSequenceNode list => [.. list.Children.Select(item => new YamlValue(File, RowOf(item), Key, item))],
        _ => [this],
    };

    /// <summary>The values of a map in their order, each with its <see cref="Key"/>; none if it is missing.</summary>
    public IReadOnlyList<YamlValue> Members =>
        _node is null ? [] : [.. Map.Children.Select(pair => new YamlValue(File, RowOf(pair.Key), pair.Key.ToString(), pair.Value))];

    private YamlMappingNode Map => _node as YamlMappingNode ?? throw Expected("keys with values");

    public YamlValue this[string key] =>
        _node is not null && Map.Children.TryGetValue(new YamlScalarNode(key), out var child)
            ? new YamlValue(File, RowOf(child), key, child)
            : new YamlValue(File, Row, key, null);

    public static YamlValue Parse(string file, string text)
    {
        var stream = new YamlStream();

        try
        {
            stream.Load(new StringReader(text));
        }
        catch (YamlException error)
        {
            throw new ContentException(file, (int)error.Start.Line, error.Message);
        }

        return new YamlValue(file, 1, Path.GetFileName(file), stream.Documents.FirstOrDefault()?.RootNode);
    }

    public bool Has(string key) => this[key].Exists;

    /// <summary>Refuses any other key, which is how a slip of the pen shows.</summary>
    public YamlValue Only(params string[] keys) =>
        Members.FirstOrDefault(member => !keys.Contains(member.Key)) is { } stranger
            ? throw stranger.Error($"'{stranger.Key}' means nothing here. Known keys: {string.Join(", ", keys)}.")
            : this;

    public ContentException Error(string reason) => new(File, Row, reason);

    /// <summary>All that the value says, without layout and comments: fit for <see cref="BakeJob.Inputs"/>.</summary>
    public override string ToString() => _node switch
    {
        YamlScalarNode scalar => $"\"{scalar.Value}\"",
        YamlSequenceNode => $"[{string.Join(", ", Items)}]",
        YamlMappingNode => $"{{{string.Join(", ", Members.Select(member => $"{member.Key}: {member}"))}}}",
        _ => "null",
    };

    private ContentException Expected(string what) => Error(Exists ? $"'{Key}' must be {what}, not {this}." : $"'{Key}' is missing.");

    private static int RowOf(YamlNode node) => (int)node.Start.Line;
}
