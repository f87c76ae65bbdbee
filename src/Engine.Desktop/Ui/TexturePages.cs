using Engine.Assets;
using Engine.Assets.Pictures;
using Raylib_cs;

namespace Engine.Desktop.Ui;

/// <summary>Baked pages on the graphics card: each goes up when it is first drawn, and leaves when it has long not been.</summary>
public sealed unsafe class TexturePages : IDisposable
{
    private const int FramesKept = 3600;

    private readonly Dictionary<string, (Texture2D Texture, long LastDrawn)> _pages = new(StringComparer.OrdinalIgnoreCase);
    private readonly AssetStore _store = AssetStore.Current;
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

    public void Dispose()
    {
        _store.Reloaded -= Drop;
        Drop([.. _pages.Keys]);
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

    private Texture2D Upload(string address)
    {
        try
        {
            return Upload(_store.ReadPage(address));
        }
        catch (Exception fault) when (fault is AssetException or IOException or InvalidDataException or AggregateException)
        {
            Log.Fault(fault, address);
            return default;
        }
    }

    private static Texture2D Upload(PicturePage page)
    {
        var isPicture = page.Channels == 4;
        Texture2D texture;

        fixed (byte* pixels = page.Decode())
        {
            var format = isPicture ? PixelFormat.UncompressedR8G8B8A8 : PixelFormat.UncompressedGrayscale;
            var image = new Image { Data = pixels, Width = page.Width, Height = page.Height, Mipmaps = 1, Format = format };
            texture = Raylib.LoadTextureFromImage(image);
        }

        if (isPicture)
            Raylib.GenTextureMipmaps(ref texture);

        Raylib.SetTextureFilter(texture, isPicture ? TextureFilter.Trilinear : TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
    }
}
