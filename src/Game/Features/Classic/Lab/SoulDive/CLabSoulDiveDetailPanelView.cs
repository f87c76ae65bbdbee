using Engine.Hosting;
using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

public interface ILabSoulDiveDetailPanelView
{
    Carousel SpaceScroll { get; }

    int TotalPower { set; }

    ELEMENT_TYPE_12 CenterElement { set; }

    bool DisabledSoulDive { set; }

    bool OpenDetailStatWindow { get; set; }

    /// <summary>The candidate's level against that of the hero's persona; empty for no difference.</summary>
    string CompareLevel { set; }

    string ComparePower { set; }

    CLabSoulDiveDetailsInfoPopupPresenter GetDetailStatWindow { get; }

    CLabSoulDiveCharacterDetailsInfoPopupPresenter HeroWindow { get; }

    CLabSoulDivePersonaDetailsInfoPopupPresenter PersonaWindow { get; }

    Observable<Unit> OnClickSoulDiveAsObservable();

    Observable<Unit> OnClickDisabledSoulDiveAsObservable();

    Observable<Unit> OnClickDetailStatAsObservable();

    Observable<Unit> OnClickCloseDetailStatAsObservable();

    /// <summary>Shows so many cells in the scroller, and answers them.</summary>
    List<CLabPersonaListCellPresenter> PersonaCells(int count);

    void Show(LabActor hero, LabActor persona);

    void PlaySoulDiveEffect(SOUL_DIVE_ANIMATION_STATUS status);
}

public sealed class CLabSoulDiveDetailPanelView : CBelowHudPanelView, ILabSoulDiveDetailPanelView, IStoryKeys
{
    [Child("snap_Personas")]
    private Carousel m_SpaceScroll = null!;

    [Child("stm_Candidate")]
    private SceneObject m_PersonaCellTemplate = null!;

    [Child("txt_TotalPower")]
    private Label m_TotalPowerText = null!;

    [Child("btn_Link")]
    private Button m_SoulDiveButton = null!;

    [Child("btn_Link_Off")]
    private Button m_SoulDiveDisabledButton = null!;

    [Child("sp_Emblem")]
    private Image m_CenterElementImage = null!;

    [Child("btn_Detail")]
    private Button m_DetailStatButton = null!;

    [Child("btn_CloseDetail")]
    private Button m_CloseDetailStatButton = null!;

    [Child("trs_Details")]
    private SceneObject m_BgUI = null!;

    [Child("trs_Totals")]
    private CLabSoulDiveDetailsInfoPopupPresenter m_DetailStatWindow = null!;

    [Child("trs_HeroWindow")]
    private CLabSoulDiveCharacterDetailsInfoPopupPresenter m_HeroDetailInfoWindow = null!;

    [Child("trs_PersonaWindow")]
    private CLabSoulDivePersonaDetailsInfoPopupPresenter m_PersonaDetailInfoWindow = null!;

    [Child("txt_CompareLevel")]
    private Label m_CompareLevelText = null!;

    [Child("txt_ComparePower")]
    private Label m_ComparePowerText = null!;

    private LinkLight trs_Link = null!;
    private Image sp_EmblemSign = null!;
    private SceneObject trs_Controls = null!;
    private ActorShowcase trs_HeroShowcase = null!;
    private ActorShowcase trs_PersonaShowcase = null!;
    private ActorFacts trs_HeroPlate = null!;
    private ActorFacts trs_PersonaPlate = null!;

    public Carousel SpaceScroll => m_SpaceScroll;

    public int TotalPower { set => m_TotalPowerText.SetAmount(value); }

    public ELEMENT_TYPE_12 CenterElement
    {
        set => (m_CenterElementImage.Color, sp_EmblemSign.Picture) =
            (Theme.Current.Color(value.Word()), CLabUtils.LabAtlas.GetSprite(value.Word()));
    }

    public bool DisabledSoulDive
    {
        set
        {
            m_SoulDiveButton.SetActive(!value);
            m_SoulDiveDisabledButton.SetActive(value);
        }
    }

    public bool OpenDetailStatWindow
    {
        get => m_BgUI.ActiveSelf;
        set
        {
            m_BgUI.SetActive(value);
            trs_Controls.SetActive(!value);
        }
    }

    public string CompareLevel { set => m_CompareLevelText.Text = value; }

    public string ComparePower { set => m_ComparePowerText.Text = value; }

    public CLabSoulDiveDetailsInfoPopupPresenter GetDetailStatWindow => m_DetailStatWindow;

    public CLabSoulDiveCharacterDetailsInfoPopupPresenter HeroWindow => m_HeroDetailInfoWindow;

    public CLabSoulDivePersonaDetailsInfoPopupPresenter PersonaWindow => m_PersonaDetailInfoWindow;

    public Observable<Unit> OnClickSoulDiveAsObservable() => m_SoulDiveButton.Clicked;

    public Observable<Unit> OnClickDisabledSoulDiveAsObservable() => m_SoulDiveDisabledButton.Clicked;

    public Observable<Unit> OnClickDetailStatAsObservable() => m_DetailStatButton.Clicked;

    public Observable<Unit> OnClickCloseDetailStatAsObservable() => m_CloseDetailStatButton.Clicked;

    public List<CLabPersonaListCellPresenter> PersonaCells(int count) =>
        m_PersonaCellTemplate.ShowCells<CLabPersonaListCellPresenter>(count);

    public void Show(LabActor hero, LabActor persona)
    {
        trs_HeroShowcase.Show(hero);
        trs_HeroPlate.Show(hero);
        trs_PersonaShowcase.Show(persona);
        trs_PersonaPlate.Show(persona);
    }

    public void PlaySoulDiveEffect(SOUL_DIVE_ANIMATION_STATUS status)
    {
        trs_Link.Play(status);

        if (status == SOUL_DIVE_ANIMATION_STATUS.CONNECT)
            trs_Link.PlayGageEffect().Forget();
    }

    // The back key closes the comparison, and not the page.
    bool IStoryKeys.TryUse(Key key)
    {
        if (key != Key.Escape || Sight.OpenPoint(m_CloseDetailStatButton.Object) is null)
            return false;

        m_CloseDetailStatButton.Click();
        return true;
    }

    /// <summary>The template calls it when the beam has reached the middle.</summary>
    [TemplateMember]
    public void OnConnected()
    {
        trs_HeroShowcase.Cheer();
        trs_PersonaShowcase.Cheer();
    }
}
