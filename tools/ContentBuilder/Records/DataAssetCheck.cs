using System.Reflection;
using Kav.Assets.Data;

namespace ContentBuilder.Records;

/// <summary>Every record can be read as its type: its fields and the pictures that it names exist, and its own rules hold.</summary>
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

            foreach (var (address, record, _) in DataAssetStep.RecordsOf(file.Yaml))
            {
                try
                {
                    foreach (var fault in (load.Invoke(context.Assets, [address]) as ICheckedRecord)?.Faults() ?? [])
                        context.Report(record, fault);
                }
                catch (TargetInvocationException fault)
                {
                    context.Report(record, fault.InnerException!.Message);
                }
            }
        }
    }
}
