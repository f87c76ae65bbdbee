/*
 * Stands in for the bundle server with a local folder. Open points AddressableConst at the folder,
 * has Publish put the update's bundles and catalogue there, and hooks an instance into
 * AssetDownloads. From then on OpenAsync reads whole files and hands them back as streams, bundles
 * through SlowLine. OpenAsync and the FreeBytes hook draw on one queue of mishaps, whose head
 * alone can strike.
 */
using Engine.Assets;
using Engine.Assets.Downloads;
using Kav.Assets;

namespace Kav.DevTools.Downloads;

/// <summary>A folder as the bundle server, which holds the rehearsed update.</summary>
internal sealed class RehearsalServer(IEnumerable<Mishap> mishaps) : IRemoteFiles
{
    private readonly List<Mishap> _coming = [.. mishaps];

    public static void Open(string folder, IEnumerable<Mishap> mishaps)
    {
        var shipped = AssetStore.Current.Load<AddressableConfig>(AddressableConfig.Address);
        AddressableConst.Initialize(shipped with { ServerUrl = Path.GetFullPath(folder) });
        AddressableConst.SetCatalogVersion($"{shipped.CatalogVersion}.1");
        // Comes after the settings above, because Publish takes its target paths from
        // AddressableConst.
        Publish(AssetStore.Current);

        var (server, downloads) = (new RehearsalServer(mishaps), AssetDownloads.Current);
        downloads.Remote = server;

        // Only what was asked for goes wrong, however little room this machine has.
        downloads.FreeBytes = () => server.Strikes(Mishap.Full) ? 0 : null;
    }

    public async Task<Stream> OpenAsync(string address, CancellationToken token)
    {
        var bytes = await File.ReadAllBytesAsync(address, token);

        // Other files, such as the catalogue, come at full speed and use up no mishap.
        if (!address.EndsWith(AddressableConst.BundleExtension, StringComparison.Ordinal))
            return new MemoryStream(bytes);

        // A bundle of 1000 bytes gets breaksAt 500. Position is tested before a read, so the read
        // that crosses 500 still succeeds and the next one throws.
        if (Strikes(Mishap.Cut))
            return new SlowLine(bytes, breaksAt: bytes.Length / 2);

        if (Strikes(Mishap.Damaged))
            bytes[bytes.Length / 2] ^= 1;

        return new SlowLine(bytes, breaksAt: long.MaxValue);
    }

    private static void Publish(AssetStore store)
    {
        var update = RehearsedUpdate.Of(store.Catalogue);
        var folder = Directory.CreateDirectory(AddressableConst.BundleUrl).FullName;

        // One that is there stays as it is: a developer may have spoilt it on purpose.
        foreach (var patch in update.Bundles.Where(patch => !File.Exists(Path.Combine(folder, patch.File))))
            File.Copy(Path.Combine(store.Folder, patch.File[AddressableConst.PrefixPatch.Length..]), Path.Combine(folder, patch.File));

        SafeFile.Write(AddressableConst.RemoteCatalog, update.Write());
    }

    private bool Strikes(Mishap mishap)
    {
        // Tests and takes the head in one step, since callers may be on different threads. With
        // Full and Cut queued, Strikes(Cut) is false until Strikes(Full) has taken the head.
        lock (_coming)
            return _coming is [var next, ..] && next == mishap && _coming.Remove(next);
    }

    /// <summary>Slow enough for the progress to be seen.</summary>
    private sealed class SlowLine(byte[] bytes, long breaksAt) : MemoryStream(bytes)
    {
        private static readonly TimeSpan PausePerRead = TimeSpan.FromMilliseconds(8);

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
        {
            await Task.Delay(PausePerRead, cancellationToken);
            return Position < breaksAt ? Read(buffer.Span) : throw new IOException("The line has gone dead.");
        }
    }
}
