using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using static Kav.Features.Lobby.SelectedIndex;

namespace Kav.Features.Draws.Rules;

/// <summary>Which draw Dwindle suggests to a player who comes to the fabricator.</summary>
public static class DrawSuggestion
{
    private const int Ten = 10;

    /// <param name="wish">The single draw of the kind for which another screen has sent the player here.</param>
    /// <param name="goal">What the last scan has made affordable.</param>
    /// <param name="mayOfferHero">A hero is suggested only where nothing else is.</param>
    public static SelectedIndex Choose(DrawOffers offers, SelectedIndex wish, GrowthGoalProduceInfo? goal, bool mayOfferHero)
    {
        var draw = ForWish(offers, wish) is not None and var wished ? wished : ForGoal(goal);

        if (draw != None && !(draw.IsGear && offers.StateOf(draw) == OfferState.Unavailable))
            return draw;

        return mayOfferHero && offers.IsHeroCollectable && offers.CanDraw(Hero) ? Hero : None;
    }

    private static SelectedIndex ForWish(DrawOffers offers, SelectedIndex wish) => wish switch
    {
        Persona1 => Array.Find([Persona10, Persona1], offers.CanDraw),
        Equipment1 => Array.Find([Equipment10, Equipment1], offers.CanDraw),
        _ => None,
    };

    private static SelectedIndex ForGoal(GrowthGoalProduceInfo? goal) => goal is not { qty: >= 1 } ? None : goal.type switch
    {
        (long)USER_RESOURCE_TYPE_12.EquipBoxes => goal.qty >= Ten ? Equipment10 : Equipment1,
        (long)USER_RESOURCE_TYPE_12.SpecialPieces => goal.qty >= Ten ? Persona10 : Persona1,
        _ => None,
    };
}
