namespace Kav.Battle.Scene;

/// <summary>Whether battles are being tried out by a developer, for whom nothing in them is locked.</summary>
public sealed class BattleStageTestEnvironment
{
    private bool _isOn;

    public static bool IsBattleSceneTestMode
    {
        get => GameLoop.Current.Service<BattleStageTestEnvironment>()._isOn;
        set => GameLoop.Current.Service<BattleStageTestEnvironment>()._isOn = value;
    }
}
