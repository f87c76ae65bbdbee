namespace Kav.Ui.Framework;

/// <summary>
/// A slider whose bar is never shorter than <see cref="maskValue"/>, so that it keeps its ends; a mask cuts it to the true value.
/// </summary>
public sealed partial class UIMaskSlider : Slider
{
    /// <summary>The way in which the value grows. The members have the numbers of <see cref="FillWay"/>.</summary>
    public enum Direction
    {
        LeftToRight = 0,
        RightToLeft = 1,
        BottomToTop = 2,
        TopToBottom = 3,
    }

    /// <summary>The image that masks the bar. Unless it is set, the child sp_Mask.</summary>
    public Image? maskImage { get; set; }

    public float maskValue
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public UiRect? maskRect
    {
        get => maskImage?.Rect;
        set => ChangePart(() =>
        {
            // One that is no longer the mask must not go on cutting the bar.
            maskImage?.Amount = 1;
            maskImage = value?.Object.Get<Image>();
        });
    }

    public UiRect? fillRect { get => Fill?.Rect; set => ChangePart(() => Fill = value?.Object.Get<Image>()); }

    public UiRect? handleRect { get => Knob; set => ChangePart(() => Knob = value); }

    public Direction direction { get => (Direction)Way; set => Way = (FillWay)value; }

    public float value { get => Value; set => Value = value; }

    public float normalizedValue { get => Share; set => Share = value; }

    public Observable<float> onValueChanged => Changed;

    public float stepSize => StepSize;

    /// <inheritdoc cref="Slider.SetDirection"/>
    public void SetDirection(Direction direction, bool includeRectLayouts) => SetDirection((FillWay)direction, includeRectLayouts);

    protected override void OnCreated()
    {
        base.OnCreated();
        maskImage ??= Object.FindByName<Image>("sp_Mask");
        Rect.Resized.Subscribe(_ => ShowValue()).AddTo(this);
    }

    protected override void ShowValue()
    {
        base.ShowValue();

        if (Fill == null)
            return;

        var share = Share;

        if (maskImage != null)
        {
            (maskImage.FillWay, maskImage.Amount) = (Way, Share);
            share = Math.Max(share, maskValue <= 0 ? 0 : Math.Min(1, maskValue / maskImage.Rect.Size[Axis]));
        }

        Fill.Amount = 1;
        Fill.Rect.AnchorMin = Vector2.Zero.WithElement(Axis, IsReversed ? 1 - share : 0);
        Fill.Rect.AnchorMax = Vector2.One.WithElement(Axis, IsReversed ? 1 : share);
    }

    private void ChangePart(Action change)
    {
        change();
        ShowValue();
    }
}
