namespace ContentBuilder.Data.Text;

/// <summary>The texts of content/strings, one file for each area of the game.</summary>
internal static class StringRows
{
    public static void Add(TableSet set)
    {
        foreach (var text in set.Content.Files("strings", "*.yaml").SelectMany(file => file.Yaml.Members))
            Add(set, text.Key, text);
    }

    public static void Add(TableSet set, string key, YamlValue text) =>
        set.Add(text, new ClientStringTableData { key = key, value = text.Text() });
}
