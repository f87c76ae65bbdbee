using Engine.Graphics;
using Raylib_cs;

namespace Engine.Desktop.World.Gpu;

/// <summary>One tiling texture of four cloudy fields, which serves floors, skies, smoke and dissolves.</summary>
internal static unsafe class NoiseTexture
{
    private const int Size = 256;
    private const int CoarsestCells = 8;
    private const int FinestCells = 128;
    private const float Roughness = 0.52f;

    public static Texture2D Load()
    {
        var texels = new byte[Size * Size * 4];
        Parallel.For(0, 4, channel => Fill(texels, channel));

        fixed (byte* first = texels)
        {
            var texture = Raylib.LoadTextureFromImage(
                new Image { Data = first, Width = Size, Height = Size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });

            Raylib.GenTextureMipmaps(ref texture);
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(texture, TextureWrap.Repeat);
            return texture;
        }
    }

    private static void Fill(byte[] texels, int channel)
    {
        var field = new float[Size * Size];

        for (var (cells, weight) = (CoarsestCells, 1f); cells <= FinestCells; (cells, weight) = (cells * 2, weight * Roughness))
        {
            for (var i = 0; i < field.Length; i++)
                field[i] += weight * Octave(new Vector2(i % Size, i / Size) * cells / Size, cells, cells + channel);
        }

        var (least, most) = (field.Min(), field.Max());

        for (var i = 0; i < field.Length; i++)
            texels[4 * i + channel] = (byte)(255 * (field[i] - least) / (most - least));
    }

    private static float Octave(Vector2 at, int cells, int seed)
    {
        var (x, y) = ((int)at.X, (int)at.Y);
        var share = at - new Vector2(x, y);
        share *= share * (new Vector2(3) - 2 * share);

        return float.Lerp(Along(y), Along(y + 1), share.Y);

        float Along(int row) => float.Lerp(Knot(x, row), Knot(x + 1, row), share.X);
        float Knot(int column, int row) => Scatter.Of(seed, row % cells * cells + column % cells);
    }
}
