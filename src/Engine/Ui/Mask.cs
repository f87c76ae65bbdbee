namespace Engine.Ui;

/// <summary>
/// Cuts off what its children draw outside its rectangle, and their touches there. With a filled image, the filled part counts.
/// </summary>
public class Mask : UiComponent
{
    /// <summary>Whether the object's own pictures are drawn too.</summary>
    public bool ShowsGraphic { get; set; } = true;

    internal Area Opening => Object.Get<Image>() is { } image ? image.FilledPart(Rect.Placed) : Rect.Placed;
}
