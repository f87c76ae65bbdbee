namespace Kav.Data;

/// <summary>What a persona's ranks cost.</summary>
public sealed class PersonaRankUpTable() : MultipleKeyTable<PersonaRankUpTableData>("group_id", "rank");

/// <summary>The material for one rank of the persona whose id is the group.</summary>
public sealed class PersonaRankUpTableData
{
    public int id;
    public int group_id;
    public int rank;
    public int mineral;
    public int price_type;
    public int price_id;
    public int price_value;
}

/// <summary>What a persona turns into when the player already has it.</summary>
public sealed class PersonaDuplicationTable() : Table<int, PersonaDuplicationTableData>("actor_id");

/// <summary>The material that one duplicate leaves.</summary>
public sealed class PersonaDuplicationTableData
{
    public int actor_id;
    public int change_item_id;
    public int change_item_qty;
}
