namespace Kav.Features.Collection;

/// <summary>
/// The scanners' cards in a row from the left. It moves only as far as is needed to bring a hidden card into view, and a notch of the
/// wheel brings as many new ones as fit.
/// </summary>
public sealed class ScannerStrip : Carousel
{
    // The edge of the next card shows that there is more, and must not look like one that has been cut off.
    private const float AlphaBeyondEnd = 0.25f;

    private int Fitting => Math.Max(1, (int)(Rect.Width / Spacing));

    /// <summary>How many cards stand before the selected one, except at the ends of the row.</summary>
    private int Lead => (Fitting - 1) / 2;

    private int LastFirst => Math.Max(0, Count - Fitting);

    public override bool TakesDrag(PointerEvent pointer) => Count > Fitting && base.TakesDrag(pointer);

    public override void OnDragBegin(PointerEvent pointer)
    {
        LeaveEnd();
        base.OnDragBegin(pointer);
    }

    public override bool OnWheel(float notches)
    {
        if (IsTurn(notches))
        {
            LeaveEnd();
            ScrollTo(Selected.CurrentValue - Math.Sign(notches) * Fitting);
        }

        return Count > Fitting;
    }

    // The row is as long as the window allows.
    protected override void OnCreated()
    {
        base.OnCreated();
        Rect.Resized.Subscribe(_ => ScrollTo(Selected.CurrentValue, 0)).AddTo(this);
    }

    protected override void Place(UiRect card, float distance)
    {
        var position = Position.CurrentValue;
        var place = position + distance - Math.Clamp(position - Lead, 0, LastFirst);
        var beyondEnd = Math.Clamp(Math.Max(-place, place - (Fitting - 1)), 0, 1);

        base.Place(card, place - (Fitting - 1) / 2f);
        card.Object.GetOrAdd<UiGroup>().Alpha = float.Lerp(1, AlphaBeyondEnd, beyondEnd);
    }

    // The row rests while its outermost cards are selected, so from there the first notch or pull would move nothing.
    private void LeaveEnd()
    {
        var selected = Selected.CurrentValue;
        var moving = Math.Clamp(selected, Lead, Lead + LastFirst);

        if (moving != selected)
            ScrollTo(moving, 0);
    }
}
