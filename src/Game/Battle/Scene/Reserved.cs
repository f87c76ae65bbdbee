using Kav.Battle.Units;

namespace Kav.Battle.Scene;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class AddressableKey
{
    public static string GetUiBundleKey(string groupName, string resourceName) => $"ui/{groupName}/{resourceName}".ToLowerInvariant();
}

public sealed partial class BattleManager
{
    public float GetVictoryRatio()
    {
        GetAllyHPInfo(out var allyCurHP, out var allyMaxHP);
        GetEnemyHPInfo(out var enemyCurHP, out var enemyMaxHP);
        return _GetVictoryRatio(allyMaxHP, allyCurHP, enemyMaxHP, enemyCurHP);
    }
}

public abstract partial class CustomTimedBehaviour
{
    public Wait AwaitWhilePause() => this.Until(() => !IsPaused, Clock.Battle);
}

public static partial class PathHolder
{
    /// <summary>The folder of the content that ships with the game.</summary>
    public static string GetStreamingAssetsPath() => Engine.Assets.ContentFolder.Locate();

    public static EntityType EntityTypeToPath(string path) => Enum.GetValues<EntityType>()
        .FirstOrDefault(type => EntityPathToEnum(type).Equals(path, StringComparison.OrdinalIgnoreCase));
}

public sealed partial class SkillIndicatorFactory
{
    public void ReturnAlly(SkillIndicatorUINew indicator) => Return(indicator);
}
