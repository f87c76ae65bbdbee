using Condition = Kav.Data.ADV_STAGE_CLEAR_CONDITION_TYPE_13;

namespace ContentBuilder.Data.Rules;

/// <summary>Adventures with a start, an end on every path, and three missions that can be met.</summary>
internal sealed class AdventureRules : TableRules
{
    private const int Missions = 3;
    private const int Icons = 4;

    protected override void Check()
    {
        foreach (var adventure in Rows<CampaignAdvStageOption13Data>())
        {
            var nodes = Rows<CampaignAdvStage13Data>().Where(node => node.stage_id == adventure.stage_id).ToList();
            var missions = Rows<CampaignAdvStageMissionTable13Data>().Where(mission => mission.stage_id == adventure.stage_id).ToList();

            Require(nodes.Count(node => node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.START) == 1, adventure, "An adventure has one start.");
            Require(missions.Select(x => x.index).SequenceEqual(Enumerable.Range(1, Missions)),
                adventure, "An adventure has the missions 1, 2 and 3.");
            nodes.ForEach(node => CheckNode(node, nodes));
            missions.ForEach(mission => CheckMission(mission, adventure));
        }

        var steps = Rows<CampaignAdvStageChanges13Data>().Where(change => change.play_seq > 0);

        foreach (var changes in steps.GroupBy(change => (change.adv_stage_id, change.situation)))
            RequireCounting(changes.DistinctBy(change => change.play_seq), change => change.play_seq, "The steps of a change");

        foreach (var change in Rows<CampaignAdvStageChanges13Data>())
            CheckChange(change);
    }

    private void CheckChange(CampaignAdvStageChanges13Data change)
    {
        RequireRow(change, "campaign_adv_stage_1.3", change.uid);
        Require(!$"{change.changes}".EndsWith("_ICON", StringComparison.Ordinal) || change.uid2 is >= 1 and <= Icons,
            change, "An icon needs its number: 1 monster, 2 item, 3 event, 4 boss.");
    }

    private void CheckNode(CampaignAdvStage13Data node, List<CampaignAdvStage13Data> nodes)
    {
        var links = node.next_id.Where(id => id >= 0).ToList();

        RequireRow(node, "campaign_stage_battlemap_1.5", node.adv_stage_id);
        Require(node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.FINISH || links.Count is 1 or 2, node, "A node leads on to one or two others.");
        Require(links.All(id => nodes.Any(next => next.adv_stage_id == id && next.mm_index > node.mm_index)),
            node, "A node leads only to later nodes of its own adventure.");
    }

    private void CheckMission(CampaignAdvStageMissionTable13Data mission, CampaignAdvStageOption13Data adventure)
    {
        Require(mission.clear_condition != Condition.TIME_LIMIT || adventure.keep_timelimit,
            mission, "A mission by time needs one clock for all.");

        if (mission.clear_condition is Condition.CLEAR_STAGE or Condition.ENTER_STAGE)
            RequireRow(mission, "campaign_adv_stage_1.3", mission.uid);

        if (mission.clear_condition is Condition.KILL_MONSTERS)
            RequireRow(mission, "monster_basic", mission.uid);
    }
}
