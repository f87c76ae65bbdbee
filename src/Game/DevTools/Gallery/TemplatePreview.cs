using Engine.Animation;

namespace Kav.DevTools.Gallery;

/// <summary>Shows a template as it is written: without its views' code, and with a few copies of each item.</summary>
public static class TemplatePreview
{
    private const int Copies = 3;
    private const int ListItems = 40;

    /// <summary>The address of a template that is named by its address or only by its key.</summary>
    public static string AddressOf(string key) => Template.Exists(key)
        ? key
        : TemplateLibrary.Current.Addresses.FirstOrDefault(address => address.EndsWith($"/{key}", StringComparison.OrdinalIgnoreCase))
          ?? throw new TemplateException($"There is no template '{key}'.");

    public static void AddGround(SceneObject stage)
    {
        var ground = UiRect.Create("Ground", stage).Object.Add<Image>();
        ground.Object.SetAsFirstSibling();
        ground.Show(Theme.PlainPicture);
        (ground.Color, ground.BottomColor) = (Theme.Current.Color("deep"), Theme.Current.Color("void"));
    }

    public static SceneObject Show(string address, SceneObject stage)
    {
        var root = Template.Instantiate(address, stage, active: false);
        Furnish(root);
        root.SetActive(true);
        return root;
    }

    private static void Furnish(SceneObject target)
    {
        foreach (var view in target.Components.Where(IsView).ToList())
            view.Destroy();

        foreach (var child in target.Children.ToList())
        {
            if (!Template.IsItem(child))
                Furnish(child);
            else if (target.Get<Layout>() != null || target.Get<Carousel>() != null)
                AddCopies(child, Copies);
            else if (target.InParents<RecyclingList>() is { } list && list.Content.Object == target)
                ShowAsGrid(list, child);
            else
                AddCopies(child, 1);
        }
    }

    private static bool IsView(Component component) =>
        component is not (UiComponent or Animator) && component.GetType().Assembly != typeof(Component).Assembly;

    private static void AddCopies(SceneObject item, int count)
    {
        for (; count > 0; count--)
        {
            var copy = Template.Copy(item, active: false);
            Furnish(copy);
            copy.SetActive(true);
        }
    }

    // The list's own cells would wake their views, so a plain list takes its place.
    private static void ShowAsGrid(RecyclingList original, SceneObject item)
    {
        var list = original.Object.Add<BareList>();
        (list.Horizontal, list.Vertical, list.Columns, list.Gap) = (original.Horizontal, original.Vertical, original.Columns, original.Gap);
        (list.CellSize, list.CellTemplate, list.Scrollbar) = (original.CellSize, item, original.Scrollbar);
        original.Destroy();
    }

    private sealed class BareList : RecyclingList
    {
        protected override void OnStarted() => Reset(ListItems);

        protected override SceneObject MakeCopy(SceneObject template)
        {
            var copy = base.MakeCopy(template);
            Furnish(copy);
            return copy;
        }
    }
}
