using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>Whose stats the stat window shows.</summary>
public class CLabDetailsInfoPopupConfig : CPopupConfig
{
    public ACTOR_TYPE Target = ACTOR_TYPE.HERO;
    public long ActorIdx = -1;

    /// <summary>
    /// The actor that is shown. Null for an index that the player does not own, and for what is neither hero nor persona.
    /// </summary>
    public LabActor? Actor => Target is ACTOR_TYPE.HERO or ACTOR_TYPE.PERSONA ? LabActor.Find(Target, ActorIdx) : null;
}

public interface ILabDetailsInfoPopupView : IPopupView
{
    Dictionary<STAT_CATEGORY_TYPE, StatRow> Rows { get; }
}

public class CLabDetailsInfoPopupView : CPopupView, ILabDetailsInfoPopupView
{
    [Child("grp_Stat")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _rows = null!;

    public Dictionary<STAT_CATEGORY_TYPE, StatRow> Rows => _rows;
}

/// <summary>The window on a hero's or persona's page with the lesser stats, each beside its multiplier.</summary>
public sealed class CLabDetailsInfoPopupPresenter : CPopupPresenter<ILabDetailsInfoPopupView>
{
    /// <exception cref="KeyNotFoundException">The player does not own whom the config names; the window keeps its texts.</exception>
    public void Setup()
    {
        var config = GetConfig<CLabDetailsInfoPopupConfig>();
        var stats = new DetailedStats(config.Actor ?? throw new KeyNotFoundException(
            $"{(config.Target == ACTOR_TYPE.PERSONA ? "Persona" : "Hero")}Idx {config.ActorIdx} not exists.."));

        CLogger.Log($"### Stat Target: {config.Target}");
        View.Rows.ShowExactly(category => stats[category]);
        View.Rows.ForAll(row => row.Value.Change = stats.MultiplierText(row.Key));
    }
}

/// <summary>Filling all rows of a window with numbers that keep their decimals.</summary>
public static class ExactStatSheet
{
    public static void ShowExactly(this Dictionary<STAT_CATEGORY_TYPE, StatRow> rows, Func<STAT_CATEGORY_TYPE, float> value) =>
        rows.ForAll(row => row.Value.Number = DetailedStats.Text(row.Key, value(row.Key)));
}
