using Kav.Battle.Rules;

namespace ContentBuilder.Data.Rules;

/// <summary>Battles that can be set up, and won.</summary>
internal sealed class BattleRules : TableRules
{
    protected override void Check()
    {
        var spawns = Rows<CampaignMonsterSpawnData>();
        var groups = spawns.ToLookup(spawn => spawn.spawn_group_id);
        var traps = Rows<ActorBasicTableData>("monster_basic").Where(monster => monster.is_trap).Select(trap => trap.actor_id).ToHashSet();
        var ids = new HashSet<int>();

        foreach (var spawn in spawns)
        {
            Require(ids.Add(spawn.spawn_id), spawn, $"Spawn {spawn.spawn_id} stands in two files.");
            Require(spawn.monster_lv > 0, spawn, "A monster's level is at least 1.");
            Require(spawn.repeat_type == RepeatType.None || spawn.repeat_count > 0, spawn, "A monster that repeats needs a count.");

            // The actors of cut scenes belong to no battle, and may be heroes.
            if (spawn.spawn_group_id != 0)
                RequireRow(spawn, "monster_basic", spawn.monster_id);
        }

        foreach (var battle in Rows<CampaignStageBattleMap15Data>())
        {
            var slots = MapHeroSlotContainer.HeroSlotJsonToDic(battle.hero_slot_data);

            Require(Enumerable.Range(0, Limits.SquadSize).All(slots.ContainsKey), battle, $"The squad needs {Limits.SquadSize} places.");
            Require(battle.map_collider is >= 1 and <= 3, battle, "There are three sizes of field, 1 to 3.");
            Require(groups[battle.spawn_group_id].Count(spawn => spawn.boss_spawn) <= 1, battle, "A battle has one boss at most.");

            if (battle.skill_eff_id != 0)
                RequireRow(battle, "effect_basic", battle.skill_eff_id);

            CheckGoal(battle, groups[battle.spawn_group_id].Where(x => x.team_id != Ids.AllyTeam && !traps.Contains(x.monster_id)));
        }
    }

    private void CheckGoal(CampaignStageBattleMap15Data battle, IEnumerable<CampaignMonsterSpawnData> enemies)
    {
        var (wanted, counted) = battle.stage_victory_condition switch
        {
            VictoryCondition.CutEvent => (0, enemies),
            VictoryCondition.MonsterCount => (battle.stage_victory_value1, enemies),
            VictoryCondition.MonsterIdCount =>
                (battle.stage_victory_value2, enemies.Where(x => x.monster_id == battle.stage_victory_value1)),
            _ => (1, enemies),
        };

        var coming = counted.Sum(spawn => Math.Max(spawn.repeat_count, 1));
        Require(coming >= wanted, battle, $"The goal needs {wanted} enemies, but {coming} come.");

        if (battle.stage_victory_condition == VictoryCondition.TimeElapse)
        {
            var limit = Rows<CampaignStage13Data>().FirstOrDefault(stage => stage.stage_id == battle.stage_id)?.limit_time;
            Require(!(battle.stage_victory_value1 >= limit * 1000), battle, "The time runs out before the squad has held out.");
        }
    }
}
