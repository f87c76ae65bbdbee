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
    private readonly AssetStore _store = AssetStore.Current;
    private long _frame;

    public TexturePages() => _store.Reloaded += Drop;

    private static bool IsWindowFine => Raylib.GetRenderWidth() > Canvas.Width && Raylib.GetRenderHeight() > Canvas.Height;

    public void Dispose()
    {
        _store.Reloaded -= Drop;
        Drop([.. _pages.Keys]);
    }

    /// <summary>The driver's name for a page that is here; 0 for one that could not be read.</summary>
    internal uint HandleOf(string address) => _pages[address].Texture.Id;

    internal bool IsHalved(string address) => _pages[address].IsHalved;

    /// <summary>Sees to it that a page is on the card for this frame. One that cannot be read is logged once.</summary>
    internal void Require(string address, bool needsFinestLevel)
    {
        if (!_pages.TryGetValue(address, out var page) || (page.IsHalved && (page.IsBackdrop ? IsWindowFine : needsFinestLevel)))
        {
            Drop(address);
            _pages[address] = page = Upload(address, needsFinestLevel);
        }

        page.LastDrawn = _frame;
    }

    internal void EndFrame()
    {
        _frame++;

        foreach (var (address, page) in _pages)
        {
            if (_frame - page.LastDrawn > FramesKept)
                Drop(address);
        }
    }

    private void Drop(IReadOnlyList<string> addresses)
    {
        foreach (var address in addresses)
            Drop(address);
    }

    private void Drop(string address)
    {
        if (_pages.Remove(address, out var page))
            Raylib.UnloadTexture(page.Texture);
    }

    private Page Upload(string address, bool needsFinestLevel)
    {
        try
        {
            var page = _store.ReadPage(address);

            // A backdrop has two texels to a unit, and in a window that shows one at most it never gets all of them.
            var isBackdrop = (page.Width, page.Height) == (2 * Canvas.Width, 2 * Canvas.Height);
            var texels = PageTexels.Of(page, halves: isBackdrop ? !IsWindowFine : !needsFinestLevel);

            return new(texels.Upload(), texels.IsHalved, isBackdrop);
        }
        catch (Exception fault) when (fault is AssetException or IOException or InvalidDataException or AggregateException)
        {
            Log.Fault(fault, address);
            return new(default, IsHalved: false, IsBackdrop: false);
        }
    }

    private sealed record Page(Texture2D Texture, bool IsHalved, bool IsBackdrop)
    {
        public long LastDrawn { get; set; }
    }
}
