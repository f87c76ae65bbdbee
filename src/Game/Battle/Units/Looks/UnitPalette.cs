using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Battle.Units.Looks;

/// <summary>Tells friend from foe and small fry from champion, on the ring under a unit and the bar above it.</summary>
internal static class UnitPalette
{
    private const float RingMargin = 0.12f;

    public static void Dress(GroundShape ring, CharacterEntity unit)
    {
        ring.Kind = unit.IsHero ? GroundShapeKind.TeamRing : GroundShapeKind.FoeRing;
        ring.Radius = unit.col.Radius + RingMargin;
        ring.Color = unit.side == SideType.Ally ? BattlePalette.Friend : BattlePalette.Foe.WithAlpha(0.7f);
        ring.Fill = unit.CurrentHPPerc;
    }

    public static void Dress(HealthBar bar, CharacterEntity unit)
    {
        bar.Color = unit.side == SideType.Ally ? BattlePalette.Friend : BattlePalette.Foe;
        bar.GemColor = unit.Look.ElementColor;

        bar.Grade = unit.Row.grade switch
        {
            MONSTER_GRADE_TYPE_12.RNORMAL => 1,
            MONSTER_GRADE_TYPE_12.ELITE => 2,
            MONSTER_GRADE_TYPE_12.NAMED => 3,
            MONSTER_GRADE_TYPE_12.BOSS => 4,
            _ => 0,
        };
    }
}
