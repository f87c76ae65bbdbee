using Quillmarsh.Corvane;

namespace ContentBuilder.Records;

/// <summary>Ships the settings of the build as they are written, once they are known to parse.</summary>
public sealed class SettingsStep : IBakeStep
{
    public IEnumerable<BakeJob> Plan(ContentSources content) =>
    [
        Ship(content.File("settings/Application.yaml"), "Application"),
        Ship(content.File("settings/AddressableConfig.yaml"), "InitializeAssets/AddressableConfig.asset"),
        Ship(content.File("settings/BuildConfig.yaml"), "InitializeAssets/BuildConfig.asset"),
    ];

    private static BakeJob Ship(SourceFile file, string address) => new(file.Name, [file], output =>
    {
        if (!file.Yaml.IsMap)
            throw file.Error(1, "Expected keys with values.");

        output.AddText(address, file.Text, "settings", nameof(PropertyFile));
    });
}
