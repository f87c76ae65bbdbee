using Engine.Assets;
using Engine.Graphics;

namespace Kav.DevTools.Gallery;

/// <summary>The cast in rows, each figure in all its clips, every effect, and every arena with a fight in it.</summary>
internal sealed class WorldShelf : IGalleryShelf
{
    public IEnumerable<GalleryPage> Pages()
    {
        var catalogue = AssetStore.Current.Catalogue;
        var figures = catalogue.OfType(nameof(FigureModel)).OrderBy(entry => entry.Address).ToList();

        foreach (var kind in figures.GroupBy(entry => entry.Labels[0], entry => entry.Address))
            yield return new GalleryPage("cast", kind.Key, stage => WorldSheets.ShowCast(stage, [.. kind]));

        foreach (var figure in figures.Select(entry => entry.Address))
            yield return new GalleryPage("figures", NameOf(figure), ui => WorldSheets.ShowClips(ui, figure)) { SecondsBeforeShot = 0.5f };

        foreach (var page in catalogue.OfType(nameof(EffectModel)).GroupBy(PageOf, entry => entry.Address).OrderBy(page => page.Key))
        {
            yield return new GalleryPage("effects", page.Key, stage => WorldSheets.ShowEffects(stage, [.. page]))
            {
                SecondsBeforeShot = page.Count() > 1 ? 0.14f : 0.3f,
            };
        }

        yield return new GalleryPage("effects", "ground shapes", WorldSheets.ShowGroundShapes);

        foreach (var arena in catalogue.OfType(nameof(ArenaModel)).Select(entry => entry.Address))
            yield return new GalleryPage("arenas", NameOf(arena), _ => SampleFight.Show(arena)) { SecondsBeforeShot = 0.45f };
    }

    internal static string NameOf(string address) => address[(address.IndexOf('/') + 1)..];

    private static string PageOf(AssetEntry effect) => effect.Labels[0] switch
    {
        "fx-blows" => $"blows of {effect.Address.Split('_')[^1]}",
        "fx-skills" => $"skill {NameOf(effect.Address)}",
        _ => "states",
    };
}
