namespace Kav.Ui.Framework;

/// <summary>One line over the screen that goes away by itself.</summary>
public sealed class Popup_ToastMessage : UiPopup
{
    public const string Key = "popup_toastmessage";

    private const float WidestText = 1100;
    private const float Gap = 12;
    private const float SlideSeconds = 0.2f;

    private UIImage sp_Content = null!;
    private RichText txt_Contents = null!;
    private float _drop;

    public override bool IsRemark => true;

    protected override string OpeningSound => "ui.toast";

    protected override string? ClosingSound => null;

    public void SetData(string message, float duration)
    {
        txt_Contents.Text = message;

        if (txt_Contents.PreferredWidth > WidestText)
        {
            txt_Contents.Wraps = true;
            txt_Contents.Rect.AnchorMin = txt_Contents.Rect.AnchorMax;
            txt_Contents.Rect.Width = WidestText;
        }

        CloseLater(duration).Forget();
    }

    /// <summary>Slides down, so that a newer toast does not cover it.</summary>
    internal void MakeRoom(float height)
    {
        var place = Object.Get<UiRect>()!;

        _drop -= height + Gap;
        place.KillTweens();
        place.Tween(place.AnchoredPosition, new Vector2(0, _drop), SlideSeconds, Clock.Unscaled, point => place.AnchoredPosition = point);
    }

    internal float Height => sp_Content.Rect.Height;

    private async Task CloseLater(float seconds)
    {
        await this.DelaySeconds(seconds, Clock.Unscaled);
        await OnHideAsync(UiManager.Instance.fadeDuration);
        Object.Destroy();
    }
}
