using Engine.Animation;

namespace Kav.Features.Classic.Lab;

public interface ISoulDiveCellView
{
    int Power { set; }

    CLabHeroListCellPresenter HeroCell { get; }

    CLabPersonaListCellPresenter PersonaCell { get; }

    bool EmptyPersona { set; }

    void PlaySoulDiveEffect();

    Observable<Unit> OnClickCellAsObservable();
}

public sealed class CSoulDiveCellView : View, ISoulDiveCellView
{
    [Child("btn_Pair")]
    private Button m_SoulDiveCellButton = null!;

    [Child("txt_PairPower")]
    private Label m_PowerText = null!;

    [Child("trs_Hero")]
    private CLabHeroListCellPresenter m_HeroCellTemplate = null!;

    [Child("trs_Persona")]
    private CLabPersonaListCellPresenter m_PersonaCellTemplate = null!;

    [Child("trs_NoPersona")]
    private SceneObject m_EmptyPersonaUI = null!;

    public int Power { set => m_PowerText.SetAmount(value); }

    public CLabHeroListCellPresenter HeroCell => m_HeroCellTemplate;

    public CLabPersonaListCellPresenter PersonaCell => m_PersonaCellTemplate;

    public bool EmptyPersona
    {
        set
        {
            m_EmptyPersonaUI.SetActive(value);
            m_PersonaCellTemplate.SetActive(!value);
            m_SoulDiveAnimator.Play("idle");
        }
    }

    private Animator m_SoulDiveAnimator => Object.Get<Animator>()!;

    public void PlaySoulDiveEffect() => m_SoulDiveAnimator.Play("frame_loop");

    public Observable<Unit> OnClickCellAsObservable() => m_SoulDiveCellButton.Clicked;
}

/// <summary>A hero beside their persona or the empty place for one, above the power of both.</summary>
public sealed class CSoulDiveCellPresenter : Presenter<ISoulDiveCellView>
{
    private CUserHeroVO m_CurrentVO = null!;

    public long GetHeroIndex => m_CurrentVO.HeroIdx;

    public void Setup(CUserHeroVO hero)
    {
        ClearDisposable();
        m_CurrentVO = hero;
        UpdateData();
    }

    public Observable<long> ObserveClickCell() => View.OnClickCellAsObservable().Select(_ => GetHeroIndex);

    public void UpdateData()
    {
        var persona = CUserInfo.Instance.GetUserPersonaByHeroIdx(GetHeroIndex);

        View.HeroCell.Setup(m_CurrentVO);
        (View.EmptyPersona, View.Power) = (persona is null, m_CurrentVO.GetPower());

        if (persona is not null)
            View.PersonaCell.Setup(persona, CUserInfo.NoHero);
    }

    public void SetPlaySoulDiveEffect() => View.PlaySoulDiveEffect();
}
