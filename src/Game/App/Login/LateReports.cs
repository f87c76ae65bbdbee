using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Ui.Battle;

namespace Kav.App;

/// <summary>Reports after a login what the server has not heard before, and tells the player what that has brought.</summary>
internal static class LateReports
{
    public static async Task Send()
    {
        List<string> news = [];

        foreach (var report in KeptRequests.Current.Waiting)
        {
            if (await Send(report) is { } line)
                news.Add(line);
        }

        if (news.Count > 0)
            await SystemDialogs.Tell("TITLE_LATEREPORT_POPUP", message: Words.Of("TITLE_LATEREPORT_POPUP_DESC_1", string.Join('\n', news)));
    }

    /// <summary>What it has brought, in words; null for nothing.</summary>
    private static async Task<string?> Send(IKeptRequest report)
    {
        switch (report)
        {
            case CReportEndBattleProtocolParameter battle when !IsKnown(battle):
                if (await Ask(battle) is not { } reply)
                    return null;

                if (battle.battle_pivot_data_info is { } pivot)
                    CUserInfo.Instance.UpdateBattlePivotData(battle.stage_id, pivot);

                // A leg of an adventure pays nothing yet.
                return reply.cleared_stage is null ? null : Describe(reply);

            case CUpdateMinigameResultProtocolParameter medal:
                return await Ask(medal) is { result: true } ? Words.Of($"LATE_REPORT_MEDAL_{medal.result_stat}") : null;

            case CBattlePlaySaveProtocolParameter save when await CAdventureSaveManager.IsAhead(save) is not false and var isAhead:
                return isAhead == true && await Ask(save) is { is_saved: true } ? Words.Of("LATE_REPORT_ADVENTURE") : null;

            case CBattlePlayResetProtocolParameter end when CUserInfo.Instance.HasBattlePlayData:
                await Ask(end);
                return null;

            default:
                KeptRequests.Current.Drop(report);
                return null;
        }
    }

    private static async Task<TResponse?> Ask<TResponse>(ProtocolParameterBase<TResponse> report) where TResponse : IProtocolResponse
    {
        var reply = await CGameNetwork.Instance.SendForCode(report, SenderTells.Everything);

        // What is refused now would be refused again at each login.
        if (ResultCodes.IsDecision(reply.rsp_code))
            KeptRequests.Current.Drop((IKeptRequest)report);

        return reply.has_error ? null : reply;
    }

    private static bool IsKnown(CReportEndBattleProtocolParameter battle) =>
        CUserInfo.Instance.GetUserClearedStage(battle.stage_id)?.ClearLv >= battle.clear_lv;

    private static string Describe(CReportEndBattleProtocolResponse reply)
    {
        var stage = Tables.CampaignStageTable13.Require(reply.cleared_stage!.stage_id);
        var rewards = string.Join(", ", BattleScene.RewardsOf(reply).Select(Describe));

        return $"{Words.Of("LATE_REPORT_BATTLE", BattleWords.HeadingOf(stage))}\n{rewards}".TrimEnd();
    }

    // Personas come among the heroes.
    private static string? Describe(Data_BattleResult.RewardData reward) => reward.rewardType == USER_RESOURCE_TYPE_12.Hero
        ? Tables.HeroBasicTable[reward.uid]?.name ?? Tables.PersonaBasicTable[reward.uid]?.name
        : $"{Battle_Result.NameOf(reward.rewardType, reward.uid)} +{reward.qty:N0}";
}
