using static Kav.UserData.CONFIRMATION_TYPE;

namespace Kav;

/// <summary>Notes what a battle has opened, for the campaign map and the warp screen to show once.</summary>
internal static class CampaignMarks
{
    /// <param name="user">The player as they were before the battle.</param>
    public static void Set(CUserInfo user, CReportEndBattleProtocolResponse reply, bool hasWon)
    {
        if (hasWon && Tables.CampaignStageTable13[reply.current_stage_id] is { } stage)
        {
            if (!user.HasUserClearedStage(stage.stage_id))
                MarkFirstWin(stage.stage_id);

            if (stage.end_stage > 0)
                MarkClosedCrack(stage.stage_id, user.Ge.CurrentValue, reply.ge);
        }

        if (reply.opened_space_id > 0)
            Replace(reply.opened_space_id, WARP_OPEN_SPACE, WARP_OPEN_SPACE_NOTICE);
    }

    private static void MarkFirstWin(int stageId)
    {
        Replace(stageId, CAMPAIGN_STAGE_CLEAR);

        foreach (var row in Tables.CampaignMapObjectTable13.FindByStageId(stageId))
        {
            if (row is not { seq: >= 1, situation: CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR })
                continue;

            if (row.type == CAMPAIGN_MAP_OBJECT_TYPE_13.SCANNER_UNIT)
            {
                if (ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.SCANNER))
                    Add($"{CAMPAIGN_STAGE_SCANNER_NOTICE}_{row.object_id}");

                Add($"{CAMPAIGN_STAGE_SCANNER_OPEN}_{row.object_id}");
            }

            Add($"{CAMPAIGN_STAGE_RELATED_OBJECT}_{row.object_id}_{stageId}");
        }
    }

    // A crack asks for the GE of all gadgets up to and including its stage's.
    private static void MarkClosedCrack(int stageId, long geBefore, long geNow)
    {
        var required = 0;

        foreach (var gadget in Tables.CampaignInfinityGadgetTable13.Values)
        {
            required += gadget.ge;

            if (gadget.stage_id == stageId)
                break;
        }

        var crack = Tables.CampaignMapObjectTable13.Values
            .FirstOrDefault(row => row.type == CAMPAIGN_MAP_OBJECT_TYPE_13.CRACK_IN_SPACETIME && row.required_ge == required);

        if (crack is not null && geBefore < required && geNow >= required)
            Replace(crack.space_id, CAMPAIGN_STAGE_UNLOCK, CAMPAIGN_UNLOCK_NOTICE_CAMPAIGN, CAMPAIGN_UNLOCK_NOTICE_WARP);
    }

    private static void Replace(int id, params ReadOnlySpan<CONFIRMATION_TYPE> types)
    {
        foreach (var type in types)
        {
            CConfirmationManager.Instance.RemoveConfirmationOnlyType(type.ToString());
            Add($"{type}_{id}");
        }
    }

    private static void Add(string key) => CConfirmationManager.Instance.AddConfirmation(key);
}
