using Engine.Assets.Downloads;

namespace Kav.Assets;

/// <summary>Bundles have begun to arrive; whoever shows the progress watches the operation.</summary>
public sealed record OnBundleDownloadStart(DownloadOperation opHandle);

/// <summary>All bundles of a download have arrived whole.</summary>
public sealed record OnBundleDownloadComplete;

/// <summary>The program is about to end.</summary>
public sealed record OnApplicationQuit;

/// <summary>Publishes the messages above.</summary>
public static class MessageExtentions
{
    public static void PublishOnBundleDownloadStart(DownloadOperation operation) =>
        MessageBroker.Publish(new OnBundleDownloadStart(operation));

    public static void PublishOnBundleDownloadComplete() => MessageBroker.Publish(new OnBundleDownloadComplete());

    public static void PublishOnApplicationQuit() => MessageBroker.Publish(new OnApplicationQuit());
}
