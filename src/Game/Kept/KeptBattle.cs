using Kav.Battle.Scene;
using Kav.Ui.Battle;

namespace Kav.Kept;

/// <summary>A won battle.</summary>
internal sealed partial class KeptBattle
    : KeptKind<CReportEndBattleProtocolParameter, CReportEndBattleProtocolResponse, CGetUserInfoProtocolResponse>
{
    protected override string? SubjectOf(CReportEndBattleProtocolParameter request) =>
        request.IsWin ? $"battle {request.stage_id} {request.clear_lv}" : null;

    /// <summary>An adventure may pay for its missions only, and its legs pay nothing. But each win leaves a trace.</summary>
    protected override string? Note(CReportEndBattleProtocolParameter request, string? earlier) =>
        Tables.CampaignAdvStageTable13[request.stage_id] is null
            ? null
            : TraceOf(request, RecordOf(request, User.UserClearedStages), User.CurrentStageId);

    protected override ProtocolParameterBase<CGetUserInfoProtocolResponse> Question(CReportEndBattleProtocolParameter request) =>
        new CGetUserInfoProtocolParameter();

    protected override async Task<CReportEndBattleProtocolResponse?> Recall(
        CReportEndBattleProtocolParameter request, CGetUserInfoProtocolResponse now, string? note)
    {
        var record = RecordOf(request, now.cleared_stages?.Select(stage => stage.ToVO()) ?? User.UserClearedStages);
        var leg = Tables.CampaignAdvStageTable13[request.stage_id];

        // An adventure's stars do not tell whether its last win is booked, and older versions have noted nothing else.
        var isBooked = note is null
            ? leg is null && record?.ClearLv >= request.clear_lv
            : note != TraceOf(request, record, now.current_stage_id);

        if (isBooked)
            return WhatHasCome(now, record);

        var isFurther = now.current_stage_id != request.stage_id && Tables.CampaignAdvStageTable13[now.current_stage_id] is not null;

        // A first leg that had been won before leaves no new trace. Begun anew, the adventure counts its kills only once.
        if (leg is not { adv_type: CAMPAIGN_ADV_STAGE_TYPE_13.START } || isFurther)
            return null;

        var begun = await Network.Peek(new CReportStartBattleProtocolParameter { stage_id = request.stage_id });

        return ResultCodes.IsOutage(begun.rsp_code) ? NoAnswer : null;
    }

    protected override string? Tell(CReportEndBattleProtocolParameter request, CReportEndBattleProtocolResponse reply)
    {
        // A leg of an adventure pays nothing yet.
        if (reply.cleared_stage is null)
            return null;

        var stage = Tables.CampaignStageTable13.Require(reply.cleared_stage.stage_id);
        var rewards = string.Join(", ", BattleScene.RewardsOf(reply).Select(Describe));

        return $"{Words.Of("LATE_REPORT_BATTLE", BattleWords.HeadingOf(stage))}\n{rewards}".TrimEnd();
    }

    // Personas come among the heroes.
    private static string? Describe(Data_BattleResult.RewardData reward) => reward.rewardType == USER_RESOURCE_TYPE_12.Hero
        ? Tables.HeroBasicTable[reward.uid]?.name ?? Tables.PersonaBasicTable[reward.uid]?.name
        : $"{Battle_Result.NameOf(reward.rewardType, reward.uid)} +{reward.qty:N0}";

    private static CUserClearedStageVO? RecordOf(CReportEndBattleProtocolParameter request, IEnumerable<CUserClearedStageVO> stages)
    {
        var mainStage = CampaignStages.MainStageId(request.stage_id);

        return stages.FirstOrDefault(stage => stage.StageId == mainStage);
    }

    private static string TraceOf(CReportEndBattleProtocolParameter request, CUserClearedStageVO? record, int currentStageId) =>
        $"{record?.ClearLv}/{record?.ClearedMissions.Length}/{currentStageId == request.stage_id}";
}
