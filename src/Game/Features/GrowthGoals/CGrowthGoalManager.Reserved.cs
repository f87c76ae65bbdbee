namespace Kav.Features.GrowthGoals;

// Members that the game's fixed vocabulary names and no code here calls.
public sealed partial class CGrowthGoalManager
{
    public static bool InstanceExists => GameLoop.Current.Find<CGrowthGoalManager>() is not null;

    /// <summary>Puts a fresh manager in the place of the present one.</summary>
    public static void Reset()
    {
        Instance.StopFollowing();
        GameLoop.Current.Provide(new CGrowthGoalManager());
    }
}
