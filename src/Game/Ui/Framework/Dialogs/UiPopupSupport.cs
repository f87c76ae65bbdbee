namespace Kav.Ui.Framework;

/// <summary>Gives a dialog's frame its size, and opens it in height from a strip while the contents keep their place.</summary>
public sealed class UiPopupSupport : Component
{
    private const float FoldedHeight = 50;

    public Vector2 size = new(900, 420);

    /// <summary>How far the frame is open, from 0, folded, to 1.</summary>
    public float maskRatio;

    public UiRect? popupFrame;
    public UiRect? messageBox;

    public void UpdateSize()
    {
        if (popupFrame == null || messageBox == null)
            return;

        popupFrame.Size = size with { Y = float.Lerp(FoldedHeight, size.Y, Math.Clamp(maskRatio, 0, 1)) };
        messageBox.Size = size;
    }

    public void Unfold(float ratio, float seconds)
    {
        this.KillTweens();
        this.Tween(maskRatio, ratio, seconds, Clock.Unscaled, value => maskRatio = value);
    }

    protected override void OnLateUpdate() => UpdateSize();
}
