using Condition = Kav.Data.ADV_STAGE_CLEAR_CONDITION_TYPE_13;

namespace ContentBuilder.Data.Campaign;

/// <summary>The branching path inside one stage. Its sources name nodes by their place in the list, from 1.</summary>
internal sealed class AdventureRows(TableSet set, YamlValue adventure, CampaignStage13Data stage)
{
    private const int NoNode = -1;

    private readonly IReadOnlyList<YamlValue> _nodes = adventure["nodes"].Items;

    public void Add(BattleRows battles)
    {
        set.Add(adventure, new CampaignAdvStageOption13Data
        {
            stage_id = stage.stage_id,
            stage_title = stage.title,
            stage_title2 = adventure.Only("subtitle", "one_clock", "nodes", "missions")["subtitle"].Text(),
            keep_timelimit = adventure["one_clock"].Bool(false),
            keep_hp = true,
            keep_cooltime = true,
        });

        foreach (var (index, node) in _nodes.Index())
        {
            AddNode(node.Only("id", "title", "arena", "monsters", "waves", "goal", "buff", "next", "hidden", "on_enter", "on_clear"), index + 1);
            AddChanges(node, node["on_enter"], ADV_STAGE_SITUATION_TYPE_13.STAGE_ENTER);
            AddChanges(node, node["on_clear"], ADV_STAGE_SITUATION_TYPE_13.STAGE_CLEAR);
            battles.Add(node, node.Has("buff") ? StageBuffRows.Add(set, node) : 0);
        }

        foreach (var (index, mission) in adventure["missions"].Items.Index())
            AddMission(mission.Only("title", "about", "do", "pays"), index);
    }

    private int NodeId(int number, YamlValue where) =>
        _nodes.ElementAtOrDefault(number - 1)?["id"].Int() ?? throw where.Error($"This adventure has no node {number}.");

    private void AddNode(YamlValue node, int number)
    {
        var next = node["next"].Items.Select(link => NodeId(link.Int(), link)).ToArray();

        // An end that is in sight from the start looks like one; a hidden one is marked by the change that shows it.
        if (next.Length == 0 && !node["hidden"].Bool(false))
        {
            set.Add(node, new CampaignAdvStageChanges13Data
            {
                adv_stage_id = node["id"].Int(),
                changes = ADV_STAGE_CHANGES_TYPE_13.SET_END_STAGE,
                uid = node["id"].Int(),
            });
        }

        set.Add(node, new CampaignAdvStage13Data
        {
            adv_stage_id = node["id"].Int(),
            next_id = next.Length > 0 ? next : [NoNode],
            title = node["title"].Text(),
            display_name = node["title"].Text(),
            stage_id = stage.stage_id,
            mm_index = number,
            init_show = !node["hidden"].Bool(false),
            limit_time = stage.limit_time,
            adv_type = (number, next.Length) switch
            {
                (1, _) => CAMPAIGN_ADV_STAGE_TYPE_13.START,
                (_, 0) => CAMPAIGN_ADV_STAGE_TYPE_13.FINISH,
                (_, 1) => CAMPAIGN_ADV_STAGE_TYPE_13.PROGRESS,
                _ => CAMPAIGN_ADV_STAGE_TYPE_13.BRANCH,
            },
        });
    }

    private void AddChanges(YamlValue node, YamlValue changes, ADV_STAGE_SITUATION_TYPE_13 situation)
    {
        var step = 0;

        foreach (var (index, source) in changes.Items.Index())
        {
            var change = new Phrase(source);

            if (!Enum.TryParse<ADV_STAGE_CHANGES_TYPE_13>(change.Verb, ignoreCase: true, out var kind))
                throw change.Unknown(string.Join(", ", Enum.GetNames<ADV_STAGE_CHANGES_TYPE_13>()).ToLowerInvariant());

            set.Add(source, new CampaignAdvStageChanges13Data
            {
                adv_stage_id = node["id"].Int(),
                situation = situation,
                seq = index + 1,

                // Only the redraw after step 0 adds and removes stops.
                play_seq = kind is ADV_STAGE_CHANGES_TYPE_13.SHOW_SUB_STAGE or ADV_STAGE_CHANGES_TYPE_13.HIDE_SUB_STAGE ? 0 : ++step,
                changes = kind,
                uid = NodeId(change.Int(1), source),
                uid2 = change.Length > 2 ? change.Int(2) : 0,
            });
        }
    }

    private void AddMission(YamlValue mission, int index)
    {
        var row = new CampaignAdvStageMissionTable13Data
        {
            stage_id = stage.stage_id,
            index = index + 1,
            short_term = mission["title"].Text(),
            long_term = mission["about"].Text(),
        };

        (row.clear_condition, row.uid, row.num) = new Phrase(mission["do"]) switch
        {
            { Verb: "clear" } task => (Condition.CLEAR_STAGE, NodeId(task.Int(1), mission), 1),
            { Verb: "defeat" } task => (Condition.KILL_MONSTERS, BattleRows.MonsterId(set, task.Word(2), mission), task.Int(1)),
            { Verb: "finish" } task => (Condition.TIME_LIMIT, 0, task.Int(1)),
            var task => throw task.Unknown("clear, defeat, finish"),
        };

        // The result screen finds a mission's reward by its seq, the server by its category.
        set.Add(mission, row);
        set.Add(mission, Reward.Read(set, mission["pays"]).ForStage(stage.stage_id, CAMPAIGN_REWARD_CATEGORY_13.MISSION1 + index, index));
    }
}
