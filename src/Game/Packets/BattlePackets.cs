namespace Kav.Packets;

/// <summary>How the squad measured up on a stage: the yardstick for later stages.</summary>
public sealed class CBattlePivotDataParameterPacket : CAbstractDataPacket
{
    public int stage_id;
    public float pivot_row_atk;
    public float pivot_row_def;
    public float pivot_row_acc;
    public float pivot_row_eva;

    /// <summary>Whether the battle gave numbers by which another can be foretold.</summary>
    public bool IsMeasured() => pivot_row_atk > 0 && pivot_row_def > 0 && pivot_row_acc > 0
        && float.IsFinite(pivot_row_atk + pivot_row_def + pivot_row_acc + pivot_row_eva);
}

/// <summary>How many of one monster fell in a battle.</summary>
public sealed class CBattleKilledMonstersPacket
{
    public int monster_id;
    public int count;
}

/// <summary>What one hero dealt, took and healed in a battle.</summary>
public sealed class CBattleHeroStatisticReportPacket
{
    public int heroIdx;
    public int remainingHP;
    public int givDmgSum;
    public int gotDmgSum;
    public int givHealSum;
}

/// <summary>One of the player's best squads; an empty slot has no pair.</summary>
public sealed class CBattleSquadPacket
{
    public CActorPairPacket?[] actor_pair_list = [];
    public int battle_score;
    public string stage_no = "";
}

/// <summary>A hero with its persona, at the levels they fought with.</summary>
public sealed class CActorPairPacket
{
    public long hero_idx;
    public int hero_level;
    public long persona_idx;
    public int persona_level;
}
