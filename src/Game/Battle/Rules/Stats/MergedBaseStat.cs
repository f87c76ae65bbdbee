/*
 * Adds up the speed, size, aggro and sight columns of the given rows once, in the constructor, so
 * a change of persona needs a new object.
 */
namespace Kav.Battle.Rules;

/// <summary>Speeds, size and sight of a fighter: the sum over its own row and its persona's.</summary>
public sealed class MergedBaseStat
{
    public int aggro_weight;
    public int collider_radius;
    public float move_ani_spd;
    public float move_phy_spd;
    public float grp_move_ani_spd;
    public float grp_move_phy_spd;
    public float atk_ani_spd;
    public float target_sc;

    /// <summary>
    /// Takes one row for a fighter alone or two with a persona: collider_radius 40 and 5 give 45.
    /// Without rows the fields stay 0.
    /// </summary>
    public MergedBaseStat(params ReadOnlySpan<ActorBasicTableData> rows)
    {
        foreach (var row in rows)
        {
            aggro_weight += row.aggro_weight;
            collider_radius += row.collider_radius;
            move_ani_spd += row.move_ani_spd;
            move_phy_spd += row.move_phy_spd;
            grp_move_ani_spd += row.grp_move_ani_spd;
            grp_move_phy_spd += row.grp_move_phy_spd;
            atk_ani_spd += row.atk_ani_spd;
            target_sc += row.target_sc;
        }
    }
}
