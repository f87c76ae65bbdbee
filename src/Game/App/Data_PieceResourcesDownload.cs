using Engine.Assets.Downloads;

namespace Kav.App;

/// <summary>The download whose progress a message box shows.</summary>
public sealed class Data_PieceResourcesDownload : ISetData
{
    public required DownloadOperation downloadBundleHandle;
}
