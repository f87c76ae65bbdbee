using System.Buffers;
using Engine.Assets;
using Engine.Assets.Pictures;
using Raylib_cs;
using Canvas = Engine.Ui.Canvas;

namespace Engine.Desktop.Ui;

/// <summary>Baked pages on the graphics card: each goes up when it is first drawn, and leaves when it has long not been.</summary>
public sealed unsafe class TexturePages : IDisposable
{
    private const int FramesKept = 3600;

    private readonly Dictionary<string, (Texture2D Texture, long LastDrawn)> _pages = new(StringComparer.OrdinalIgnoreCase);
    private readonly AssetStore _store = AssetStore.Current;
    private readonly HashSet<string> _halved = [];
    private long _frame;

    public TexturePages() => _store.Reloaded += Drop;

    /// <summary>The driver's name for a page. One that cannot be read is logged once and gives 0.</summary>
    public uint this[string address]
    {
        get
        {
            var texture = _pages.TryGetValue(address, out var known) ? known.Texture : Upload(address);
            _pages[address] = (texture, _frame);
            return texture.Id;
        }
    }

    private static bool IsWindowFine => Raylib.GetRenderWidth() > Canvas.Width && Raylib.GetRenderHeight() > Canvas.Height;

    public void Dispose()
    {
        _store.Reloaded -= Drop;
        Drop([.. _pages.Keys]);
    }

    internal bool IsHalved(string address) => _halved.Contains(address);

    internal void EndFrame()
    {
        _frame++;

        if (_halved.Count > 0 && IsWindowFine)
        {
            Drop([.. _halved]);
            _halved.Clear();
        }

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

    private Texture2D Upload(string address)
    {
        try
        {
            return Upload(address, _store.ReadPage(address));
        }
        catch (Exception fault) when (fault is AssetException or IOException or InvalidDataException or AggregateException)
        {
            Log.Fault(fault, address);
            return default;
        }
    }

    private Texture2D Upload(string address, PicturePage page)
    {
        var isPicture = page.Channels == 4;

        // A backdrop has two texels to a unit. A window that shows one at most is spared three quarters of its memory and upload.
        var shrink = isPicture && (page.Width, page.Height) == (2 * Canvas.Width, 2 * Canvas.Height) && !IsWindowFine ? 2 : 1;
        var (width, height) = (page.Width / shrink, page.Height / shrink);
        var pixels = ArrayPool<byte>.Shared.Rent(isPicture ? MipChain.ByteCount(width, height) : page.ByteCount);
        Texture2D texture;

        if (shrink > 1)
        {
            _halved.Add(address);
            page.DecodeHalved(pixels);
        }
        else
        {
            page.Decode(pixels);
        }

        if (isPicture)
            MipChain.Complete(pixels, width, height);

        fixed (byte* first = pixels)
        {
            var (format, levels) = isPicture
                ? (PixelFormat.UncompressedR8G8B8A8, MipChain.LevelCount(width, height))
                : (PixelFormat.UncompressedGrayscale, 1);
            var image = new Image { Data = first, Width = width, Height = height, Mipmaps = levels, Format = format };

            texture = Raylib.LoadTextureFromImage(image);
        }

        ArrayPool<byte>.Shared.Return(pixels);
        Raylib.SetTextureFilter(texture, isPicture ? TextureFilter.Trilinear : TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
    }
}
