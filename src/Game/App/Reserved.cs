namespace Kav.App;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CApplicationManager
{
    public static void WriteBattleLog(
        ObjectType sourceType, int sourceId, ObjectType targetType, int targetId, ActionType actionType,
        int type, float duration, float value1, float value2, float before, float result) =>
        Listeners.Battle?.Invoke(sourceType, sourceId, targetType, targetId, actionType, type, duration, value1, value2, before, result);

    public static void WriteProtocolLog(int cmd, string parameter, string response) => Listeners.Protocol?.Invoke(cmd, parameter, response);

    public void SetNetworkConnect(bool isConnected) => IsNetworkAvailable = isConnected;
}

public sealed partial class GameOptionPreset
{
    public static GameOptionPreset OptionHigh() => new(GameOptionPresetType.High, Engine.Graphics.QualityLevel.High);
}

public sealed partial class LoginProcessManager
{
    public Observable<LoginTaskType> OnTaskCompletedAsObservable() => onTaskCompleted;
}
