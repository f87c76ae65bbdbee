namespace Engine.Ui;

/// <summary>A dropdown's own list, in place of the theme's: an inactive scroll view on it, and a way to make items.</summary>
/// <param name="addItem">Adds a toggle with a label to the content that it is given.</param>
public sealed class DropdownList(ScrollView view, Func<SceneObject, Toggle> addItem)
{
    private const float Margin = 4;

    private readonly float _greatestHeight = view.Rect.SizeDelta.Y;

    /// <summary>Moves the list onto a canvas above everything, at the same place, and fills it.</summary>
    internal void Show(Dropdown dropdown, SceneObject above, Action<int> choose)
    {
        var place = UiRect.Create("Place", above);
        var height = Margin;

        place.Pin(new Vector2(0.5f), dropdown.Rect.CanvasBounds.Centre, dropdown.Rect.Size);
        place.Object.LocalScale = dropdown.Object.Scale;
        view.Object.SetParent(place.Object);
        view.Content.Object.DestroyChildren();

        foreach (var (index, option) in dropdown.Options.Index())
        {
            var item = addItem(view.Content.Object);
            var rect = item.Rect;

            (rect.AnchorMin, rect.AnchorMax) = (Vector2.UnitY, Vector2.One);
            rect.AnchoredPosition = new Vector2(0, -height - rect.SizeDelta.Y / 2);
            height += rect.SizeDelta.Y;
            item.Object.InChildren<Label>()!.Text = option;
            item.SetSilently(index == dropdown.Index);
            item.Changed.Subscribe(_ => choose(index));
        }

        view.Content.SizeDelta = view.Content.SizeDelta with { Y = height + Margin };
        view.Rect.SizeDelta = view.Rect.SizeDelta with { Y = Math.Min(height + Margin, _greatestHeight) };
        view.Object.SetActive(true);
    }

    internal void PutBack(Dropdown dropdown)
    {
        view.Object.SetActive(false);

        if (dropdown.Object.IsAlive)
            view.Object.SetParent(dropdown.Object);
    }
}
