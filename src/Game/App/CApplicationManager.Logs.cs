namespace Kav.App;

// Where a developer's tool can listen to blows and commands. The listeners go with their loop.
public sealed partial class CApplicationManager
{
    public delegate void BattleLogCallback(
        ObjectType sourceType, int sourceId, ObjectType targetType, int targetId, ActionType actionType,
        int type, float duration, float value1, float value2, float before, float result);

    public delegate void ProtocolLogCallback(int cmd, string parameter, string response);

    public static event BattleLogCallback? logMessageReceived
    {
        add => Listeners.Battle += value;
        remove => Listeners.Battle -= value;
    }

    public static event ProtocolLogCallback? protocolLogReceived
    {
        add => Listeners.Protocol += value;
        remove => Listeners.Protocol -= value;
    }

    public enum ObjectType
    {
        None,
        Hero,
        Persona,
        Monster,
        SquadSkill,
    }

    public enum ActionType
    {
        Damage = 1,
        CastSkill,
        SkillOn,
        SkillOff,
    }

    private static LogListeners Listeners => GameLoop.Current.Service<LogListeners>();

    /// <summary>One line of a battle's log, as a listener keeps it.</summary>
    public readonly record struct BattleLog(
        long time, ObjectType sourceType, int sourceId, ObjectType targetType, int targetId, ActionType actionType,
        int type, float value1, float value2, float duration, float before, float result);

    private sealed class LogListeners
    {
        public BattleLogCallback? Battle;
        public ProtocolLogCallback? Protocol;
    }
}
