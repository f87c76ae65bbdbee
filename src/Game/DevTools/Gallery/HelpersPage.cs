/*
 * Keeps a leader object changing in size for its followers, and passes button presses on to the
 * helpers beside them.
 */
namespace Kav.DevTools.Gallery;

/// <summary>Gives the small helpers of the gallery something to follow and somebody to call them.</summary>
internal sealed class HelpersPage : Component
{
    private UiRect trs_Leader = null!;
    private Button btn_Next = null!;
    private Button btn_Hero = null!;
    private Image sp_Status = null!;
    private Label txt_Colour = null!;
    private int _status;

    protected override void OnStarted()
    {
        btn_Hero.Action = btn_Hero.Object.Get<SequenceAssetBlender>()!.OnTouchHit;
        btn_Next.Action = ShowNextStatus;
        ShowNextStatus();
    }

    /// <summary>
    /// The sine swings the size between 300 by 140 and 740 by 200, on unscaled time.
    /// </summary>
    protected override void OnUpdate() => trs_Leader.Size = new Vector2(520, 170) + new Vector2(220, 30) * (float)Math.Sin(Time.Unscaled);

    private void ShowNextStatus()
    {
        var colours = txt_Colour.Object.Get<UIColorContainer>()!;

        // Steps before it shows, so the first call gives index 1 if there are several colours.
        // After the last index it wraps to 0; an empty list would throw.
        _status = (_status + 1) % colours.Colors.Count;
        sp_Status.Object.Get<StatusImage>()!.ChangeStatus(_status);
        (txt_Colour.Text, txt_Colour.Color) = (colours.GetColorToStringRGB(_status), colours.GetColor(_status));
    }
}
