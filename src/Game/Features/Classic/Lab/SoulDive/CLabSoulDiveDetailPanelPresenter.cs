using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public sealed class CLabSoulDiveDetailPanelConfig : CBelowHudPanelConfig
{
    public long heroIdx;
}

/// <summary>A hero before a scroller of the personas of their element. The one in its middle is the candidate for a link.</summary>
public sealed class CLabSoulDiveDetailPanelPresenter : CBelowHudPanelPresenter<ILabSoulDiveDetailPanelView>
{
    private CUserHeroVO m_CurrentHeroVO = null!;
    private CUserPersonaVO m_CurrentPersonaVO = null!;
    private List<CLabPersonaListCellPresenter> m_PersonaPresenterList = [];

    /// <summary>The persona that the scroller centres when the detail window closes.</summary>
    public long UpdateTaegetPersona { set => m_CurrentPersonaVO = User.GetUserPersona(value)!; }

    /// <summary>The totals of the hero with their present persona; null without one.</summary>
    public Dictionary<STAT_CATEGORY_TYPE, float>? TargetTotalStat =>
        m_SoulDivedPersonaVO is { } linked ? DetailedStats.Totals(m_CurrentHeroVO, linked) : null;

    private static CUserInfo User => CUserInfo.Instance;

    private long m_HeroIdx => m_CurrentHeroVO.HeroIdx;

    private long m_PersonaIdx => m_CurrentPersonaVO.PersonaIdx;

    private CUserPersonaVO? m_SoulDivedPersonaVO => User.GetUserPersonaByHeroIdx(m_HeroIdx);

    /// <summary>The player must own a persona of the hero's element.</summary>
    public static void Open(CLabSoulDiveDetailPanelConfig config) =>
        LabScreens.Instantiate<CLabSoulDiveDetailPanelPresenter>("UI_LabSoulDiveDetail").Setup(config);

    public void Setup(CLabSoulDiveDetailPanelConfig config)
    {
        LabScreens.Stack(BelowHudPanelTag.LabSoulDive, Object, "Soul Dive");
        ClearDisposable();
        m_CurrentHeroVO = User.GetUserHero(config.heroIdx)!;
        (View.OpenDetailStatWindow, View.CenterElement) = (false, m_CurrentHeroVO.Element);
        UpdatePersonaList(m_CurrentHeroVO.Element);
        UpdateData(0, isUpdate: false);

        View.SpaceScroll.Selected.Select(place => m_PersonaPresenterList[place].PersonaIdx).Where(idx => idx != m_PersonaIdx)
            .Subscribe(Centre).AddTo(this);

        User.ObserveUpdateUserHero.Where(hero => hero.HeroIdx == m_HeroIdx && !hero.HasPersona)
            .Subscribe(_ => UpdateData(0, false)).AddTo(this);
        User.ObserveUpdateUserPersona.Where(persona => persona.HeroIdx == m_HeroIdx).Subscribe(_ => UpdateData(0, true)).AddTo(this);

        View.OnClickSoulDiveAsObservable().Subscribe(_ => AskAndLink()).AddTo(this);
        View.OnClickDisabledSoulDiveAsObservable()
            .Subscribe(_ => CSystemMessagePopupPresenter.Open("SYSMSG_SOULDIVE_ALREADY_EQUIP")).AddTo(this);
        View.OnClickDetailStatAsObservable().Subscribe(_ => OpenDetails()).AddTo(this);
        View.OnClickCloseDetailStatAsObservable().Subscribe(_ => CloseDetails()).AddTo(this);
    }

    /// <summary>The hero's own persona is listed whatever its element, as other screens link across elements.</summary>
    public void UpdatePersonaList(ELEMENT_TYPE_12 element)
    {
        var personas = User.UserPersonas.Where(persona => persona.Element == element || persona.HeroIdx == m_HeroIdx).ToList();

        m_PersonaPresenterList = View.PersonaCells(personas.Count);
        View.SpaceScroll.Object.GetOrAdd<UiGroup>().TakesTouches = personas.Count > 1;

        foreach (var (place, cell) in m_PersonaPresenterList.Index())
        {
            cell.Setup(personas[place], CUserInfo.NoHero);
            cell.ObserveClickCell().Subscribe(_ => View.SpaceScroll.ScrollTo(place)).AddTo(cell);
        }
    }

