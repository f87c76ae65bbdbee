using System.Runtime.InteropServices;
using Engine.Assets;
using Raylib_cs;
using Canvas = Engine.Ui.Canvas;

namespace Engine.Desktop.Ui;

/// <summary>Baked pages on the graphics card: each goes up when it is first drawn, and leaves when it has long not been.</summary>
/// <remarks>Without its finest mip level a page takes a quarter of the memory and time, so that level waits until it is needed.</remarks>
public sealed class TexturePages : IDisposable
{
    private const int FramesKept = 3600;

    private readonly Dictionary<string, Page> _pages = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, bool> _required = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<(string Address, bool NeedsFinestLevel)> _missing = [];
    private readonly Queue<(string Address, Task<Unpacked> Work)> _prepared = [];
    private readonly AssetStore _store = AssetStore.Current;
    private readonly TextureStorage _storage = new();
    private long _frame;

    private static bool IsWindowFine => Raylib.GetRenderWidth() > Canvas.Core.Width || Raylib.GetRenderHeight() > Canvas.Core.Height;

    public void Dispose()
    {
        foreach (var address in _pages.Keys)
            Drop(address);
    }

    /// <summary>Unpacks pages on idle cores, and uploads one a frame as they are done.</summary>
    public void Prepare(IEnumerable<string> addresses)
    {
        var isWindowFine = IsWindowFine;

        foreach (var address in addresses.Select(NameOf).Where(address => !_pages.ContainsKey(address)))
            _prepared.Enqueue((address, Task.Run(() => Unpack(address, needsFinestLevel: false, isWindowFine))));
    }

    /// <summary>The driver's name for a page that is here; 0 for one that could not be read.</summary>
    internal uint HandleOf(string address) => _pages[address].Texture.Id;

    internal bool IsHalved(string address) => _pages[address].IsHalved;

    /// <summary>Asks for a page that this frame draws with, at its full size if any of its pictures is shown that large.</summary>
    internal void Require(string address, bool needsFinestLevel)
    {
        ref var needsIt = ref CollectionsMarshal.GetValueRefOrAddDefault(_required, address, out _);
        needsIt |= needsFinestLevel;
    }

    /// <summary>Brings all that was asked for to the card. Pages that cannot be read are logged once.</summary>
    internal void Load()
    {
        foreach (var (address, needsFinestLevel) in _required)
        {
            if (_pages.TryGetValue(address, out var page) && !(page.IsHalved && (page.IsBackdrop ? IsWindowFine : needsFinestLevel)))
                page.LastDrawn = _frame;
            else
                _missing.Add((address, needsFinestLevel));
        }

        _required.Clear();

        if (_missing.Count > 0)
            Upload([.. _missing]);

        _missing.Clear();
    }

    internal void EndFrame()
    {
        _frame++;

        if (_prepared.TryPeek(out var next) && next.Work.IsCompleted && _prepared.TryDequeue(out _) && !_pages.ContainsKey(next.Address))
            Upload(next.Address, next.Work.Result);

        foreach (var (address, page) in _pages)
        {
            if (_frame - page.LastDrawn > FramesKept)
                Drop(address);
        }
    }

    private string NameOf(string address) => _store.Catalogue.Find(address)?.Address ?? address;

    private void Drop(string address)
    {
        if (_pages.Remove(address, out var page))
            Raylib.UnloadTexture(page.Texture);
    }

    // Unpacking takes longest, so all cores share it; the driver takes uploads from this thread only.
    private void Upload((string Address, bool NeedsFinestLevel)[] missing)
    {
        var isWindowFine = IsWindowFine;
        var unpacked = missing.AsParallel().AsOrdered().Select(page => Unpack(page.Address, page.NeedsFinestLevel, isWindowFine)).ToList();

        for (var index = 0; index < missing.Length; index++)
            Upload(missing[index].Address, unpacked[index]);
    }

    private void Upload(string address, Unpacked page)
    {
        Drop(address);
        _pages[address] = new(page.Texels?.Upload(_storage) ?? default, page.Texels is { IsHalved: true }, page.IsBackdrop) { LastDrawn = _frame };
    }

    private Unpacked Unpack(string address, bool needsFinestLevel, bool isWindowFine)
    {
        try
        {
            var page = _store.ReadPage(address);

            // A backdrop has two texels to a unit, and in a window that shows one at most it never gets all of them. The strips
            // beside it have its height, those above and below its width; sheets of small pictures are a power of two wide.
            var isBackdrop = !BitOperations.IsPow2(page.Width) && (page.Width == 2 * Canvas.Core.Width || page.Height == 2 * Canvas.Core.Height);
            return new(PageTexels.Of(page, halves: isBackdrop ? !isWindowFine : !needsFinestLevel), isBackdrop);
        }
        catch (Exception fault) when (fault is AssetException or IOException or InvalidDataException or AggregateException)
        {
            Log.Fault(fault, address);
            return new(null, IsBackdrop: false);
        }
    }

    private readonly record struct Unpacked(PageTexels? Texels, bool IsBackdrop);

    private sealed record Page(Texture2D Texture, bool IsHalved, bool IsBackdrop)
    {
        public long LastDrawn { get; set; }
    }
}
