namespace Kav.Packets;

/// <summary>A record that travels inside a request or a reply.</summary>
public abstract class CAbstractDataPacket;

/// <summary>One gain or cost, and what is held after it.</summary>
public sealed class CChangedResourcePacket
{
    public int resource_type;

    /// <summary>The item, where the type needs one.</summary>
    public int resource_uid;

    /// <summary>The change: negative for a cost.</summary>
    public long resource_quantity;

    public long current_quantity;

    public bool IsMaterial() => resource_type == (int)USER_RESOURCE_TYPE_12.MaterialItem;
}

/// <summary>One reward, price or attachment.</summary>
public sealed class CConsumerPacket : CAbstractDataPacket
{
    public int consumer_type;
    public int consumer_id;
    public int consumer_qty;
}

/// <summary>One of the things a loot box can hold.</summary>
public sealed class CLootboxRewardPacket : CAbstractDataPacket
{
    public int reward_id;
    public int consumer_type;
    public int consumer_id;
    public int consumer_qty;
}

/// <summary>The captain's level, with the experience at which it began and at which it ends.</summary>
public sealed class CExperiencePointPacket
{
    public int level;
    public long acc_exp;
    public long min_acc_exp;
    public long max_acc_exp;
    public bool is_levelup;
}

/// <summary>One stat line of a gear.</summary>
public sealed class CFunctionFactorPacket : CAbstractDataPacket
{
    public string key = "";
    public float value;
}

/// <summary>One thing drawn at the fabricator.</summary>
public sealed class CFabricatorPacket : CAbstractDataPacket
{
    public int type;
    public int id;
    public int qty;
    public int tot_qty;
    public int grade;
    public string name = "";
    public string icon = "";
    public string spine = "";
    public bool is_new;
}

/// <summary>The price of one kind of draw.</summary>
public sealed class CFabricatorInfoPacket : CAbstractDataPacket
{
    public int type;
    public int qty;

    /// <summary>1 affordable, 0 too dear, -1 not on offer.</summary>
    public int is_collectable;
}

/// <summary>One letter in the mailbox.</summary>
public sealed class CMailListPacket : CAbstractDataPacket
{
    public int id;
    public string title = "";
    public string sender = "";
    public string contents = "";

    /// <summary>The letter's state: 0 unread, 1 read, 2 read and its items taken.</summary>
    public int is_read;

    public string send_time = "";
    public string item_expire_time = "";
    public CConsumerPacket[] items = [];
}

/// <summary>One product of the store that sells for money.</summary>
public sealed class ProductDetailPacket
{
    public string product_id = "";
    public string product_key = "";
    public string name = "";
    public string description = "";
    public float pre_money;
    public float money;
    public float more_rate;
    public USER_RESOURCE_TYPE_12 purchase_type;
    public int purchase_qty;
}
