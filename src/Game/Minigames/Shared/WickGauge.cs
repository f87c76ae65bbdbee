namespace Kav.Minigames;

/// <summary>A bar that burns towards three medals. Its fill and flame ease after the share that it is given.</summary>
public sealed class WickGauge : Component
{
    private const float LeastShareForLight = 0.07f;
    private const float Eagerness = 16;

    private Image sp_Fill = null!;

    [Child("sp_Light")]
    private UiRect lightEffect = null!;

    [Child("trs_Medal")]
    private List<UiRect> medalIcons = null!;

    /// <summary>The flags by which a HUD's animator lights bronze, silver and gold.</summary>
    public static IReadOnlyList<string> MedalFlags { get; } = ["hit_1", "hit_2", "hit_3"];

    /// <summary>How far the wick is lit, from 0 to 1.</summary>
    public float Share { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Whether the flame stands on the end of the fill.</summary>
    public bool IsLit
    {
        get => lightEffect.Object.ActiveSelf;
        set => lightEffect.Object.SetActive(value);
    }

    public bool IsFullEnoughForLight => Share >= LeastShareForLight;

    /// <summary>The room that it wants at each end, in canvas units.</summary>
    public float Margin { get; set; } = 10;

    /// <summary>One frame's step of a shown value after the real one; it is nearly there within a quarter of a second.</summary>
    public static float Follow(float shown, float real, float closeEnough) =>
        Math.Abs(real - shown) < closeEnough ? real : float.Lerp(real, shown, MathF.Exp(-Eagerness * Time.UnscaledDelta));

    /// <param name="medal">0 for bronze to 2 for gold.</param>
    public void PlaceMedal(int medal, float share, int target, string format = "N0")
    {
        MoveTo(medalIcons[medal], share);
        medalIcons[medal].Object.InChildren<Label>()!.SetNumber(target, format);
    }

    protected override void OnLateUpdate()
    {
        if (sp_Fill.Amount != Share)
            MoveTo(lightEffect, sp_Fill.Amount = Follow(sp_Fill.Amount, Share, closeEnough: 0.001f));
    }

    private static void MoveTo(UiRect mark, float share) => mark.AnchorMin = mark.AnchorMax = mark.AnchorMin with { X = share };
}
