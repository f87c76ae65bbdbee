using System.Text.Json.Serialization;
using static Kav.Data.ADV_STAGE_CLEAR_CONDITION_TYPE_13;

namespace Kav.Battle.Adventure;

/// <summary>How far one mission of the running adventure has come.</summary>
public sealed class AdvStageMissionInfo
{
    public CampaignAdvStageMissionTable13Data mission = new();

    /// <summary>Whether an earlier run has cleared the mission.</summary>
    public bool beforeCleared;

    /// <summary>Whether this run or an earlier one has cleared the mission.</summary>
    public bool cleared;

    public int mobKillCnt;

    /// <summary>Follows this run for a mission that was cleared before, so that the result can tell if it was met again.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public AdvStageMissionInfo? replay;

    private readonly Subject<AdvStageMissionInfo> onChangedSubject = new();

    /// <summary>Fires when a kill was counted or an event has cleared the mission.</summary>
    [JsonIgnore]
    public Observable<AdvStageMissionInfo> OnChangedObservable => onChangedSubject;

    /// <summary>The mission as this run alone has left it.</summary>
    [JsonIgnore]
    public AdvStageMissionInfo ThisRun => replay ?? this;

    public void FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13 missionClearEventType, params int[] args)
    {
        if (Take(missionClearEventType, args[0]))
            onChangedSubject.OnNext(this);
    }

    /// <summary>Counts an event without telling anybody, and answers whether it changed the mission.</summary>
    internal bool Take(ADV_STAGE_CLEAR_CONDITION_TYPE_13 type, int value)
    {
        replay?.Take(type, value);

        if (cleared || type != mission.clear_condition)
            return false;

        var isKill = type == KILL_MONSTERS && value == mission.uid;

        cleared = type switch
        {
            TIME_LIMIT => value <= mission.num,
            ENTER_STAGE or CLEAR_STAGE => value == mission.uid,
            KILL_MONSTERS => isKill && ++mobKillCnt >= mission.num,
            _ => throw new InvalidOperationException("ERR MissionType NONE"),
        };

        return cleared || isKill;
    }
}
