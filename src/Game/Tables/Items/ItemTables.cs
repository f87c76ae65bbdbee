namespace Kav.Data;

/// <summary>Everything that can lie in the cargo.</summary>
public sealed class ItemData2Table() : Table<int, ItemData2TableData>("id");

/// <summary>One item. Each level of a gear is an item of its own, and a group's last row is its top level.</summary>
public sealed class ItemData2TableData
{
    public int id;
    public int group_id;
    public string name = "";
    public string description = "";

    /// <summary>An <see cref="ITEM_PROPERTY_TYPE"/>.</summary>
    public int item_type;

    public ITEM_MOUNT_CATEGORY_TYPE category;
    public ITEM_GRADE_TYPE grade;
    public int level;
    public int level_id;
    public int combat_power;
    public int grade_up_id;
    public int only_item;
    public int stack;
    public int equip_level;

    /// <summary>1 if it can be broken down.</summary>
    public int recycling;

    public int preview_qty;
    public string icon = "";
}

/// <summary>What hero gear adds to its wearer.</summary>
public sealed class ItemStatOperation2Table() : Table<long, ItemStatOperation2TableData>("id")
{
    /// <summary>The main options of one item.</summary>
    public IEnumerable<ItemStatOperation2TableData> FindByParentId(int itemId) => Values.Where(row => row.parent_id == itemId);
}

/// <summary>One main option of the item that is its parent.</summary>
public sealed class ItemStatOperation2TableData
{
    public long id;
    public int parent_id;
    public string function_factor = "";
    public float function_value;
}

/// <summary>What persona gear adds to its wearer.</summary>
public sealed class ItemPersonaStatOperationTable() : Table<int, ItemPersonaStatOperationTableData>("id");

/// <summary>One option of a persona-gear group and the grade at which it opens.</summary>
public sealed class ItemPersonaStatOperationTableData
{
    public int id;
    public int group_id;
    public int rate;
    public ITEM_OPTION option;
    public ITEM_OPEN_CONDITION open_condition;
    public int open_value;
    public int index;
    public string function_factor = "";
    public int stat;

    public bool IsOpenAt(int grade) => open_condition == ITEM_OPEN_CONDITION.NONE || grade >= open_value;
}

/// <summary>What raising the grade of persona gear costs.</summary>
public sealed class ItemGradeUpTable() : Table<int, ItemGradeUpTableData>("id");

/// <summary>The minerals and up to three materials of one raise.</summary>
public sealed class ItemGradeUpTableData
{
    public int id;
    public int mineral;
    public int charge_item_1;
    public int charge_value_1;
    public int charge_item_2;
    public int charge_value_2;
    public int charge_item_3;
    public int charge_value_3;
}

/// <summary>The names by which gear, skills and effects change a stat.</summary>
public sealed class FunctionFactorTable() : Table<string, FunctionFactorTableData>("function_factor_operation");

/// <summary>One factor and what the player reads for it.</summary>
public sealed class FunctionFactorTableData
{
    public string function_factor_operation = "";
    public FUNCTION_FACTOR_PARAMETER_TYPE parameter;
    public string string_name = "";
}
