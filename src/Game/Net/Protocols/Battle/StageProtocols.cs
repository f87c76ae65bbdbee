using Kav.MockServer;

namespace Kav;

/// <summary>Records how hard a stage looked at first. The sender keeps its own copy.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_STAGE_DIFFICULTY, typeof(CApplyStageDifficultyProtocolResponse))]
public sealed class CApplyStageDifficultyProtocol
    : CProtocolBase<CApplyStageDifficultyProtocolParameter, CApplyStageDifficultyProtocolResponse>
{
    protected override CApplyStageDifficultyProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyStageDifficultyProtocolParameter request)
    {
        server.InsertStageDifficulty(request.stage_id, (STAGE_DIFFICULTY)request.difficulty);
        return new();
    }
}

public sealed class CApplyStageDifficultyProtocolParameter : ProtocolParameterBase<CApplyStageDifficultyProtocolResponse>
{
    public int stage_id;
    public int difficulty;
}

public sealed class CApplyStageDifficultyProtocolResponse : IProtocolResponse;

/// <summary>Reads anew the stages that were won on one planet.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_CLEARED_STAGES, typeof(CGetClearedStagesProtocolResponse))]
public sealed class CGetClearedStagesProtocol : CProtocolBase<CGetClearedStagesProtocolParameter, CGetClearedStagesProtocolResponse>
{
    protected override void Apply(CUserInfo user, CGetClearedStagesProtocolResponse reply, CGetClearedStagesProtocolParameter request) =>
        Array.ForEach(reply.cleared_stages, stage => user.AddOrUpdateUserClearedStage(stage.ToVO()));

    protected override CGetClearedStagesProtocolResponse ReceiveMock(MockCommonServer server, CGetClearedStagesProtocolParameter request)
    {
        var stages = server.Records.userClearedStageRepository.Where(stage => stage.space_id == request.space_id);
        return new() { cleared_stages = [.. stages.Select(stage => stage.ToPacket())] };
    }
}

public sealed class CGetClearedStagesProtocolParameter : ProtocolParameterBase<CGetClearedStagesProtocolResponse>
{
    public int space_id;
}

public sealed class CGetClearedStagesProtocolResponse : IProtocolResponse
{
    public CUserClearedStagePacket[] cleared_stages = [];
}

/// <summary>Lists the missions of an adventure that have been met.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_STAGE_MISSIONS, typeof(CGetStageMissionProtocolResponse))]
public sealed class CGetStageMissionProtocol : CProtocolBase<CGetStageMissionProtocolParameter, CGetStageMissionProtocolResponse>
{
    protected override CGetStageMissionProtocolResponse ReceiveMock(MockCommonServer server, CGetStageMissionProtocolParameter request)
    {
        var missions = server.SelectUserClearedStage(request.stage_id)?.cleared_missions ?? [];
        return new() { missions = [.. missions.Select(ToPacket)] };

        CUserStageMissionsPacket ToPacket(KeyValuePair<int, bool> mission) =>
            new() { stage_id = request.stage_id, index = mission.Key, cleared = mission.Value };
    }
}

public sealed class CGetStageMissionProtocolParameter : ProtocolParameterBase<CGetStageMissionProtocolResponse>
{
    public int stage_id;
}

public sealed class CGetStageMissionProtocolResponse : IProtocolResponse
{
    public CUserStageMissionsPacket[] missions = [];
}

/// <summary>Collects the reward that waits on a goal stage.</summary>
[CKavProtocol(CProtocolConstants.CMD_COLLECT_GOAL_REWARD, typeof(CCollectGoalRewardProtocolResponse))]
public sealed class CCollectGoalRewardProtocol : CProtocolBase<CCollectGoalRewardProtocolParameter, CCollectGoalRewardProtocolResponse>
{
    protected override void Apply(CUserInfo user, CCollectGoalRewardProtocolResponse reply, CCollectGoalRewardProtocolParameter request)
    {
        user.ClearedStages.Change(request.stage_id, stage => stage.GoalRewardStatus = (int)CAMPAIGN_GOAL_REWARD_STATUS_13.COLLECTED);
        user.AddUserResources(reply.changed_resources);
    }

    protected override CCollectGoalRewardProtocolResponse ReceiveMock(MockCommonServer server, CCollectGoalRewardProtocolParameter request)
    {
        var cleared = server.SelectUserClearedStage(request.stage_id) ?? throw new MockRefusalException(Refusals.BadRequest);
        return new() { changed_resources = server.AcquireGoalReward(cleared), cleared_stage = cleared.ToPacket() };
    }
}

public sealed class CCollectGoalRewardProtocolParameter : ProtocolParameterBase<CCollectGoalRewardProtocolResponse>
{
    public int stage_id;
}

public sealed class CCollectGoalRewardProtocolResponse : IProtocolResponse
{
    public CChangedResourcePacket[] changed_resources = [];
    public CUserClearedStagePacket? cleared_stage;
}

/// <summary>The state of the reward on a goal stage.</summary>
public enum CAMPAIGN_GOAL_REWARD_STATUS_13
{
    NONE,
    COLLECTIBLE,
    COLLECTED,
}
