namespace Kav.Minigames.Bricks;

/// <summary>Holds the player's lives, and shows them as hearts. One that is lost goes out and falls off.</summary>
public sealed class HeartPanel : Component
{
    public const int MostLives = 5;

    [Child("trs_Hearts")]
    private UiRect _heartGauge = null!;

    [Child("sp_Heart")]
    private List<UiRect> _hearts = null!;

    [Child("sp_Endless")]
    private UiRect _infiniteHeart = null!;

    private UiRect sp_Fallen = null!;

    public int Life
    {
        get;
        set
        {
            if (value < field && value >= 0)
                Drop(_hearts[value]);

            field = value;
            ShowHearts();
        }
    }

    public void SetDisplayInfiniteHeart(bool isInfinite)
    {
        _infiniteHeart.Object.SetActive(isInfinite);
        _heartGauge.Object.SetActive(!isInfinite);
    }

    protected override void OnCreated() => ShowHearts();

    private void ShowHearts()
    {
        for (var heart = 0; heart < _hearts.Count; heart++)
            _hearts[heart].Object.SetActive(heart < Life);

        if (Life > 0)
            _hearts[Life - 1].PlayHit();
    }

    private void Drop(UiRect heart)
    {
        sp_Fallen.Object.SetActive(false);
        sp_Fallen.Object.SetActive(true);
        sp_Fallen.AnchoredPosition = Object.Get<UiRect>()!.ToLocal(heart.CanvasBounds.Centre) - Object.Get<UiRect>()!.Bounds.Centre;
    }
}
