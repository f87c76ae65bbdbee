using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Ui.Battle;

namespace Kav.App;

/// <summary>Reports after a login what the server has not heard before, and tells the player what that has brought.</summary>
internal static class LateReports
{
    private static CGameNetwork Network => CGameNetwork.Instance;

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
                if (await Network.SendUnasked(battle) is not { } reply)
                    return null;

                if (battle.battle_pivot_data_info is { } pivot)
                    CUserInfo.Instance.UpdateBattlePivotData(battle.stage_id, pivot);

                // A leg of an adventure pays nothing yet.
                return reply.cleared_stage is null ? null : Describe(reply);

            case CUpdateMinigameResultProtocolParameter medal:
                return await Network.SendUnasked(medal) is { result: true } ? Words.Of($"LATE_REPORT_MEDAL_{medal.result_stat}") : null;

            case CBattlePlaySaveProtocolParameter save when await CAdventureSaveManager.Instance.IsAhead(save):
                return await Network.SendUnasked(save) is { is_saved: true } ? Words.Of("LATE_REPORT_ADVENTURE") : null;

            case CBattlePlayResetProtocolParameter end when CUserInfo.Instance.HasBattlePlayData:
                await Network.SendUnasked(end);
                return null;

            default:
                KeptRequests.Current.Drop(report);
                return null;
        }
    }

    private static bool IsKnown(CReportEndBattleProtocolParameter battle) =>
        CUserInfo.Instance.GetUserClearedStage(battle.stage_id)?.ClearLv >= battle.clear_lv;

    private static string Describe(CReportEndBattleProtocolResponse reply)
    {
        var stage = Tables.CampaignStageTable13.Require(reply.cleared_stage!.stage_id);
        var rewards = BattleScene.RewardsOf(reply).Select(reward => $"{NameOf(reward.rewardType, reward.uid)} +{reward.qty:N0}");

        return string.Join(", ", rewards.Prepend(Words.Of("LATE_REPORT_BATTLE", BattleWords.HeadingOf(stage))));
    }

    private static string NameOf(USER_RESOURCE_TYPE_12 type, int id) => type == USER_RESOURCE_TYPE_12.Hero
        ? Tables.HeroBasicTable[id]?.name ?? Tables.PersonaBasicTable[id]?.name ?? ""
        : Battle_Result.NameOf(type, id);
}
