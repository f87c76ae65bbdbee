namespace Kav.Minigames.Bricks;

/// <summary>
/// A result card inside the brick-breaker's own scene, for a start without the host. Showing it ends the chain of states.
/// </summary>
public sealed class RewardPopup : Component
{
    [Child("sp_Collection")]
    private List<UiRect> _collectionList = null!;

    [Child("txt_Level")]
    private Label _levelText = null!;

    [Child("txt_Guide")]
    private Label _guideText = null!;

    [Child("txt_Reached")]
    private Label _scoreText = null!;

    /// <param name="collectionIndex">1 to 3 for bronze to gold.</param>
    public void SetActiveCollection(int collectionIndex)
    {
        foreach (var (index, medal) in _collectionList.Index())
            medal.Object.SetActive(index == collectionIndex - 1);
    }

    public void SetLevelText(int stage) => _levelText.SetNumber(stage);

    public void SetGuideText(string guide) => _guideText.Text = guide;

    public void SetScoreText(int achivedScore, float duration) =>
        this.Count(0, achivedScore, duration, Clock.Scaled, _scoreText.SetAmount);
}
