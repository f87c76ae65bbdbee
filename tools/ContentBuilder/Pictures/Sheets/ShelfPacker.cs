using Engine.Assets.Pictures;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>Lays rectangles onto a page in rows, the tallest first.</summary>
internal static class ShelfPacker
{
    private const int LargestPage = 4096;

    /// <summary>Gives the page's size and a place for each size in order, or null if no page holds them.</summary>
    /// <param name="grid">Places are multiples of this, and at least this far apart.</param>
    public static (int Width, int Height, TexelRect[] Places)? Pack(IReadOnlyList<(int Width, int Height)> sizes, int grid)
    {
        for (var width = 256; width <= LargestPage; width *= 2)
        {
            var places = new TexelRect[sizes.Count];
            var (x, y, bottom) = (grid, grid, grid);

            foreach (var (index, size) in sizes.Index().OrderByDescending(entry => entry.Item.Height))
            {
                if (x + size.Width + grid > width)
                    (x, y) = (grid, bottom);

                places[index] = new TexelRect(x, y, size.Width, size.Height);
                x = Beyond(x + size.Width);
                bottom = Math.Max(bottom, Beyond(y + size.Height));
            }

            if (bottom <= Math.Min(width * 3 / 2, LargestPage) && places.All(place => place.X + place.Width + grid <= width))
                return (width, bottom, places);
        }

        return null;

        int Beyond(int edge) => (edge + 2 * grid - 1) / grid * grid;
    }
}
