namespace Kav.Minigames.Bricks;

/// <summary>Holds the player's lives, and shows them as hearts. One that is lost goes out and falls off.</summary>
public sealed class HeartPanel : Component
{
    public const int MostLives = 5;

    private UiRect trs_Hearts = null!;
    private List<UiRect> sp_Heart = null!;
    private UiRect sp_Endless = null!;
    private UiRect sp_Fallen = null!;

    public int Life
    {
        get;
        set
        {
            if (value < field && value >= 0)
                Drop(sp_Heart[value]);

            field = value;
            ShowHearts();
        }
    }

    public void SetDisplayInfiniteHeart(bool isInfinite)
    {
        sp_Endless.Object.SetActive(isInfinite);
        trs_Hearts.Object.SetActive(!isInfinite);
    }

    protected override void OnCreated() => ShowHearts();

    private void ShowHearts()
    {
        for (var heart = 0; heart < sp_Heart.Count; heart++)
            sp_Heart[heart].Object.SetActive(heart < Life);

        if (Life > 0)
            sp_Heart[Life - 1].PlayHit();
    }

    private void Drop(UiRect heart)
    {
        sp_Fallen.Object.SetActive(false);
        sp_Fallen.Object.SetActive(true);
        sp_Fallen.AnchoredPosition = Object.Get<UiRect>()!.ToLocal(heart.CanvasBounds.Centre) - Object.Get<UiRect>()!.Bounds.Centre;
    }
}
