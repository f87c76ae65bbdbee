using static Kav.Data.ELEMENT_TYPE_12;

namespace Kav.Battle.Rules;

/// <summary>The element wheel: fire beats wind, wind water, water fire; light and darkness beat each other.</summary>
public static class ELEMENT_TYPE_UTIL
{
    /// <summary>The elements that a fighter can have, in the order of the stat factors and skill conditions that exist for each.</summary>
    public static IReadOnlyList<ELEMENT_TYPE_12> Elements => All;

    private static readonly ELEMENT_TYPE_12[] All = [FIRE, WATER, WIND, LIGHT, DARKNESS];

    /// <summary>The element's place in <see cref="Elements"/>, or -1 for a value that is none, such as "all".</summary>
    public static int Index(this ELEMENT_TYPE_12 element) => Array.IndexOf(All, element);

    public static bool Beats(ELEMENT_TYPE_12 attacker, ELEMENT_TYPE_12 target) =>
        (attacker, target) is (FIRE, WIND) or (WIND, WATER) or (WATER, FIRE) or (LIGHT, DARKNESS) or (DARKNESS, LIGHT);

    /// <summary>The name of its colour, its sign and its ground.</summary>
    public static string Word(this ELEMENT_TYPE_12 element) => element switch
    {
        FIRE => "fire",
        WATER => "water",
        WIND => "wind",
        LIGHT => "light",
        DARKNESS => "dark",
        _ => throw new ArgumentOutOfRangeException(nameof(element), element, "It is no element that a fighter can have."),
    };

    /// <summary>What a blow of one element is worth against another, in ten-thousandths.</summary>
    public static int CompareWeakOrStrongRatio(ELEMENT_TYPE_12 attacker, ELEMENT_TYPE_12 target)
    {
        var config = Tables.BattleConfigTable.Data;

        if (Beats(attacker, target))
            return config.const_beneficial_el;

        return Beats(target, attacker) ? config.const_weakness_el : config.const_identical_el;
    }
}
