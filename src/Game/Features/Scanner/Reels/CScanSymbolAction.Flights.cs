using Kav.Features.Scanner.Effects;

namespace Kav.Features.Scanner.Reels;

public sealed partial class CScanSymbolAction
{
    private const float ArcSeconds = 0.2f;
    private const float DropDepth = 10 * ScanFlight.Unit;

    /// <summary>Holds back <see cref="MoveToHud"/> by three fixed steps each.</summary>
    public int IconWeightFrame = 1;

    public void MoveToCenter() => Fly(CScanModel.Current.ScanReelManager.BigHitContainer.Get<UiRect>()!.CanvasBounds.Centre, scale: 0);

    public void MoveToHud2(int symbolId) => Fly(ScanFlight.CounterOf(symbolId), ScanFlight.LandingScale);

    public void MoveToEventTarget()
    {
        if (CScanUIPresenter.Find() is { } scanner)
            Doings.FlyTo(Marker.Rect, scanner.GetEventTargetPosition()).OnComplete(Marker.IconOff);
    }

    /// <summary>Falls out of the screen.</summary>
    public void Drop() => Doings.Tween(
        0, -DropDepth, ScanFlight.Seconds, Clock.Scaled, height => Rect.AnchoredPosition = new Vector2(0, height), Ease.InQuart);

    /// <summary>Swings up to the top of the screen, above its reel.</summary>
    public void Move(int reelindex) => Swing(new Vector2(reelindex * 0.7f - 1.75f, 5.55f) * ScanFlight.Unit, reelindex);

    private void Fly(Vector2 target, float scale)
    {
        Icon.SetMaskInteraction(MaskInteraction.None);
        Doings.FlyTo(Rect, target);
        Doings.ShrinkTo(Rect, scale, ScanFlight.Seconds, Ease.InBack);
    }

    // The outer reels swing outwards; the middle one flies straight.
    private void Swing(Vector2 target, int reelindex)
    {
        var (way, side) = (Rect.PlaceOf(target), new Vector2(Math.Sign(reelindex - 2) * ScanFlight.Unit, 0));

        Icon.SetMaskInteraction(MaskInteraction.None);
        Doings.Tween(0, 1, ArcSeconds, Clock.Fixed, share => Rect.AnchoredPosition = way * share + side * float.SinPi(share), Ease.Linear);
    }
}
