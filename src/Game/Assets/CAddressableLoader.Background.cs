using Engine.Assets;
using Engine.Assets.Downloads;

namespace Kav.Assets;

public sealed partial class CAddressableLoader
{
    public const int AFTER_ADD_DOWNLOAD_DELAY = 2000;

    private const int BatchSize = 3;
    private const int TriesPerBatch = 3;

    private readonly Queue<string> m_BackgroundWaitingLabels = [];
    private readonly HashSet<string> m_BackgroundLoadedLabels = [];
    private readonly Subject<string> m_OnBackgroundLoadedAssets = new();

    /// <summary>Whether the background queue is at work. It always comes to rest, since scene changes wait for that.</summary>
    public bool IsDownloading { get; private set; }

    public Observable<string> ObserveBackgroundLoadedAssets() => m_OnBackgroundLoadedAssets;

    /// <summary>Has a label's bundles fetched while the player goes on. Nothing of them is loaded.</summary>
    public void AddBackgroundLoadLabel(string label, bool immediately = false) => AddBackgroundLoadLabel([label], immediately);

    public void AddBackgroundLoadLabel(IEnumerable<string> labels, bool immediately = false)
    {
        foreach (var label in labels.Where(label => !m_BackgroundLoadedLabels.Contains(label)))
        {
            CLogger.LogColor($"백그라운드 로드에 추가 - {label}", "#FFB27D");
            m_BackgroundWaitingLabels.Enqueue(label);
        }

        if (!IsDownloading && m_BackgroundWaitingLabels.Count > 0)
            WorkOffQueue(immediately).Forget();
    }

    private async Task WorkOffQueue(bool immediately)
    {
        IsDownloading = true;

        try
        {
            if (!immediately)
                await this.Delay(AFTER_ADD_DOWNLOAD_DELAY, Clock.Scaled);

            while (m_BackgroundWaitingLabels.Count > 0)
            {
                var batch = new List<string>();

                while (batch.Count < BatchSize && m_BackgroundWaitingLabels.TryDequeue(out var label))
                {
                    CLogger.LogColor($"백그라운드 로드 시작 - {label}", "#F47378");
                    batch.Add(label);
                }

                if (!await TryDownload(batch))
                    continue;

                m_BackgroundLoadedLabels.UnionWith(batch);

                foreach (var label in batch)
                {
                    CLogger.LogColor($"백그라운드 로드 완료 - {label}", "#8389E0");
                    m_OnBackgroundLoadedAssets.OnNext(label);
                }
            }
        }
        finally
        {
            IsDownloading = false;
        }
    }

    // Giving up loses nothing: whoever loads one of the labels later fetches it then.
    private async Task<bool> TryDownload(List<string> batch)
    {
        for (var attempt = 0; attempt < TriesPerBatch; attempt++)
        {
            if (attempt > 0)
                await this.Delay(AFTER_ADD_DOWNLOAD_DELAY, Clock.Unscaled);

            try
            {
                await AssetDownloads.Current.Download(batch).Task.For(this);
                return true;
            }
            catch (AssetException fault)
            {
                Log.Warning(fault.Message);
            }
        }

        return false;
    }
}
