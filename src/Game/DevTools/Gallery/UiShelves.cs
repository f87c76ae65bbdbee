using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.DevTools.Gallery;

/// <summary>Every template of the UI, with a button for each state of its animators.</summary>
internal sealed class TemplateShelf : IGalleryShelf
{
    public IEnumerable<GalleryPage> Pages() =>
        from address in TemplateLibrary.Current.Addresses
        where address.StartsWith("ui/", StringComparison.OrdinalIgnoreCase)
        let slash = address.LastIndexOf('/')
        select new GalleryPage(address[..slash], address[(slash + 1)..], stage => Show(address, stage));

    private static void Show(string address, SceneObject stage)
    {
        var states = TemplatePreview.Show(address, stage).AllInChildren<Engine.Animation.Animator>()
            .SelectMany(animator => animator.Controller?.States ?? [], (animator, state) => (Animator: animator, state.Name))
            .GroupBy(state => state.Name, state => state.Animator)
            .ToList();

        if (states.Count == 0 || Launch.Current["pictures"] is not null)
            return;

        Template.Repeat(Template.Instantiate("ui/dev/gallery_states", stage).FindByName("stm_State")!, states, (copy, state) =>
        {
            copy.InChildren<Label>()!.Text = state.Key;
            copy.InChildren<Button>()!.Action = () => state.ToList().ForEach(animator => animator.Play(state.Key, 0));
        });
    }
}

/// <summary>Every baked picture, a sheet for each folder; and a grid that shows how little the length of a list matters.</summary>
internal sealed class PictureShelf : IGalleryShelf
{
    private const string Sheet = "ui/dev/gallery_sheet";
    private const int MostOnSheet = 135;
    private const int SmallPicture = 200;
    private const int FewestSmall = 28;
    private const int LongList = 100_000;

    public IEnumerable<GalleryPage> Pages()
    {
        var addresses = AssetStore.Current.Catalogue.OfType(nameof(Picture))
            .Select(entry => entry.Address).Order(StringComparer.Ordinal).ToList();

        foreach (var folder in addresses.GroupBy(address => address.LastIndexOf('/') is > 0 and var slash ? address[..slash] : "single"))
        {
            foreach (var (number, sheet) in folder.Chunk(MostOnSheet).Index())
            {
                var title = number == 0 ? folder.Key : $"{folder.Key} {number + 1}";
                yield return new GalleryPage("pictures", title, stage => ShowSheet(stage, sheet));
            }
        }

        var icons = addresses.FindAll(address => address.StartsWith("icon/", StringComparison.Ordinal));
        yield return new GalleryPage("lists", $"{LongList:N0} cells",
            stage => Show(stage, LongList, index => (icons[index % icons.Count], $"{index + 1:N0}")));
    }

    private static void ShowSheet(SceneObject stage, string[] sheet) =>
        Show(stage, sheet.Length, index => (sheet[index], sheet[index][(sheet[index].LastIndexOf('/') + 1)..]));

    private static void Show(SceneObject stage, int count, Func<int, (string Address, string Caption)> item)
    {
        var grid = Template.Instantiate(Sheet, stage).InChildren<RecyclingList>()!;
        var room = grid.Viewport.Bounds.Inset(grid.Content.Padding).Size;
        var shown = Math.Clamp(count, Theme.Current.Picture(item(0).Address)!.Size.X < SmallPicture ? FewestSmall : 1, MostOnSheet);

        // The largest cells with which a sheet fits on the screen.
        grid.Columns = Math.Min(shown, (int)MathF.Ceiling(MathF.Sqrt(shown * room.X / room.Y) - 0.5f));
        grid.CellSize = room / new Vector2(grid.Columns, MathF.Ceiling((float)shown / grid.Columns));

        grid.Bind<Cell>(cell =>
        {
            (var address, cell.txt_Caption.Text) = item(cell.Index);
            cell.sp_Picture.Show(address);
            cell.sp_Picture.Fit = cell.sp_Picture.Picture!.Slices.IsSliced ? PictureFit.Stretch : PictureFit.Contain;
        });

        grid.Reset(count);
    }

    private sealed class Cell : ListCell
    {
        public Image sp_Picture = null!;
        public Label txt_Caption = null!;
    }
}
