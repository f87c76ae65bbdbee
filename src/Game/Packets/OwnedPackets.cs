namespace Kav.Packets;

/// <summary>An owned hero.</summary>
public sealed class CUserHeroPacket : CAbstractDataPacket
{
    public long hero_idx;
    public int hero_id;
    public string name = "";
    public int level;
    public int zodiac;
}

/// <summary>An owned piece of hero gear; its hero is -1 while nobody wears it.</summary>
public sealed class CUserHeroGearPacket : CAbstractDataPacket
{
    public long hgear_idx;
    public int hgear_id;
    public int group_id;
    public long hero_idx;
    public int category;
    public int level;
    public bool locked;
    public CFunctionFactorPacket[] main_options = [];
}

/// <summary>An owned persona; its hero is -1 while it is linked to nobody.</summary>
public sealed class CUserPersonaPacket : CAbstractDataPacket
{
    public long persona_idx;
    public int persona_id;
    public long hero_idx;
    public int level;
    public int pieces;
    public int zodiac;
    public int zodiac_back;
    public bool is_zodiac_changed;
    public int[]? synergy_buff;
}

/// <summary>A skill of an owned persona.</summary>
public sealed class CUserPersonaSkillPacket : CAbstractDataPacket
{
    public long pskill_idx;
    public int pskill_id;
    public int group_id;
    public long persona_idx;
    public int level;
}

/// <summary>The gear of an owned persona.</summary>
public sealed class CUserPersonaGearPacket : CAbstractDataPacket
{
    public long pgear_idx;
    public int pgear_id;
    public int group_id;
    public long persona_idx;
    public int grade;
}

/// <summary>A squad: its heroes in slot order, 0 for an empty slot.</summary>
public sealed class CUserFormationPacket : CAbstractDataPacket
{
    public long formation_idx;
    public long useridx;
    public long[] heroes_idx = [];
    public long sskill_idx;
}

/// <summary>A stack of one material.</summary>
public sealed class CUserMaterialItemPacket : CAbstractDataPacket
{
    public int item_id;
    public long quantity;
}

/// <summary>A persona that was linked to a hero or taken off one.</summary>
public sealed class CMountUserPersonaPacket
{
    public long persona_idx;
    public long hero_idx;
    public int[] synergy_buff = [];
}

/// <summary>A gear that was put on or taken off.</summary>
public sealed class CMountUserHeroGearPacket
{
    public long hgear_idx;
    public long hero_idx;
}

/// <summary>A persona won in a battle.</summary>
public sealed class CGachaPersonaPacket : CAbstractDataPacket
{
    public long persona_idx;
    public int persona_id;
    public long hero_idx;
    public int level;
    public int pieces;
    public bool is_new;
    public int zodiac;

    /// <summary>The stack that grew instead, when the persona was owned already.</summary>
    public CUserMaterialItemPacket? item_data;
}

/// <summary>A gear won in a battle.</summary>
public sealed class CGachaHeroGearPacket : CAbstractDataPacket
{
    public long hgear_idx;
    public int hgear_id;
    public int category;
    public int level;
    public bool is_new;
}
