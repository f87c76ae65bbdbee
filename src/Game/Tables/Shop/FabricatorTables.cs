namespace Kav.Data;

/// <summary>The fabricator's settings.</summary>
public sealed class ProductLootboxSettingTable : KeyValueTable<ProductLootboxSettingTableData>;

/// <summary>What each kind of draw is paid in, and the odds of a new persona against an owned one.</summary>
public sealed class ProductLootboxSettingTableData
{
    public int fabricator_personas_1_time_price_type;
    public int fabricator_hero_equips_1_time_price_type;
    public int fabricator_heroes_1_time_price_type;
    public int fabricator_personas_new_reward_weight;
    public int fabricator_personas_own_reward_weight;
}

/// <summary>The fabricator's prices.</summary>
public sealed class ProductLootboxPriceTable() : Table<int, ProductLootboxPriceTableData>("index");

/// <summary>The price of one draw of each kind at one step of the price ladder.</summary>
public sealed class ProductLootboxPriceTableData
{
    public int index;
    public int personas_1_time_price_qty;
    public int hero_equips_1_time_price_qty;
    public int heroes_1_time_price_qty;
}
