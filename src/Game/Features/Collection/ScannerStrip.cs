namespace Kav.Features.Collection;

/// <summary>The scanners' cards in a row from the left. It moves only as far as is needed to bring a hidden card into view.</summary>
public sealed class ScannerStrip : Carousel
{
    private int Fitting => Math.Max(1, (int)(Rect.SizeDelta.X / Spacing));

    public override bool TakesDrag(PointerEvent pointer) => Count > Fitting && base.TakesDrag(pointer);

    protected override void Place(UiRect card, float distance)
    {
        var (position, middle) = (Position.CurrentValue, (Fitting - 1) / 2f);
        var first = Math.Clamp(position - middle, 0, Math.Max(0, Count - Fitting));

        base.Place(card, position + distance - first - middle);
    }
}
