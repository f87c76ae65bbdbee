using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

public sealed class CLabSoulDiveCharacterDetailsInfoPopupConfig : CLabDetailsInfoPopupConfig;

public sealed class CLabSoulDivePersonaDetailsInfoPopupConfig : CLabSoulDiveDetailsInfoPopupConfig
{
    /// <summary>The cells of the page's scroller, through which the arrows browse.</summary>
    public List<CLabPersonaListCellPresenter> personas = [];
}

public interface ILabSoulDiveCharacterDetailsInfoPopupView : ILabDetailsInfoPopupView
{
    /// <param name="basis">Whom the stats are held against, if anybody.</param>
    void Show(LabActor actor, LabActor? basis);
}

public interface ILabSoulDivePersonaDetailsInfoPopupView : ILabSoulDiveCharacterDetailsInfoPopupView
{
    Observable<Unit> OnClickPrevAsObservable();

    Observable<Unit> OnClickNextAsObservable();
}

public class CLabSoulDiveCharacterDetailsInfoPopupView : CLabDetailsInfoPopupView, ILabSoulDiveCharacterDetailsInfoPopupView
{
    [Child("trs_Cell")]
    private ILabHeroListCellView m_CellTemplate = null!;

    private SkillPair trs_Skills = null!;

    public void Show(LabActor actor, LabActor? basis)
    {
        var stats = actor.Stats();
        var before = basis?.Stats() ?? stats;

        m_CellTemplate.Show(actor);
        trs_Skills.Show(actor);
        Rows.ShowExactly(category => stats[category]);
        Rows.ForAll(row => row.Value.Change = StatChange.IfAny(before[row.Key], stats[row.Key]));
    }
}

public sealed class CLabSoulDivePersonaDetailsInfoPopupView
    : CLabSoulDiveCharacterDetailsInfoPopupView, ILabSoulDivePersonaDetailsInfoPopupView
{
    [Child("btn_POP_Prev")]
    private Button m_PrevButton = null!;

    [Child("btn_POP_Next")]
    private Button m_NextButton = null!;

    public Observable<Unit> OnClickPrevAsObservable() => m_PrevButton.Clicked;

    public Observable<Unit> OnClickNextAsObservable() => m_NextButton.Clicked;
}

/// <summary>One side of the soul dive's comparison: a hero or persona with power, main stats and skills.</summary>
public sealed class CLabSoulDiveCharacterDetailsInfoPopupPresenter : CPopupPresenter<ILabSoulDiveCharacterDetailsInfoPopupView>
{
    public void Setup()
    {
        if (GetConfig<CLabSoulDiveCharacterDetailsInfoPopupConfig>().Actor is { } actor)
            View.Show(actor, basis: null);
    }
}

/// <summary>The candidate in the soul dive's comparison, held against the hero's persona, with arrows to the other candidates.</summary>
public sealed class CLabSoulDivePersonaDetailsInfoPopupPresenter : CPopupPresenter<ILabSoulDivePersonaDetailsInfoPopupView>
{
    private CLabSoulDivePersonaDetailsInfoPopupConfig Pair => GetConfig<CLabSoulDivePersonaDetailsInfoPopupConfig>();

    public void Setup()
    {
        var ring = new ActorRing(Pair.personas.Select(cell => cell.PersonaIdx), Pair.personaIdx);

        // "Next" is the left arrow, and leads to the entry before.
        ClearDisposable();
        View.OnClickNextAsObservable().Subscribe(_ => Browse(ring.Step(-1))).AddTo(this);
        View.OnClickPrevAsObservable().Subscribe(_ => Browse(ring.Step(1))).AddTo(this);
        UpdateData();
    }

    public void UpdateData()
    {
        if (LabActor.Find(ACTOR_TYPE.PERSONA, Pair.personaIdx) is { } persona)
            View.Show(persona, Pair.Compares ? LabActor.Find(ACTOR_TYPE.PERSONA, Pair.targetPersonaIdx) : null);
    }

    private void Browse(long personaIdx)
    {
        var page = Object.InParents<CLabSoulDiveDetailPanelPresenter>()!;

        page.UpdateTaegetPersona = Pair.personaIdx = personaIdx;
        page.View.GetDetailStatWindow.Config = Pair;
        page.View.GetDetailStatWindow.Setup();
        UpdateData();
    }
}
