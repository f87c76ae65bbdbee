using static Kav.Data.ELEMENT_TYPE_12;

namespace Kav.Battle.Rules;

/// <summary>The element wheel: fire beats wind, wind water, water fire; light and darkness beat each other.</summary>
public static class ELEMENT_TYPE_UTIL
{
    public static bool Beats(ELEMENT_TYPE_12 attacker, ELEMENT_TYPE_12 target) =>
        (attacker, target) is (FIRE, WIND) or (WIND, WATER) or (WATER, FIRE) or (LIGHT, DARKNESS) or (DARKNESS, LIGHT);

    /// <summary>The name of its colour, its sign and its ground.</summary>
    public static string Word(this ELEMENT_TYPE_12 element) =>
        element switch { FIRE => "fire", WATER => "water", WIND => "wind", DARKNESS => "dark", _ => "light" };

    /// <summary>What a blow of one element is worth against another, in ten-thousandths.</summary>
    public static int CompareWeakOrStrongRatio(ELEMENT_TYPE_12 attacker, ELEMENT_TYPE_12 target)
    {
        var config = Tables.BattleConfigTable.Data;

        if (Beats(attacker, target))
            return config.const_beneficial_el;

        return Beats(target, attacker) ? config.const_weakness_el : config.const_identical_el;
    }
}
