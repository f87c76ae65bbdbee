using System.Reflection;
using Kav.Assets.Data;

namespace ContentBuilder.Records;

/// <summary>Every record can be read as its type: its fields exist, and so do the pictures that it names.</summary>
public sealed class DataAssetCheck : IContentCheck
{
    public void Check(CheckContext context)
    {
        foreach (var file in context.Content.Files(DataAssetStep.Folder, "*.yaml"))
        {
            var name = file.Yaml["type"];
            var type = typeof(ThumbnailData).Assembly.GetTypes().FirstOrDefault(type => type.Name == name.Text())
                ?? throw name.Error($"The game has no class {name}.");
            var load = typeof(AssetStore).GetMethod(nameof(AssetStore.Load), [typeof(string)])!.MakeGenericMethod(type);

            foreach (var record in file.Yaml["records"].Members)
            {
                try
                {
                    load.Invoke(context.Assets, [DataAssetStep.AddressOf(record)]);
                }
                catch (TargetInvocationException fault)
                {
                    context.Report(record, fault.InnerException!.Message);
                }
            }
        }
    }
}
