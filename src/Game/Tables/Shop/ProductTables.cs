/*
 * Holds two lists of shop rows keyed by an integer: both state what is bought as a resource type
 * and a quantity, but one prices it in another resource and the other in money, with a product key
 * per platform.
 */
namespace Kav.Data;

/// <summary>The shop's offers, paid in the game's own resources.</summary>
public sealed class ProductTable12() : Table<int, ProductTable12Data>("idx");

/// <summary>One offer.</summary>
public sealed class ProductTable12Data
{
    /// <summary>
    /// Has the same name as the key passed to the table's constructor, so rename both together.
    /// </summary>
    public int idx;
    public string name = "";
    public int icon_index;
    /// <summary>
    /// Forms a pair with purchase_qty for what the buyer gets; payment_type and payment_qty are the
    /// price.
    /// </summary>
    public USER_RESOURCE_TYPE_12 purchase_type;
    public int purchase_qty;
    public USER_RESOURCE_TYPE_12 payment_type;
    public int payment_qty;
    public bool is_hot;
}

/// <summary>The products of the platforms' stores.</summary>
public sealed class ProductIAPTable() : Table<int, ProductIAPTableData>("product_idx");

/// <summary>One store product.</summary>
public sealed class ProductIAPTableData
{
    public int product_idx;
    public string product_id = "";
    public string product_key_ios = "";
    public string product_key_android = "";
    public string name = "";
    public string description = "";
    public float pre_money;
    public float money;
    public float more_rate;
    public USER_RESOURCE_TYPE_12 purchase_type;
    public int purchase_qty;
}
