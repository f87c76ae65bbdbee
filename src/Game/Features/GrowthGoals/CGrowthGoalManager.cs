namespace Kav.Features.GrowthGoals;

/// <summary>Hears when what the player can afford may have changed. No screen shows goals yet, so it works none out.</summary>
public sealed class CGrowthGoalManager
{
    public static CGrowthGoalManager Instance => GameLoop.Current.Service<CGrowthGoalManager>();

    /// <summary>The player is back in the lobby.</summary>
    public void SetData() { }

    /// <summary>The player has come to this scanner.</summary>
    public void SetScanData(int scan_id) { }

    /// <summary>The formation has changed.</summary>
    public void UpdateActorSort() { }
}
