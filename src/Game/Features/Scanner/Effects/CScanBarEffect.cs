namespace Kav.Features.Scanner.Effects;

/// <summary>A gauge with a light that rides the edge of its fill. The template places the light as for a full gauge.</summary>
public sealed class CScanBarEffect : Component
{
    public Image Gauge = null!;
    public UiRect GaugeEffectObject = null!;

    /// <summary>How far the bar is filled, from 0 to 1.</summary>
    public Value<float> FillAmount { get; } = new(0);

    protected override void OnStarted()
    {
        var start = GaugeEffectObject.AnchoredPosition;

        FillAmount.Subscribe(share =>
        {
            Gauge.Amount = share;
            GaugeEffectObject.AnchoredPosition = start with { X = start.X - (1 - share) * Gauge.Rect.Width };
        }).AddTo(this);
    }
}
