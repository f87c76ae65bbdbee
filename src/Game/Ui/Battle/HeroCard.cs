using Kav.Battle.Units;

namespace Kav.Ui.Battle;

public enum HPState
{
    Invalid,
    Normal,
    Critical,
    Death,
}

/// <summary>What the large and the small hero card show in the same way.</summary>
internal static class HeroCard
{
    private const float CriticalShare = 0.3f;
    private const float ShadowSpeed = 0.5f;
    private const float EaseSpeed = 20;
    private const float Faded = 0.3f;
    private const float FallenLight = 0.6f;

    /// <summary>How much of the way to its aim a card goes in this frame.</summary>
    public static float Ease => Math.Min(Time.UnscaledDelta * EaseSpeed, 1);

    public static bool IsReady(CharacterEntity? hero) =>
        hero is { IsAlive: true, activeSkillArr: [var skill, ..] } && skill.IsCooltimeConditionSatisfy();

    public static float AutoSkillWait(CharacterEntity hero) => hero.autoSkillArr is [var auto, ..] ? auto.CooltimeRatioReverse : 0;

    public static void Fade(UiGroup card, bool isFaded) => card.Alpha = card.Dim = float.Lerp(card.Alpha, isFaded ? Faded : 1, Ease);

    /// <summary>The shadow trails behind, so that the size of a blow is seen.</summary>
    public static HPState ShowHealth(CharacterEntity hero, Image gauge, Image shadow)
    {
        var health = gauge.Amount = hero.CurrentHPPerc;
        shadow.Amount = Math.Max(health, shadow.Amount - ShadowSpeed * Time.UnscaledDelta);
        return health <= 0 ? HPState.Death : health <= CriticalShare ? HPState.Critical : HPState.Normal;
    }

    public static void Dress(UiRect card, Image gauge, HPState state)
    {
        var look = card.Object.GetOrAdd<UiGroup>();
        (look.Grey, look.Dim) = state == HPState.Death ? (1f, FallenLight) : (0f, 1f);
        gauge.Color = Theme.Current.Color(state == HPState.Normal ? "good" : "bad");
    }
}
