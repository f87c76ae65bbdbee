namespace Kav.Ui.Framework;

/// <summary>
/// A slider whose bar is never shorter than <see cref="maskValue"/>, so that it keeps its ends; a mask cuts it to the true value.
/// </summary>
public sealed class UIMaskSlider : Slider
{
    /// <summary>The image that masks the bar. Unless it is set, the child sp_Mask.</summary>
    public Image? maskImage { get => field ??= Object.FindByName<Image>("sp_Mask"); set; }

    public float maskValue
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public float stepSize => StepSize;

    protected override void OnCreated()
    {
        base.OnCreated();
        Rect.Resized.Subscribe(_ => ShowValue()).AddTo(this);
    }

    protected override void ShowValue()
    {
        base.ShowValue();

        if (Fill == null || maskImage == null)
            return;

        var length = maskImage.Rect.Size[Axis];
        var share = Math.Max(Share, maskValue <= 0 ? 0 : Math.Min(1, maskValue / length));

        (maskImage.FillWay, maskImage.Amount, Fill.Amount) = (Way, Share, 1);
        Fill.Rect.AnchorMin = Vector2.Zero.WithElement(Axis, IsReversed ? 1 - share : 0);
        Fill.Rect.AnchorMax = Vector2.One.WithElement(Axis, IsReversed ? 1 : share);
    }
}
