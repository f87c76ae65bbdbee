/*
 * Makes one page for each planet in the campaign table, which must be loaded first, and lays a
 * marked copy of stm_Spot on each spot of the map picture.
 */
using Engine.Assets.Pictures;

namespace Kav.DevTools.Gallery;

/// <summary>Every planet's map under its sky, with a mark on each of its spots. It is dragged sideways.</summary>
internal sealed class MapShelf : IGalleryShelf
{
    public IEnumerable<GalleryPage> Pages() =>
        from planet in Tables.CampaignSpaceTable13.Values
        let land = Theme.Current.Picture($"map/{planet.space_id}")!
        select new GalleryPage("maps", WorldShelf.NameOf(land.Name), stage => Show(stage, land));

    private static void Show(SceneObject stage, Picture land)
    {
        var page = Template.Instantiate("ui/dev/gallery_map", stage);
        page.FindByName("tex_Sky")!.Get<Image>()!.Show($"sky/{WorldShelf.NameOf(land.Name)}");
        page.FindByName("tex_Land")!.Get<Image>()!.Picture = land;

        Template.Repeat(page.FindByName("stm_Spot")!, [.. land.Spots], (copy, spot) =>
        {
            // A key that starts with a digit is a stage and is shown as a label. Otherwise the
            // trailing digits are cut off to get the kind, so "torch2" becomes "torch".
            var isStage = char.IsDigit(spot.Key[0]);
            var mark = copy.InChildren<Image>()!;
            var kind = spot.Key.TrimEnd([.. "0123456789"]);
            mark.Show(isStage ? "node/on" : kind == "torch" ? "torch/on" : $"map/{kind}");
            mark.Rect.SizeDelta = mark.Picture!.Size * (isStage ? 1 : 0.6f);
            mark.Rect.Pivot = new Vector2(0.5f, isStage ? 0.55f : 0.05f);
            copy.InChildren<Label>()!.Text = isStage ? spot.Key : "";
            // Spots count Y downwards from the top, while the canvas counts it upwards, hence the
            // changed sign.
            copy.Get<UiRect>()!.AnchoredPosition = spot.Value with { Y = -spot.Value.Y };
        });
    }
}