    /// <param name="personaIdx">The candidate; with 0 the hero's own persona, else the first, whose power is not counted.</param>
    /// <param name="isUpdate">A link has just been made.</param>
    public void UpdateData(long personaIdx, bool isUpdate)
    {
        var linked = m_SoulDivedPersonaVO;
        var chosen = personaIdx == 0 ? linked : User.GetUserPersona(personaIdx);
        var candidate = m_CurrentPersonaVO = chosen ?? User.GetUserPersona(m_PersonaPresenterList[0].PersonaIdx)!;

        View.Show(LabActor.Of(m_CurrentHeroVO), LabActor.Of(candidate));
        View.TotalPower = m_CurrentHeroVO.GetPower(withPersona: false) + (chosen?.GetPower() ?? 0);
        View.DisabledSoulDive = candidate == linked;
        View.CompareLevel = StatChange.IfAny((linked ?? candidate).Level, candidate.Level);
        View.ComparePower = StatChange.IfAny((linked ?? candidate).GetPower(), candidate.GetPower());

        View.PlaySoulDiveEffect(isUpdate
            ? SOUL_DIVE_ANIMATION_STATUS.CONNECT
            : candidate == linked ? SOUL_DIVE_ANIMATION_STATUS.LOOP : SOUL_DIVE_ANIMATION_STATUS.NONE);

        VisibleSelectedFrame(m_PersonaIdx);

        if (GetScrollIdxByPersonaId(m_PersonaIdx) is var place and >= 0 && place != View.SpaceScroll.Selected.CurrentValue)
            View.SpaceScroll.ScrollTo(place, seconds: 0);
    }

    /// <summary>-1 for a persona that is not listed.</summary>
    public int GetScrollIdxByPersonaId(long personaIdx) => m_PersonaPresenterList.FindIndex(cell => cell.PersonaIdx == personaIdx);

    public void VisibleSelectedFrame(long personaIdx) =>
        m_PersonaPresenterList.ForEach(cell => cell.IsSelected = cell.PersonaIdx == personaIdx);

    private void Centre(long personaIdx)
    {
        Sounds.Play("ui.swipe");
        UpdateData(personaIdx, isUpdate: false);
    }

    private void AskAndLink()
    {
        var wish = new CSoulDiveConfirmPopupConfig { heroIdx = m_HeroIdx, personaIdx = m_PersonaIdx };

        if ((wish.bundleKey = SoulLink.Question(SoulLink.Status(m_CurrentHeroVO, m_CurrentPersonaVO))) is null)
            wish.Link(this).Forget();
        else
            CSoulDiveConfirmPopupPresenter.Open(wish);
    }

    private void OpenDetails()
    {
        var config = new CLabSoulDivePersonaDetailsInfoPopupConfig
        {
            heroIdx = m_HeroIdx,
            personaIdx = m_PersonaIdx,
            targetPersonaIdx = m_SoulDivedPersonaVO?.PersonaIdx ?? 0,
            targeTotalStat = TargetTotalStat,
            personas = m_PersonaPresenterList,
        };

        View.OpenDetailStatWindow = true;
        View.GetDetailStatWindow.Config = View.PersonaWindow.Config = config;
        View.HeroWindow.Config = new CLabSoulDiveCharacterDetailsInfoPopupConfig { Target = ACTOR_TYPE.HERO, ActorIdx = m_HeroIdx };
        View.GetDetailStatWindow.Setup();
        View.HeroWindow.Setup();
        View.PersonaWindow.Setup();
    }

    private void CloseDetails()
    {
        View.OpenDetailStatWindow = false;
        UpdateData(m_PersonaIdx, isUpdate: false);
    }
}
