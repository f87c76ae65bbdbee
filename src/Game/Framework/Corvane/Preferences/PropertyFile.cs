using Engine.Assets;
using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Quillmarsh.Corvane;

/// <summary>A YAML text of settings, flattened to dotted keys. Lists in it, and keys without a value, are passed over.</summary>
public sealed class PropertyFile
{
    private readonly Dictionary<string, string> _values = [];

    public PropertyFile(string yaml)
    {
        var stream = new YamlStream();
        stream.Load(new StringReader(yaml));

        Flatten(
            stream.Documents.FirstOrDefault()?.RootNode as YamlMappingNode ?? throw new FormatException("Expected keys with values."), "");
    }

    /// <summary>The one that ships with the game.</summary>
    public static PropertyFile Application => AssetStore.Current.Load<PropertyFile>("Application");

    public IReadOnlyDictionary<string, string> Values => _values;

    /// <summary>The value of a key; empty where that is missing.</summary>
    public string this[string key] => _values.GetValueOrDefault(key, "");

    private void Flatten(YamlMappingNode map, string prefix)
    {
        foreach (var (key, value) in map.Children)
        {
            if (value is YamlMappingNode inner)
                Flatten(inner, $"{prefix}{key}.");
            else if (value is YamlScalarNode { Value: { } text } and not { Style: ScalarStyle.Plain, Value: "" or "~" or "null" })
                _values.Add(prefix + key, text);
        }
    }
}

internal sealed class PropertyFileReader : IAssetReader<PropertyFile>
{
    public PropertyFile Read(AssetData data) => new(data.Text);
}
