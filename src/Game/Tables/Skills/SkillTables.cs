namespace Kav.Data;

/// <summary>The skills of heroes, personas and monsters.</summary>
public sealed class SkillDataBasicTable() : Table<int, SkillDataBasicTableData>("id");

/// <summary>One level of one skill; a group's last row is its top level.</summary>
public sealed class SkillDataBasicTableData
{
    public int id;
    public int group_id;
    public string name = "";
    public string description = "";
    public SKILL_DATA_CATEGORY_TYPE category;
    public SKILL_DATA_TYPE skill;
    public bool user_action;
    public SKILL_DATA_USABLE_CONDITION_TYPE usable_condition;
    public int usable_condition_id;
    public SKILL_DATA_DEFAULT_SKILL_TYPE default_skill;
    public int level;
    public int mineral;
    public USER_RESOURCE_TYPE_12 charge_item;
    public int charge_item_value;
    public int cool_time;
    public int min_cast_distance;
    public int max_cast_distance;
    public SKILL_DATA_ACTION_TYPE skill_action;
    public SKILL_DATA_TARGET_TYPE target;
    public SKILL_DATA_TARGET_ORDER_TYPE target_order;
    public int hit_count;
    public int add_warlike;

    /// <summary>The area turns with its caster, so the player cannot aim it.</summary>
    public bool indicator_rotate;

    public bool is_monster_indicator;
    public SKILL_DATA_AREA_TYPE indicator;
    public string indicator_scale = "";
    public string resource = "";
    public string icon = "";

    public float Cool_Time => cool_time / 1000f;

    public float Min_Cast_Distance => min_cast_distance / 100f;

    public float Max_Cast_Distance => max_cast_distance / 100f;
}

/// <summary>What skills, effects, ground objects or projectiles do; each kind has a file of its own.</summary>
public sealed class SkillDataOperationTable() : Table<int, SingleOperationTableData>("id");

/// <summary>One thing that its parent does, to whom and when.</summary>
public sealed class SingleOperationTableData
{
    public int id;
    public int parent_id;
    public SKILL_DATA_OPERATION_TARGET_TYPE target;
    public SKILL_DATA_OPERATION_JUDGEMENT_TYPE judgement;
    public SKILL_DATA_OPERATION_TYPE operation;

    /// <summary>The name of a factor, or the id of an effect, a ground object or a projectile.</summary>
    public string operation_key = "";

    public int operation_value;
    public int hit_index;
}

/// <summary>The power of skills as one number, for summaries.</summary>
public sealed class SkillDataOperationValueTable() : Table<int, SkillOperationValueTableData>("id");

/// <summary>The power of one skill.</summary>
public sealed class SkillOperationValueTableData
{
    public int id;
    public int group_id;
    public int Level;
    public int operation_value;
}

/// <summary>The conditions under which some skills work.</summary>
public sealed class UsableConditionTable() : Table<int, UsableConditionTableData>("id");

/// <summary>One condition.</summary>
public sealed class UsableConditionTableData
{
    public int id;
    public int observation_range;
    public USABLE_CONDITION_TYPE condition;
    public int condition_value;
    public string description = "";

    public float Observation_Range => observation_range / 100f;

    public float Condition_Value_Float => condition_value / 100f;
}
