using Engine.Web;

namespace Engine.Assets.Downloads;

/// <summary>Brings the bundles that did not ship with the program into the player's data folder, for the current store to read.</summary>
public sealed class AssetDownloads : IDisposable
{
    public const string FolderName = "bundles";

    private const int LargestCatalogue = 32 << 20;

    private readonly AssetStore _store = AssetStore.Current;
    private readonly Http _http = Http.Current;
    private readonly CancellationTokenSource _ending = new();
    private readonly SemaphoreSlim _oneAtATime = new(1);
    private int _underWay;

    public AssetDownloads()
    {
        var folder = DataFolder.Current.PathOf(FolderName);

        Cache = new BundleCache(folder);
        Remote = new WebRemote(_http);
        AddressOf = bundle => Path.Combine(_store.Folder, bundle.File);
        FreeBytes = () => FreeBytesAt(folder);
        _store.Downloads = this;
    }

    public static AssetDownloads Current => GameLoop.Current.Service<AssetDownloads>();

    public IRemoteFiles Remote { get; set; }

    /// <summary>Where a bundle that did not ship is fetched from.</summary>
    public Func<BundleInfo, string> AddressOf { get; set; }

    /// <summary>The room on the disk that takes the downloads; null where the system will not say.</summary>
    public Func<long?> FreeBytes { get; set; }

    /// <summary>Whether bytes are on their way, which takes real time however fast the frames run.</summary>
    public bool IsBusy => Volatile.Read(ref _underWay) > 0;

    internal BundleCache Cache { get; }

    public bool IsShipped(BundleInfo bundle) => bundle.LiesIn(_store.Folder);

    /// <summary>Whether a bundle is on this machine, shipped or downloaded.</summary>
    public bool Has(BundleInfo bundle) => IsShipped(bundle) || Cache.Has(bundle);

    /// <summary>Starts fetching all that some labels or addresses lack. With nothing to fetch it is done when the call returns.</summary>
    public DownloadOperation Download(params IEnumerable<string> keys) => Download(Missing(keys));

    /// <summary>Starts fetching bundles by their records.</summary>
    public DownloadOperation Download(IReadOnlyList<BundleInfo> bundles)
    {
        var wanted = bundles.Where(bundle => !Has(bundle)).Select(bundle => (bundle, AddressOf(bundle))).ToList();

        return new DownloadOperation(
            wanted.Sum(x => x.bundle.Size),
            operation => wanted.Count == 0 ? Task.CompletedTask : Bring(wanted, operation));
    }

    /// <summary>Lays a newer catalogue over the present one, for the rest of the run.</summary>
    /// <exception cref="AssetException">It cannot be fetched or is not sound. Nothing has changed then.</exception>
    public async Task LoadCatalogueAsync(string address)
    {
        var bytes = new MemoryStream();
        await InBackground(() =>
            Fetch(address, null, (source, heard, token) => BundleCache.Copy(source, bytes, LargestCatalogue, heard, token)));

        _store.Offer(_store.Offered.UpdatedBy(Catalogue.Read(bytes.ToArray())), Has);

        if (!IsBusy)
            Cache.KeepOnly(_store.Offered);
    }

    /// <summary>Breaks off what is under way, and leaves the store as it shipped.</summary>
    public void Dispose()
    {
        _ending.Cancel();

        // The data folder may be removed next: give a running download the moment it needs to clear up.
        _oneAtATime.Wait(TimeSpan.FromSeconds(1));
        _store.DropDownloads();
    }

    /// <summary>The bundles that some labels or addresses need, by themselves or for what they refer to, and that are not here.</summary>
    public List<BundleInfo> Missing(params IEnumerable<string> keys) =>
        [.. keys.SelectMany(_store.Offered.Locate).SelectMany(_store.Offered.BundlesFor).Distinct().Where(bundle => !Has(bundle))];

    private async Task Bring(List<(BundleInfo, string)> wanted, DownloadOperation operation)
    {
        try
        {
            await InBackground(() => FetchAll(wanted, operation));
        }
        finally
        {
            // Those that came before a failure count too.
            if (!_ending.IsCancellationRequested)
                _store.Offer(_store.Offered, Has);
        }
    }

    private async Task InBackground(Func<Task> work)
    {
        Interlocked.Increment(ref _underWay);

        try
        {
            // It stays busy until the main loop has heard of the end.
            await Task.Run(work);
        }
        finally
        {
            Interlocked.Decrement(ref _underWay);
        }
    }

    private async Task FetchAll(List<(BundleInfo Bundle, string Address)> wanted, DownloadOperation operation)
    {
        await _oneAtATime.WaitAsync(_ending.Token);

        try
        {
            foreach (var (bundle, address) in wanted)
            {
                // The download that had its turn before this one may have brought it.
                if (Cache.Has(bundle))
                    operation.Count(bundle.Size);
                else
                    await Fetch(address, operation, (source, heard, token) => Cache.Store(bundle, source, heard, token));
            }
        }
        finally
        {
            _oneAtATime.Release();
        }
    }

    // A file may take as long as it likes, but the line may not fall silent.
    private async Task Fetch(string address, DownloadOperation? operation, Func<Stream, Action<long>, CancellationToken, Task> take)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(_ending.Token);

        void Heard(long bytes)
        {
            silence.CancelAfter(_http.DownloadPatience);
            operation?.Count(bytes);
        }

        try
        {
            Heard(0);
            await using var source = await Remote.OpenAsync(address, silence.Token);
            await take(source, Heard, silence.Token);
        }
        catch (OperationCanceledException) when (!_ending.IsCancellationRequested)
        {
            throw new AssetException($"{Path.GetFileName(address)} could not be downloaded. The server has fallen silent.");
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            throw new AssetException($"{Path.GetFileName(address)} could not be downloaded. {fault.Message}", fault);
        }
    }

    private static long? FreeBytesAt(string folder)
    {
        try
        {
            return new DriveInfo(Directory.CreateDirectory(folder).FullName).AvailableFreeSpace;
        }
        catch (Exception fault) when (fault is ArgumentException || SafeFile.IsDiskFault(fault))
        {
            return null;
        }
    }
}
