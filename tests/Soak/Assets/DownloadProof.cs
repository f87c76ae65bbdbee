using Engine.Assets;
using Engine.Assets.Downloads;

namespace Soak.Assets;

/// <summary>Downloads the game's own bundles over a line that breaks, garbles and pads at random.</summary>
public sealed class DownloadProof : IProof, IRemoteFiles
{
    private readonly Dice _dice = new(1);
    private bool _faulty;

    public string Name => "downloads";

    public string Summary => "[COUNT=1000]  spoilt downloads leave no file behind, and each works the next time";

    public bool Run(string[] arguments)
    {
        var (count, failures) = (arguments is [var given] ? int.Parse(given) : 1000, 0);
        var server = AssetStore.Current;
        var small = server.Catalogue.Entries.Where(entry => server.Catalogue.BundleOf(entry).Size is > 0 and < 4 << 20).ToList();

        using var shipped = new DataFolder();
        SafeFile.Write(shipped.PathOf(Catalogue.FileName), server.Catalogue.Write());
        using var current = new AssetStore(shipped.Root).MakeCurrent();

        for (var round = 0; round < count; round++)
            failures += Survives(server, _dice.Pick(small)) ? 0 : 1;

        Console.WriteLine($"{count} spoilt downloads, {failures} mishandled.");
        return failures == 0;
    }

    public Task<Stream> OpenAsync(string address, CancellationToken token)
    {
        var bytes = File.ReadAllBytes(address);
        var at = _dice.Range(0, bytes.Length);

        return Task.FromResult<Stream>(new MemoryStream((_faulty ? _dice.Range(0, 3) : -1) switch
        {
            0 => bytes[..at],
            1 => [.. bytes[..at], (byte)(bytes[at] ^ 1 << _dice.Range(0, 8)), .. bytes[(at + 1)..]],
            2 => [.. bytes, .. bytes[at..]],
            _ => bytes,
        }));
    }

    private bool Survives(AssetStore server, AssetEntry entry)
    {
        using var loop = new GameLoop();
        AssetDownloads.Current.Remote = this;
        AssetDownloads.Current.AddressOf = bundle => Path.Combine(server.Folder, bundle.File);

        var leftNothing = !Arrives(entry, faulty: true) && CMiscFunc.GetDirectorySize(DataFolder.Current.Root) == 0;

        return leftNothing && Arrives(entry, faulty: false) && AssetStore.Current.ReadBytes(entry).SequenceEqual(server.ReadBytes(entry));
    }

    private bool Arrives(AssetEntry entry, bool faulty)
    {
        _faulty = faulty;
        var download = AssetDownloads.Current.Download(entry.Address);

        // Its end is heard on the main loop, so frames must go on meanwhile.
        while (Task.WaitAny([download.Task], millisecondsTimeout: 1) < 0)
            GameLoop.Current.Tick(1f / 60);

        return download.Succeeded;
    }
}
