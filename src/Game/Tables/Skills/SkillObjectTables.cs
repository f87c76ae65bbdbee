namespace Kav.Data;

/// <summary>What skills leave on the ground.</summary>
public sealed class SkillGroundObjectBasicTable() : Table<int, SkillGroundObjectBasicTableData>("id");

/// <summary>An area that works for a while where it was placed.</summary>
public sealed class SkillGroundObjectBasicTableData
{
    public int id;
    public SKILL_GROUND_OBJECT_PLACE_TYPE spawn_target;
    public int min_distance_range;
    public int max_distance_range;
    public int count;
    public SKILL_GROUND_OBJECT_BASIC_SPAWN_TYPE spawn;
    public int delay_time;
    public int damage_delay_time;
    public SKILL_DATA_AREA_TYPE collision_unit;
    public string collision_scale = "";
    public int duration;
    public int interval;
    public int indicator;
    public bool flag_owner_die;
    public string resources = "";

    public float Min_Distance_Range => min_distance_range / 100f;

    public float Max_distance_range => max_distance_range / 100f;

    public float Delay_Time => delay_time / 1000f;

    public float Damage_Delay_Time => damage_delay_time / 1000f;

    public float Duration => duration / 1000f;

    public float GetInterval => interval < 1 ? 0 : (Duration - Damage_Delay_Time) / interval;
}

/// <summary>What skills shoot.</summary>
public sealed class SkillProjectileBasicTable() : Table<int, SkillProjectileBasicTableData>("id");

/// <summary>One kind of shot.</summary>
public sealed class SkillProjectileBasicTableData
{
    public int id;
    public SKILL_PROJECTILE_BASIC_TYPE projectile;
    public bool pierce;
    public int angle;
    public int count;
    public int collision;
    public int speed;
    public int distance;
    public string resources = "";
    public string socket = "";

    public float Collision => collision / 100f;

    public float Speed => speed / 100f;

    public float Distance => distance / 100f;
}

/// <summary>How buffs and debuffs look on their bearer.</summary>
public sealed class SkillVisualEffectTable() : Table<int, SkillVisualEffectTableData>("id");

/// <summary>One look, and where on the figure it hangs.</summary>
public sealed class SkillVisualEffectTableData
{
    public int id;
    public string path = "";
    public string socket = "";
    public string offset = "";
    public float scale;
    public bool absolute_rotation;

    private Vector3? _offset;

    /// <summary>The three numbers of <see cref="offset"/>; one that is missing or unreadable counts as 0.</summary>
    public Vector3 Offset => _offset ??= new Vector3(OffsetPart(0), OffsetPart(1), OffsetPart(2));

    private float OffsetPart(int index) => float.TryParse(offset.Split(',').ElementAtOrDefault(index), out var part) ? part : 0;
}
