namespace Kav.Minigames.Bricks;

/// <summary>
/// A result card inside the brick-breaker's own scene, for a start without the host. Showing it ends the chain of states.
/// </summary>
public sealed partial class RewardPopup : Component
{
    [Child("sp_Collection")]
    private List<UiRect> _collectionList = null!;

    [Child("txt_Level")]
    private Label _levelText = null!;

    [Child("txt_Guide")]
    private Label _guideText = null!;

    [Child("txt_Reached")]
    private Label _scoreText = null!;
}
