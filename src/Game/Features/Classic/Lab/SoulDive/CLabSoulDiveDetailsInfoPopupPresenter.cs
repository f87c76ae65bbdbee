using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>A hero with a candidate, and the present link that the pair is held against.</summary>
public class CLabSoulDiveDetailsInfoPopupConfig : CPopupConfig
{
    public long heroIdx = -1;

    /// <summary>The candidate; -1 for none.</summary>
    public long personaIdx = -1;

    /// <summary>The hero's present persona; 0 for none.</summary>
    public long targetPersonaIdx;

    /// <summary>The totals of the hero with that persona.</summary>
    public Dictionary<STAT_CATEGORY_TYPE, float>? targeTotalStat;

    /// <summary>There is a present persona, and it is not the candidate.</summary>
    public bool Compares => targetPersonaIdx != 0 && targetPersonaIdx != personaIdx;
}

public interface ILabSoulDiveDetailsInfoPopupView : ILabDetailsInfoPopupView;

public sealed class CLabSoulDiveDetailsInfoPopupView : CLabDetailsInfoPopupView, ILabSoulDiveDetailsInfoPopupView;

/// <summary>The totals of a hero with a candidate, each with what linking the two would change, in whole numbers.</summary>
public sealed class CLabSoulDiveDetailsInfoPopupPresenter : CPopupPresenter<ILabSoulDiveDetailsInfoPopupView>
{
    public void Setup()
    {
        var (config, user) = (GetConfig<CLabSoulDiveDetailsInfoPopupConfig>(), CUserInfo.Instance);
        var hero = user.GetUserHero(config.heroIdx) ?? throw new KeyNotFoundException($"HeroIdx {config.heroIdx} not exists..");
        var totals = DetailedStats.Totals(hero, user.GetUserPersona(config.personaIdx));
        var before = (config.Compares ? config.targeTotalStat : null) ?? totals;

        View.Rows.ShowExactly(category => totals[category]);
        View.Rows.ForAll(row => row.Value.Change = StatChange.IfAnyRounded(before[row.Key], totals[row.Key]));
    }
}
