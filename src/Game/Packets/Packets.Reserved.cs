namespace Kav.Packets;

// Records that belong to the server's protocol, although none of the present commands carries them.

/// <summary>A group of monsters in one wave.</summary>
public sealed class CSpawnEvilPacket : CAbstractDataPacket
{
    public int wave_idx;
    public int char_id;
    public int level;
    public int pos;
    public int[] cnt = [];
    public int interval;
}

/// <summary>A hero who was drawn, and what became of one who was owned already.</summary>
public sealed class CGachaHeroPacket : CAbstractDataPacket
{
    public long hero_idx;
    public int hero_id;
    public int grade;
    public int level;
    public int pieces;
    public bool is_new;
    public bool is_soul;
    public bool is_gradeup;
    public int before_grade;
    public bool is_max;
    public long return_souls;
}

/// <summary>An item that was drawn.</summary>
public sealed class CGachaItemPacket : CAbstractDataPacket
{
    public long item_idx;
    public int item_id;
    public int item_type;
    public long hero_idx;
    public int level;
}

/// <summary>An item that has gone to another hero.</summary>
public sealed class CChangedItemPacket
{
    public long item_idx;
    public long hero_idx;
}

/// <summary>A symbol of the scanner and what it pays.</summary>
public sealed class ScanSymbolPacket
{
    public int symbol_id;
    public int payout;
}

/// <summary>A product of the shop that sells for resources.</summary>
public sealed class CProductPacket : CAbstractDataPacket
{
    public long idx;
    public string name = "";
    public int icon_index;
    public int purchase_type;
    public int purchase_qty;
    public int payment_type;
    public int payment_qty;
    public bool is_hot;
}

/// <summary>A squad skill of the player.</summary>
public sealed class CUserSquadSkillPacket : CAbstractDataPacket
{
    public long sskill_idx;
    public int sskill_id;
    public int level;
    public bool unlock;
}
