using Kav.MockServer.Records;
using static Kav.Data.ADV_STAGE_CLEAR_CONDITION_TYPE_13;

namespace Kav.MockServer;

// An adventure is several battles. Its missions are met on the way, and paid at its end.
public sealed partial class MockCommonServer
{
    /// <summary>Adds a won battle to the running adventure, and answers whether that was its last.</summary>
    private bool CheckAdventureMissions(CampaignAdvStage13Data node, CReportEndBattleProtocolParameter report)
    {
        if (Records.userAdventure?.stage_id != node.stage_id)
            Records.userAdventure = new() { stage_id = node.stage_id };

        var run = Records.userAdventure;
        var isLast = node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.FINISH;
        run.stage_remaintime = report.stage_remaintime;

        foreach (var kills in report.killed_monsters)
            run.killed_monsters[kills.monster_id] = run.killed_monsters.GetValueOrDefault(kills.monster_id) + kills.count;

        var missions = Tables.CampaignAdvStageMissionTable13.FindByStageId(node.stage_id);
        run.cleared_missions = [.. run.cleared_missions.Union(missions.Where(IsMet).Select(mission => mission.index))];
        return isLast;

        bool IsMet(CampaignAdvStageMissionTable13Data mission) => mission.clear_condition switch
        {
            // A lost battle ends the run, so every node that was entered on a finished one was also won.
            ENTER_STAGE or CLEAR_STAGE => mission.uid == node.adv_stage_id,
            KILL_MONSTERS => run.killed_monsters.GetValueOrDefault(mission.uid) >= mission.num,
            TIME_LIMIT => isLast && Tables.CampaignStageTable13.Require(node.stage_id).limit_time - run.stage_remaintime <= mission.num,
            _ => false,
        };
    }

    private CChangedResourcePacket[] AcquireResourcesByMission(MockUserClearedStage cleared)
    {
        List<CChangedResourcePacket> paid = [];
        cleared.cleared_missions ??= [];

        foreach (var index in Records.userAdventure!.cleared_missions.Order())
        {
            if (!cleared.cleared_missions.TryAdd(index, true))
                continue;

            User.trophy++;
            paid.AddRange(GrantStageRewards(cleared.stage_id, category => category == CAMPAIGN_REWARD_CATEGORY_13.MISSION1 + (index - 1)));
        }

        return [.. paid];
    }
}
