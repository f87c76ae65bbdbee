using Engine.Assets.Pictures;

namespace ContentBuilder.Pictures;

internal static class PageOutput
{
    /// <summary>
    /// Adds a page under an address that changes with its pixels, and answers that address. So a picture that is shown while an update
    /// comes in keeps the page that it was made for. Records name the page without that ending.
    /// </summary>
    public static string AddPage(this BakeOutput output, string name, PicturePage page, string bundle)
    {
        var bytes = page.ToBytes();
        var address = $"pages/{name}-{ContentHash.Of(bytes)[..8]}";
        output.Add(address, bytes, bundle, nameof(PicturePage), aliases: [$"pages/{name}"]);

        return address;
    }
}
