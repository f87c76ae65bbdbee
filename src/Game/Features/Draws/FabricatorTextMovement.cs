namespace Kav.Features.Draws;

/// <summary>Scrolls its label to the left through a narrow window, over and over. The text is measured once.</summary>
public sealed class FabricatorTextMovement : UiComponent
{
    // Canvas units a second, and canvas units.
    private const float speed = 70;
    private const float maskWidth = 160;

    private bool isSet;
    private float originalPosX;
    private float endPosX;

    private Label Text => field ??= Object.Get<Label>()!;

    protected override void OnUpdate()
    {
        if (!Text.HasContent)
            return;

        var place = Rect.AnchoredPosition;

        if (isSet)
        {
            Rect.AnchoredPosition = place with { X = (place.X < endPosX ? originalPosX : place.X) - speed * Time.Delta };
            return;
        }

        (isSet, originalPosX) = (true, place.X);
        Rect.SizeDelta = Rect.SizeDelta with { X = Text.PreferredWidth };
        endPosX = (originalPosX - (Text.PreferredWidth / 2 + maskWidth)) * 2;
    }
}
