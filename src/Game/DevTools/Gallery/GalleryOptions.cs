/*
 * Defines two start options over the same pages: one opens the browser, the other photographs the
 * pages one by one through a script. Together, --gallery merely supplies the search for
 * --pictures.
 */
using Engine.Hosting;

namespace Kav.DevTools.Gallery;

internal sealed record GalleryOption() : StartOption("gallery", "[SEARCH]", "Browses all content; a changed source shows at once.")
{
    public override void Apply(Launch launch, string value)
    {
        // Leaves launch.Start to the other option, so the result does not depend on which of them
        // is applied first.
        if (launch["pictures"] is not null)
            return;

        launch.Start = () =>
        {
            Tables.LoadPackaged();
            GalleryBrowser.Open(value);
        };
    }
}

internal sealed record PicturesOption()
    : StartOption("pictures", "FOLDER", "Saves a picture of every gallery page, or of those that --gallery finds.")
{
    public override void Apply(Launch launch, string value)
    {
        launch.Start = () => Tables.LoadPackaged();
        launch.Script = (pilot, display) => Write(GalleryPage.Find(launch["gallery"] ?? ""), value, pilot, display);
    }

    private static void Write(List<GalleryPage> pages, string folder, Pilot pilot, IDisplay display)
    {
        foreach (var page in pages)
        {
            page.Open();
            pilot.Run(page.SecondsBeforeShot);
            // Anything but letters, digits and underscores becomes a hyphen, so "dialogs/two
            // buttons" is saved as "dialogs-two-buttons.png".
            var name = string.Concat(page.Path.Select(letter => char.IsLetterOrDigit(letter) || letter == '_' ? letter : '-'));
            display.Capture(Path.Combine(folder, $"{name}.png"));
        }

        Console.WriteLine($"{pages.Count} pictures are in {Path.GetFullPath(folder)}.");
    }
}
