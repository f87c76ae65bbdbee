namespace Kav.MockServer.Records;

/// <summary>An owned hero.</summary>
public sealed class MockUserHero
{
    public long hero_idx;
    public long useridx;
    public int hero_id;
    public string name = "";
    public int level;
    public int zodiac;

    public CUserHeroPacket ToPacket() => new() { hero_idx = hero_idx, hero_id = hero_id, name = name, level = level, zodiac = zodiac };
}

/// <summary>An owned piece of hero gear.</summary>
public sealed class MockUserHeroGear
{
    public long hgear_idx;
    public long useridx;
    public int hgear_id;
    public int group_id;
    public long hero_idx;
    public int category;
    public int level;
    public bool locked;
    public MockFunctionFactor[] main_opts = [];

    public CUserHeroGearPacket ToPacket() => new()
    {
        hgear_idx = hgear_idx,
        hgear_id = hgear_id,
        group_id = group_id,
        hero_idx = hero_idx,
        category = category,
        level = level,
        locked = locked,
        main_options = Array.ConvertAll(main_opts, option => option.ToPacket()),
    };
}

/// <summary>One stat line of a gear.</summary>
public sealed class MockFunctionFactor
{
    public string key = "";
    public float value;

    public CFunctionFactorPacket ToPacket() => new() { key = key, value = value };
}

/// <summary>An owned persona, with the six factors that its link to a hero gives.</summary>
public sealed class MockUserPersona
{
    public long persona_idx;
    public long useridx;
    public int persona_id;
    public long hero_idx;
    public int level;
    public int pieces;
    public int zodiac;
    public int zodiac_back;
    public bool is_zodiac_changed;
    public int[] synergy_buff = [];

    public CUserPersonaPacket ToPacket() => new()
    {
        persona_idx = persona_idx,
        persona_id = persona_id,
        hero_idx = hero_idx,
        level = level,
        pieces = pieces,
        zodiac = zodiac,
        zodiac_back = zodiac_back,
        is_zodiac_changed = is_zodiac_changed,
        synergy_buff = [.. synergy_buff],
    };

    public CMountUserPersonaPacket ToMountPacket() =>
        new() { persona_idx = persona_idx, hero_idx = hero_idx, synergy_buff = [.. synergy_buff] };
}

/// <summary>A skill of an owned persona.</summary>
public sealed class MockUserPersonaSkill
{
    public long pskill_idx;
    public long useridx;
    public int pskill_id;
    public int group_id;
    public long persona_idx;
    public int level;

    public CUserPersonaSkillPacket ToPacket() =>
        new() { pskill_idx = pskill_idx, pskill_id = pskill_id, group_id = group_id, persona_idx = persona_idx, level = level };
}

/// <summary>The gear of an owned persona.</summary>
public sealed class MockUserPersonaGear
{
    public long pgear_idx;
    public long useridx;
    public int pgear_id;
    public int group_id;
    public long persona_idx;
    public int grade;

    public CUserPersonaGearPacket ToPacket() =>
        new() { pgear_idx = pgear_idx, pgear_id = pgear_id, group_id = group_id, persona_idx = persona_idx, grade = grade };
}

/// <summary>A skill of the whole squad; the offline game hands none out.</summary>
public sealed class MockUserSquadSkill
{
    public long sskill_idx;
    public long useridx;
    public int sskill_id;
    public int level;
    public bool unlock;
}

/// <summary>A squad: five hero slots, 0 for an empty one.</summary>
public sealed class MockUserFormation
{
    public long formation_idx;
    public long useridx;
    public long[] heroes_idx = new long[Limits.SquadSize];
    public long sskill_idx;

    public CUserFormationPacket ToPacket() =>
        new() { formation_idx = formation_idx, useridx = useridx, heroes_idx = [.. heroes_idx], sskill_idx = sskill_idx };
}

/// <summary>A stack of one material.</summary>
public sealed class MockUserMaterialItem
{
    public int item_id;
    public long useridx;
    public long quantity;

    public CUserMaterialItemPacket ToPacket() => new() { item_id = item_id, quantity = quantity };
}
