namespace Kav.Minigames.Bricks;

/// <summary>
/// A result card inside the brick-breaker's own scene, for a start without the host. Showing it ends the chain of states.
/// </summary>
public sealed class RewardPopup : Component
{
    private List<UiRect> sp_Collection = null!;
    private Label txt_Level = null!;
    private Label txt_Guide = null!;
    private Label txt_Reached = null!;

    /// <param name="collectionIndex">1 to 3 for bronze to gold.</param>
    public void SetActiveCollection(int collectionIndex)
    {
        foreach (var (index, medal) in sp_Collection.Index())
            medal.Object.SetActive(index == collectionIndex - 1);
    }

    public void SetLevelText(int stage) => txt_Level.SetNumber(stage);

    public void SetGuideText(string guide) => txt_Guide.Text = guide;

    public void SetScoreText(int achivedScore, float duration) =>
        this.Count(0, achivedScore, duration, Clock.Scaled, txt_Reached.SetAmount);
}
