/*
 * Two start options, each of which sets the launch's start action. The screen option seeks a
 * sample by key, ignoring case, and hands the value to TemplateOption.Show if there is none. A
 * sample runs on a logged-in offline player, while templates need only the packaged tables.
 */
using Kav.DevTools.Gallery;
using Kav.DevTools.Samples;

namespace Kav.DevTools;

internal sealed record ScreenOption()
    : StartOption("screen", "KEY", "Shows a screen with sample data if it has any, else as --template does.")
{
    public override void Apply(Launch launch, string value) => launch.Start = () =>
    {
        if (TypeFinder.Make<IScreenSample>().Find(sample => sample.Key.Equals(value, StringComparison.OrdinalIgnoreCase)) is not { } sample)
        {
            TemplateOption.Show(value);
            return;
        }

        // The order matters: IScreenSample.Open counts on a logged-in player and a running UI.
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        sample.Open().Forget();
    };
}

internal sealed record TemplateOption()
    : StartOption("template", "KEY[,KEY]", "Shows templates as written, one over the other, and follows their files.")
{
    public override void Apply(Launch launch, string value) => launch.Start = () => Show(value);

    public static void Show(string keys)
    {
        Tables.LoadPackaged();
        var stage = Canvas.Create("Templates").Object;
        var addresses = keys.Split(',').Select(TemplatePreview.AddressOf).ToList();

        // The prepended value draws the templates at once; each later change clears the stage and
        // draws them all again.
        SourceWatcher.Start().Changed.Prepend(Unit.Default).Subscribe(_ =>
        {
            stage.DestroyChildren();
            TemplatePreview.AddGround(stage);

            foreach (var address in addresses)
                TemplatePreview.Show(address, stage);
        });
    }
}
