namespace Kav.Data;

// These tables have no slot in the registry: whoever wants one loads it with TableService.Load, by a file name of their own.

/// <summary>The skills that a whole squad casts.</summary>
public sealed class SquadSkillTable12() : Table<int, SquadSkillTable12Data>("sskill_id");

/// <summary>One squad skill.</summary>
public sealed class SquadSkillTable12Data
{
    public int sskill_id;

    /// <summary>The skill's curve in <see cref="SquadSkillLevelupTable12"/>.</summary>
    public int sskill_lv_id;

    public string name = "";
    public ELEMENT_TYPE_12 element;
    public int max_gage;
    public SQUAD_SKILL_CONTROL_TYPE_12 control;
    public float radius;
    public int crit_rate;
    public int crit_dmg;
    public float value;
}

/// <summary>One effect of a squad skill.</summary>
public sealed class SquadSkillFunctionTable12Data
{
    public int sskill_id;
    public int index;
    public SQUAD_SKILL_FUNCTION_TYPE_12 function;
    public ELEMENT_TYPE_12 element;
    public int value1;
    public int value2;
    public float value1_coef;
    public float value2_coef;
    public float duration;
    public int cnt;
}

/// <summary>One condition of a squad skill.</summary>
public sealed class SquadSkillConditionTable12Data
{
    public int sskill_id;
    public int index;
    public SQUAD_SKILL_CONDITION_TYPE_12 condition;
    public ELEMENT_TYPE_12 element;
    public int value1;
    public int value2;
}

/// <summary>The cost curves of squad skills. Each lists its levels from the lowest up.</summary>
public sealed class SquadSkillLevelupTable12() : MultipleKeyTable<SquadSkillLevelupTable12Data>("sskill_lv_id", "level")
{
    /// <exception cref="InvalidOperationException">There is no such curve.</exception>
    public int GetMaxLevel(int sskillLvId) => Values.Where(row => row.sskill_lv_id == sskillLvId).Max(row => row.level);

    protected override void OnAfterLoad()
    {
        foreach (var curve in Values.GroupBy(row => row.sskill_lv_id))
            curve.Accumulate(row => row.minerals, (row, sum) => row.acc_minerals = sum);
    }
}

/// <summary>The cost of one level of a curve.</summary>
public sealed class SquadSkillLevelupTable12Data
{
    public int sskill_lv_id;
    public int level;
    public int minerals;

    /// <summary>The sum up to and including this level, worked out on loading.</summary>
    public long acc_minerals;
}

/// <summary>How a squad skill is aimed.</summary>
public enum SQUAD_SKILL_CONTROL_TYPE_12
{
    NONE = 0,
    CHOOSE_CIRCLE_ONCE = 1,
    CHOOSE_CIRCLE_THIRCE = 2,
}

/// <summary>The kinds of effect that a squad skill has.</summary>
public enum SQUAD_SKILL_FUNCTION_TYPE_12
{
    NONE = 0,
    DAMAGE = 1,
    DURATION_DAMAGE__GROUND = 2,
    CHANGE_STATE__KNOCK_DOWN = 1001,
    CHANGE_STATE__STUN = 1002,
}

/// <summary>The kinds of condition that a squad skill has.</summary>
public enum SQUAD_SKILL_CONDITION_TYPE_12
{
    NONE = 0,
    PERSONA_COUNT = 1,
    STAGE_CLEAR = 2,
    OBATINED_PERSONA = 3,
}
