namespace Kav.Data;

/// <summary>The battle of each stage and adventure node.</summary>
public sealed class CampaignStageBattleMapTable15() : Table<int, CampaignStageBattleMap15Data>("stage_id");

/// <summary>The arena, the monsters and the goal of one battle.</summary>
public sealed class CampaignStageBattleMap15Data
{
    public int stage_id;
    public int skill_eff_id;
    public string map_id = "";
    public int map_collider;
    public int spawn_group_id;
    public VictoryCondition stage_victory_condition;
    public int stage_victory_value1;
    public int stage_victory_value2;
    public int stage_battle_camera;

    /// <summary>The places where the heroes start, as a JSON list.</summary>
    public string hero_slot_data = "";

    /// <summary>Nobody fights here: the stage is won once its comic has been told.</summary>
    public bool IsOnlyStory => stage_victory_condition == VictoryCondition.CutEvent;
}

/// <summary>One of the ten files of monster spawns.</summary>
public sealed class CampaignMonsterSpawnTable() : Table<int, CampaignMonsterSpawnData>("spawn_id");

/// <summary>Where and when one monster enters a battle, and how often.</summary>
public sealed class CampaignMonsterSpawnData
{
    public int spawn_id;
    public int spawn_group_id;
    public int wave;
    public int team_id;
    public int monster_id;
    public int monster_lv;
    public float pos_x;
    public float pos_z;
    public float rotate_y;
    public float delay;
    public bool already_spawn;
    public bool boss_spawn;
    public RepeatType repeat_type;
    public int repeat_period;
    public int repeat_count;

    public float Repeat_Period => repeat_period / 1000f;
}

/// <summary>What wins a battle.</summary>
public enum VictoryCondition
{
    Extermination = 0,
    TimeElapse = 1,
    MonsterCount = 2,
    MonsterIdCount = 3,
    CutEvent = 4,
}

/// <summary>Whether a monster comes again: never, after its death, or by the clock.</summary>
public enum RepeatType
{
    None = 0,
    Death = 1,
    NoDeath = 2,
}
