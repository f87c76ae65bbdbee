namespace ContentBuilder.Data.Rules;

/// <summary>Planets and stages that can all be reached, and the things on their maps.</summary>
internal sealed class StageRules : TableRules
{
    private const int NoStage = -1;

    protected override void Check()
    {
        var stages = Rows<CampaignStage13Data>();

        foreach (var stage in stages)
            CheckStage(stage);

        foreach (var (stage, next) in stages.Zip(stages.Skip(1)))
            Require(next.stage_id > stage.stage_id, next,
                $"Stage ids rise in the order of the maps, but {stage.stage_id} stands before this one. A new stage goes to the end of its planet.");

        foreach (var planet in Rows<CampaignSpace13Data>())
        {
            var embers = Rows<CampaignInfinityGadget13Data>().Where(wick => wick.space_id < planet.space_id).Sum(wick => wick.ge);
            Require(planet.demand_ge <= embers, planet, $"The planets before it hold only {embers} GE, so it never opens.");
        }

        CheckRewards();
        CheckMapObjects();
    }

    private void CheckStage(CampaignStage13Data stage)
    {
        Require(stage.stage_id / 100_000 == 181, stage, "A stage's id has eight digits and starts with 181.");
        Require(stage.next_id.Length > 0 && stage.before_id.Length > 0 && stage.before_condition.Length >= stage.before_id.Length,
            stage, "A stage lists what follows and what comes before (-1 for nothing), with a condition for each before.");

        foreach (var neighbour in stage.next_id.Concat(stage.before_id).Where(id => id != NoStage))
            RequireRow(stage, "campaign_stage_1.3", neighbour);

        foreach (var (before, mission) in stage.before_id.Zip(stage.before_condition).Where(link => link.Second > 0))
            RequireRow(stage, "campaign_adv_stage_missions", $"{before}_{mission}");

        RequireRow(stage, "campaign_space_1.3", stage.space_id);
        RequireRow(stage, "campaign_episode_1.3", stage.episode_id);
        RequireRow(stage, "client_string", $"EPIC_SUMMERY_{stage.stage_id}");

        if (!Set.Has("campaign_adv_stage_option", stage.stage_id))
            RequireRow(stage, "campaign_stage_battlemap_1.5", stage.stage_id);

        if (stage.end_stage > 0)
            CheckCrack(stage);
    }

    // The game adds up the Everwicks as far as the stage's own, and finds the crack by that sum alone.
    private void CheckCrack(CampaignStage13Data stage)
    {
        var wicks = Rows<CampaignInfinityGadget13Data>().ToList();
        var embers = wicks.Take(wicks.FindIndex(wick => wick.stage_id == stage.stage_id) + 1).Sum(wick => wick.ge);
        var crack = Rows<CampaignMapObject13Data>()
            .FirstOrDefault(x => x.type == CAMPAIGN_MAP_OBJECT_TYPE_13.CRACK_IN_SPACETIME && x.required_ge == embers);

        Require(embers > 0 && crack?.space_id == stage.space_id,
            stage, "A crack's stage needs an Everwick, and the crack the sum of all GE up to it.");
    }

    private void CheckRewards()
    {
        const string Skippable = "The tutorial can be skipped, so its stages may give nothing but resources.";
        var tutorial = Set.Config.tutorial_stage_list;

        foreach (var reward in Rows<CampaignStageReward13Data>())
        {
            RequireReward(reward, (int)reward.reward_type, reward.reward_uid, reward.qty);
            Require(reward.reward_type < USER_RESOURCE_TYPE_12.HeroGear || !tutorial.Contains(reward.stage_id), reward, Skippable);
            Require(reward.category < CAMPAIGN_REWARD_CATEGORY_13.MISSION1
                || reward.reward_type is < USER_RESOURCE_TYPE_12.HeroGear or USER_RESOURCE_TYPE_12.MaterialItem,
                reward, "A mission pays nothing but resources and materials.");
        }

        foreach (var wick in Rows<CampaignInfinityGadget13Data>())
            Require(!tutorial.Contains(wick.stage_id), wick, Skippable);
    }

    private void CheckMapObjects()
    {
        var scanners = Rows<CampaignMapObject13Data>().Where(x => x.type == CAMPAIGN_MAP_OBJECT_TYPE_13.SCANNER_UNIT).ToList();

        foreach (var unit in scanners)
            RequireRow(unit, "scanner", unit.uid);

        var opened = scanners.Where(x => x is { seq: > 0, grade: 1, situation: CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR });

        foreach (var scanner in Rows<ScannerTableData>())
            Require(opened.Any(unit => unit.uid == scanner.scan_id), scanner, "No stage opens this scanner.");
    }
}
