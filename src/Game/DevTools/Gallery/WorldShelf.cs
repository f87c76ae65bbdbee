using Engine.Assets;
using Engine.Graphics;

namespace Kav.DevTools.Gallery;

/// <summary>The cast in rows, each figure in all its clips, every effect, and every arena with a fight in it.</summary>
internal sealed class WorldShelf : IGalleryShelf
{
    private const int EffectsOnPage = 6;

    public IEnumerable<GalleryPage> Pages()
    {
        var catalogue = AssetStore.Current.Catalogue;
        var figures = catalogue.OfType(nameof(FigureModel)).OrderBy(entry => entry.Address).ToList();
        var effects = catalogue.OfType(nameof(EffectModel)).Select(entry => entry.Address).Order().ToList();

        foreach (var kind in figures.GroupBy(entry => entry.Labels[0], entry => entry.Address))
            yield return new GalleryPage("cast", kind.Key, stage => WorldSheets.ShowCast(stage, [.. kind]));

        foreach (var entry in figures)
            yield return new GalleryPage("figures", NameOf(entry.Address), stage => WorldSheets.ShowClips(stage, entry.Address));

        foreach (var page in effects.Chunk(EffectsOnPage))
        {
            var title = string.Join(' ', page.Select(NameOf));
            yield return new GalleryPage("effects", title, stage => WorldSheets.ShowEffects(stage, page)) { SecondsBeforeShot = 0.25f };
        }

        foreach (var entry in catalogue.OfType(nameof(ArenaModel)))
            yield return new GalleryPage("arenas", NameOf(entry.Address), _ => SampleFight.Show(entry.Address)) { SecondsBeforeShot = 0.4f };
    }

    internal static string NameOf(string address) => address[(address.IndexOf('/') + 1)..];
}
