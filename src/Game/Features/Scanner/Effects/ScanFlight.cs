namespace Kav.Features.Scanner.Effects;

/// <summary>How things fly across the scanner's screen. Whatever flies has its home at the anchored position zero.</summary>
internal static class ScanFlight
{
    public const float Seconds = 0.5f;
    public const float LandingScale = 0.3f;

    /// <summary>Canvas units in one unit of the scanner's measures, in which the screen is about eleven high.</summary>
    public const float Unit = 96;

    public static Vector2 CounterOf(int symbolId) => CScanModel.Current?.Counters?.GetIconPosition(symbolId) ?? new(0, Canvas.Height / 2f);

    /// <summary>The anchored position that puts the rectangle on a point of the canvas.</summary>
    public static Vector2 PlaceOf(this UiRect rect, Vector2 canvasPoint) =>
        rect.Parent!.ToLocal(canvasPoint) - rect.Object.LocalPosition.AsVector2() + rect.AnchoredPosition;

    public static Tween FlyTo(this ILifetime owner, UiRect rect, Vector2 canvasPoint, float seconds = Seconds, Ease ease = Ease.InQuint) =>
        owner.Tween(rect.AnchoredPosition, rect.PlaceOf(canvasPoint), seconds, Clock.Scaled, place => rect.AnchoredPosition = place, ease);

    public static Tween ShrinkTo(this ILifetime owner, UiRect rect, float scale, float seconds, Ease ease) =>
        owner.Tween(1, scale, seconds, Clock.Scaled, size => rect.Object.LocalScale = new Vector3(size, size, 1), ease);

    public static void Reset(UiRect rect) => (rect.AnchoredPosition, rect.Object.LocalScale) = (Vector2.Zero, Vector3.One);
}

/// <summary>Whether something is drawn within the scanner's window, outside it, or anywhere.</summary>
public enum MaskInteraction
{
    None,
    VisibleInsideMask,
    VisibleOutsideMask,
}
