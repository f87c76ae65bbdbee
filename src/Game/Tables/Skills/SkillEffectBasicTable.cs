namespace Kav.Data;

/// <summary>The buffs and debuffs.</summary>
public sealed class SkillEffectBasicTable() : Table<int, SkillEffectBasicTableData>("id");

/// <summary>One buff or debuff.</summary>
public sealed class SkillEffectBasicTableData
{
    public int id;
    public int group_id;
    public string name = "";
    public string description = "";
    public int level;

    /// <summary>The chance to land, in ten-thousandths. At 0 it always lands.</summary>
    public int effect_rate;

    public SKILL_EFFECT_DATA_BUFF_TYPE buff;
    public int sub_buff;
    public int same_group;
    public int duration;

    /// <summary>How many times it ticks over its duration.</summary>
    public int interval;

    public int stack_count;
    public SKILL_EFFECT_DATA_STACK_TYPE stack_parameter;
    public int max_stack_change_effect_id;

    /// <summary>Whether the effect lands without a text over its bearer.</summary>
    public bool flag_effect;

    /// <summary>Whether the effect stays when its caster dies.</summary>
    public bool flag_owner_die;

    /// <summary>Whether the effect stays when its bearer dies.</summary>
    public bool flag_effect_die;

    /// <summary>Whether the effect lasts into the next fight of an adventure.</summary>
    public bool flag_advstg_remain;

    public string icon = "";

    public float Duration => duration / 1000f;

    public float GetInterval => interval < 1 ? 0 : Duration / interval;

    public SkillEffectBasicTableData GetClone => (SkillEffectBasicTableData)MemberwiseClone();
}
