namespace Kav.Battle.Scene;

/// <summary>Whether battles are being tried out by a developer, for whom nothing in them is locked.</summary>
public sealed class BattleTestMode
{
    private bool _isOn;

    public static bool IsOn
    {
        get => GameLoop.Current.Service<BattleTestMode>()._isOn;
        set => GameLoop.Current.Service<BattleTestMode>()._isOn = value;
    }
}
