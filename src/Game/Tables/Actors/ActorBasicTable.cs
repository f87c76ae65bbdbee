namespace Kav.Data;

/// <summary>The heroes, the personas or the monsters; each kind has a file of its own.</summary>
public sealed class ActorBasicTable() : Table<int, ActorBasicTableData>("actor_id");

/// <summary>Who one fighter is, how it moves and what it can do.</summary>
public sealed class ActorBasicTableData
{
    public int actor_id;
    public string name = "";
    public bool is_tainted;
    public ELEMENT_TYPE_12 element;
    public PERSONA_ROLE_TYPE_12 role;
    public MONSTER_GRADE_TYPE_12 grade;
    public int immune;
    public HERO_WEAPON_TYPE_12 weapon;
    public int[] equip_item = [];
    public SPAWN_CAMERA_TYPE_12 camera;
    public bool is_trap;
    public bool immovable;
    public bool rotation_fixed;
    public int scale;
    public int aggro_weight;
    public int default_warlike;
    public int collider_radius;

    public int[] active_skill = [];
    public int[] normal_attack = [];
    public int auto_skill;
    public int[] passive_skill = [];

    public float move_ani_spd;
    public float move_phy_spd;
    public float grp_move_ani_spd;
    public float grp_move_phy_spd;
    public float atk_ani_spd;
    public int target_sc;
    public int dying_time;

    public string repository = "";
    public string icon = "";
    public string spine = "";
    public string victory = "";

    public float Scale => scale / 10000f;

    public float Dying_Time => dying_time / 1000f;
}

/// <summary>A fighter's job in the squad.</summary>
public enum PERSONA_ROLE_TYPE_12
{
    ALL = -1,
    NONE = 0,
    TANK = 1,
    DEALER = 2,
    RANGER = 3,
    WIZARD = 4,
    HEALER = 5,
    BUFF = 6,
    DEBUFF = 7,
}

/// <summary>How dangerous a monster is; the named ones are champions, and RNORMAL are veterans.</summary>
public enum MONSTER_GRADE_TYPE_12
{
    NONE = 0,
    NORMAL = 1,
    ELITE = 2,
    NAMED = 3,
    BOSS = 4,
    RNORMAL = 5,
}

/// <summary>What a hero fights with.</summary>
public enum HERO_WEAPON_TYPE_12
{
    ALL = -1,
    NONE = 0,
    SWORD = 1,
    BLUNT = 2,
    AXE = 3,
    HANDS = 4,
    ORB = 5,
    STAFF = 6,
    SPEAR = 7,
    PISTOL = 8,
    BOW = 9,
}

/// <summary>How the camera frames a boss's entrance.</summary>
public enum SPAWN_CAMERA_TYPE_12
{
    Normal = 0,
    Big = 1,
    High = 2,
    BigHigh = 3,
    Low = 4,
}
