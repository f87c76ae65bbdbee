namespace Kav.Features.Lab.Rules;

/// <summary>Which links stand in the way of a new one.</summary>
public enum SOUL_DIVE_STATUS
{
    /// <summary>Both are free.</summary>
    NONE,

    /// <summary>Both have another partner.</summary>
    INTERACTION,

    /// <summary>The hero has another persona.</summary>
    PERSONA,

    /// <summary>The persona has another hero.</summary>
    HERO,

    /// <summary>The two are linked to each other already.</summary>
    SOULDIVED,
}

/// <summary>What linking a persona to a hero would undo, and what it would bring.</summary>
public static class SoulLink
{
    public const int MostStars = 5;

    private const float FactorPerPercent = 100;
    private const float NeutralPercent = 100;

    private static CUserInfo User => CUserInfo.Instance;

    public static SOUL_DIVE_STATUS Status(CUserHeroVO hero, CUserPersonaVO persona) =>
        (hero.HasPersona, IsFree: persona.HeroIdx == CUserInfo.NoHero) switch
        {
            _ when persona.HeroIdx == hero.HeroIdx => SOUL_DIVE_STATUS.SOULDIVED,
            (false, true) => SOUL_DIVE_STATUS.NONE,
            (false, false) => SOUL_DIVE_STATUS.HERO,
            (true, true) => SOUL_DIVE_STATUS.PERSONA,
            (true, false) => SOUL_DIVE_STATUS.INTERACTION,
        };

    /// <summary>The key of what the player is asked first; null if the link undoes nothing.</summary>
    public static string? Question(SOUL_DIVE_STATUS status) => status switch
    {
        SOUL_DIVE_STATUS.INTERACTION => "MSG_SOULDIVE_BOTHCHANGE_EQUIP",
        SOUL_DIVE_STATUS.PERSONA => "MSG_SOULDIVE_ANOTHERPERSONA_EQUIP",
        SOUL_DIVE_STATUS.HERO => "MSG_SOULDIVE_ANOTHERHERO_EQUIP",
        _ => null,
    };

    /// <summary>The hero's own persona, else the strongest free one, else the strongest of all.</summary>
    public static CUserPersonaVO? Proposal(long heroIdx) => User.GetUserPersonaByHeroIdx(heroIdx)
        ?? LabOrder.Personas().OrderByDescending(persona => persona.HeroIdx == CUserInfo.NoHero).FirstOrDefault();

    /// <summary>How well the signs and roles of a pair go together: one to five stars, and the percent that attack gains.</summary>
    public static (int Stars, float Percent) Bond(CUserHeroVO hero, CUserPersonaVO persona) =>
        Bond(hero, persona, (ZODIAC_TYPE)persona.Zodiac);

    /// <summary>The same, if the persona had that sign.</summary>
    public static (int Stars, float Percent) Bond(CUserHeroVO hero, CUserPersonaVO persona, ZODIAC_TYPE zodiac)
    {
        var factor = Synergy.Of(persona.PersonaId, (int)zodiac, hero.HeroId, hero.Zodiac)[0];
        var (signs, roles) = (Tables.ZodiacLevelTable.Values, Tables.ClassLevelTable.Values);
        var percent = factor / FactorPerPercent;
        var worst = Combined(signs.Min(level => level.atk), roles.Min(level => level.atk));
        var best = Combined(signs.Max(level => level.atk), roles.Max(level => level.atk));
        var share = best > worst ? Math.Clamp((percent - worst) / (best - worst), 0, 1) : 0;

        return (1 + (int)MathF.Round(share * (MostStars - 1)), percent - NeutralPercent);

        static float Combined(int sign, int role) => sign / FactorPerPercent * (role / FactorPerPercent) / NeutralPercent;
    }

    public static string BondText(float percent) => Words.Of("SOULDIVE_BOND", $"{percent:+0.##;-0.##;+0}");
}
