namespace Kav.Data;

/// <summary>Whose skill it is.</summary>
public enum SKILL_DATA_CATEGORY_TYPE
{
    hero_skill = 1,
    auto_skill = 2,
    persona_skill = 3,
    squad_skill = 4,
    monster_skill = 5,
    normal_skill = 6,
}

/// <summary>Whether a skill is used or simply holds.</summary>
public enum SKILL_DATA_TYPE
{
    Passive = 1,
    Active = 2,
}

/// <summary>Whether a skill has a condition.</summary>
public enum SKILL_DATA_USABLE_CONDITION_TYPE
{
    always = 1,
    conditional = 2,
}

/// <summary>How normal attacks take turns: in a row, or by their cool times.</summary>
public enum SKILL_DATA_DEFAULT_SKILL_TYPE
{
    default1 = 1,
    default2 = 2,
}

/// <summary>Who sets a skill off.</summary>
public enum SKILL_DATA_ACTION_TYPE
{
    auto = 1,
    user_action = 2,
}

/// <summary>Whom a skill aims at.</summary>
public enum SKILL_DATA_TARGET_TYPE
{
    self = 1,
    enemy_target = 2,
    party_target = 3,
    user_party_target = 4,
    user_action = 5,
    user_area = 6,
}

/// <summary>Which of several targets comes first.</summary>
public enum SKILL_DATA_TARGET_ORDER_TYPE
{
    none = 0,
    random = 1,
    nearestCharacter = 2,
    farthest = 3,
    hpLow = 4,
    hpHigh = 5,
}

/// <summary>The shape of an area.</summary>
public enum SKILL_DATA_AREA_TYPE
{
    none = 0,
    circle = 1,
    donut = 2,
    rectangle = 3,
    fan = 4,
}

/// <summary>Whom an operation touches.</summary>
public enum SKILL_DATA_OPERATION_TARGET_TYPE
{
    self = 1,
    party = 2,
    except_party = 3,
    enemy = 4,
    all = 5,
    owner_healer_exception_all_party = 6,
}

/// <summary>When an operation applies.</summary>
public enum SKILL_DATA_OPERATION_JUDGEMENT_TYPE
{
    always = 1,
    skill_start = 2,
    skill_hit_event = 3,
    flying = 4,
    end_time = 5,
}

/// <summary>What an operation does.</summary>
public enum SKILL_DATA_OPERATION_TYPE
{
    direct = 1,
    effect = 2,
    ground_object = 3,
    projectile = 4,
}

/// <summary>Whether an effect helps or harms.</summary>
public enum SKILL_EFFECT_DATA_BUFF_TYPE
{
    Buff = 1,
    DeBuff = 2,
}

/// <summary>How the stacks of an effect combine.</summary>
public enum SKILL_EFFECT_DATA_STACK_TYPE
{
    none = 0,
    sum = 1,
    multiply = 2,
}

/// <summary>Where a ground object is placed.</summary>
public enum SKILL_GROUND_OBJECT_PLACE_TYPE
{
    none = 0,
    TargetPosition = 1,
    TargetTrack = 2,
    RandomPosition = 3,
    CasterPosition = 4,
    CasterRandom = 5,
}

/// <summary>Whether ground objects come at once or one after another.</summary>
public enum SKILL_GROUND_OBJECT_BASIC_SPAWN_TYPE
{
    immediately = 1,
    sequential = 2,
}

/// <summary>Whether a shot follows its target or flies straight.</summary>
public enum SKILL_PROJECTILE_BASIC_TYPE
{
    trace_target = 1,
    direct = 2,
}

/// <summary>What a condition looks at.</summary>
public enum USABLE_CONDITION_TYPE
{
    damaged_count = 1,
    murder_count = 2,
    normalattack_count = 3,
    party_hprate = 4,
    self_hp_rate = 5,
    critical_success_count = 6,
    enemy_count = 7,
    fire_more = 8,
    water_more = 9,
    wind_more = 10,
    light_more = 11,
    dark_more = 12,
    fire_less = 13,
    water_less = 14,
    wind_less = 15,
    light_less = 16,
    dark_less = 17,
    weapon_more_sword = 18,
    weapon_more_blunt = 19,
    weapon_more_axe = 20,
    weapon_more_blow = 21,
    weapon_more_orb = 22,
    weapon_more_stick = 23,
    weapon_more_spear = 24,
    weapon_more_gun = 25,
    weapon_more_bow = 26,
    weapon_less_sword = 27,
    weapon_less_blunt = 28,
    weapon_less_axe = 29,
    weapon_less_blow = 30,
    weapon_less_orb = 31,
    weapon_less_stick = 32,
    weapon_less_spear = 33,
    weapon_less_gun = 34,
    weapon_less_bow = 35,
    sub_buff = 36,
    same_group = 37,
}
