using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

public sealed class Data_PanelSoulDiveStatDetail : ISetData
{
    public long heroIdx = -1;

    /// <summary>The persona that the hero has now; -1 for none.</summary>
    public long soulDivedPersonaIdx = -1;

    /// <summary>The persona that is being tried.</summary>
    public long personaIdx = -1;
}

/// <summary>The stats of a hero and a persona added up, and held against those of the hero's present link.</summary>
public sealed partial class Panel_SoulDiveStatDetail : SideWindow
{
    private Data_PanelSoulDiveStatDetail _pair = new();

    [Child("trs_HeroInfo")]
    private Piece_SoulDive_ActorInfo m_HeroInfoPanel = null!;

    [Child("trs_PersonaInfo")]
    private Piece_SoulDive_ActorInfo m_PersonaInfoPanel = null!;

    [Child("grp_Total")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _totals = null!;

    public Piece_SoulDive_ActorInfo GetPersonaStatInfoPiece => m_PersonaInfoPanel;

    public override void SetData(ISetData data)
    {
        _pair = (Data_PanelSoulDiveStatDetail)data;
        m_HeroInfoPanel.SetData(new Data_PieceSoulDiveActorInfo { target = ACTOR_TYPE.HERO, heroIdx = _pair.heroIdx });

        m_PersonaInfoPanel.SetData(new Data_PieceSoulDiveActorInfo
        {
            heroIdx = _pair.heroIdx,
            personaIdx = _pair.personaIdx,
            targetPersonaIdx = Math.Max(_pair.soulDivedPersonaIdx, 0),
        });

        UpdateTotals();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_HeroInfoPanel.OnChangeHeroIdxAsObservable.Subscribe(pair => ChangeHero(pair.HeroIdx, pair.PersonaIdx)).AddTo(this);
        m_PersonaInfoPanel.OnChangePersonaIdxAsObservable.Subscribe(ChangePersona).AddTo(this);
    }

    protected override void HandBack()
    {
        if (UiManager.Instance.GetPanel<Panel_SoulDive>() is not { } dive)
            return;

        dive.ActiveHideUIForDetailStat = true;
        dive.InitSoulDive(m_HeroInfoPanel.GetHeroIdx, m_PersonaInfoPanel.GetPersonaIdx);
    }

    private void ChangeHero(long heroIdx, long personaIdx)
    {
        _pair.heroIdx = heroIdx;
        _pair.soulDivedPersonaIdx = CUserInfo.Instance.GetUserPersonaByHeroIdx(heroIdx)?.PersonaIdx ?? -1;
        m_PersonaInfoPanel.UpdatePersonaData(personaIdx, _pair.soulDivedPersonaIdx, ACTOR_TYPE.HERO);
        ChangePersona(personaIdx);
    }

    private void ChangePersona(long personaIdx)
    {
        _pair.personaIdx = personaIdx;
        UpdateTotals();
    }

    private void UpdateTotals()
    {
        if (LabActor.Find(ACTOR_TYPE.HERO, _pair.heroIdx)?.Stats() is not { } hero)
            return;

        var totals = With(_pair.personaIdx);

        _totals.Show(totals);
        _totals.Compare(_pair.soulDivedPersonaIdx == -1 ? null : With(_pair.soulDivedPersonaIdx), totals, StatChange.IfAnyRounded);

        ActorStats With(long personaIdx) => hero + (LabActor.Find(ACTOR_TYPE.PERSONA, personaIdx)?.Stats() ?? default);
    }
}
