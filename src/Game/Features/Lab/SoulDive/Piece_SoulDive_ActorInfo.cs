using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

public sealed class Data_PieceSoulDiveActorInfo : ISetData
{
    public ACTOR_TYPE target = ACTOR_TYPE.PERSONA;
    public long heroIdx = -1;
    public long personaIdx = -1;

    /// <summary>The persona that the hero has now, which the one shown is held against; 0 or -1 for none.</summary>
    public long targetPersonaIdx;
}

/// <summary>The card of a hero or of a persona in the soul dive's comparison, with arrows to step through them by level.</summary>
public sealed class Piece_SoulDive_ActorInfo : UiPiece
{
    private readonly Subject<(long HeroIdx, long PersonaIdx)> m_UpdateHeroIdx = new();
    private readonly Subject<long> m_UpdatePersonaIdx = new();
    private Data_PieceSoulDiveActorInfo _shown = new();
    private ActorRing _ring = new([], 0);
    private long m_SoulDivedPersonaIdx;

    [Child("grp_Stat")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _rows = null!;

    private ActorCell btn_Cell = null!;
    private Label txt_Name = null!;
    private Label txt_Lv = null!;
    private SkillCard trs_Skill = null!;
    private Button btn_POP_Before = null!;
    private Button btn_POP_Next = null!;

    /// <summary>Each step of a hero card: the hero, and the persona that goes with it.</summary>
    public Observable<(long HeroIdx, long PersonaIdx)> OnChangeHeroIdxAsObservable => m_UpdateHeroIdx;

    public Observable<long> OnChangePersonaIdxAsObservable => m_UpdatePersonaIdx;

    public long GetHeroIdx => _shown.heroIdx;

    /// <summary>The persona that the card was given or has stepped to itself.</summary>
    public long GetPersonaIdx => _shown.personaIdx;

    /// <summary>Shows a persona without holding it against another.</summary>
    public long UpdatePersonaByHero
    {
        set => UpdatePersonaData(value, 0, ACTOR_TYPE.PERSONA);
    }

    private bool IsHeroCard => _shown.target == ACTOR_TYPE.HERO;

    public override void SetData(ISetData data)
    {
        _shown = (Data_PieceSoulDiveActorInfo)data;
        _ring = new ActorRing(LabOrder.ByLevel(_shown.target), IsHeroCard ? _shown.heroIdx : _shown.personaIdx);
        m_SoulDivedPersonaIdx = _shown.targetPersonaIdx;

        if (IsHeroCard)
            UpdateDataHero();
        else
            UpdatePersonaData(_shown.personaIdx, m_SoulDivedPersonaIdx, ACTOR_TYPE.PERSONA);
    }

    /// <param name="fromType">A step of the hero card also changes whom later personas are held against.</param>
    public void UpdatePersonaData(long actorIdx, long soulDivedPersonaIdx, ACTOR_TYPE fromType)
    {
        if (fromType == ACTOR_TYPE.HERO)
            m_SoulDivedPersonaIdx = soulDivedPersonaIdx;

        if (CUserInfo.Instance.GetUserPersona(actorIdx) is not { } persona)
            return;

        (btn_Cell as GridItem_PersonaCell)?.SetData(new GridModel_PersonaCell { personaVO = persona });
        Draw(LabActor.Of(persona), LabActor.Find(ACTOR_TYPE.PERSONA, soulDivedPersonaIdx));
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        // The buttons are named by level: "before" leads to lower levels, which is down the list.
        btn_POP_Before.Action = () => Step(1);
        btn_POP_Next.Action = () => Step(-1);
    }

    private void Step(int direction)
    {
        if (IsHeroCard)
        {
            _shown.heroIdx = _ring.Step(direction);
            UpdateDataHero();
            m_UpdateHeroIdx.OnNext((_shown.heroIdx, SoulLink.Proposal(_shown.heroIdx)?.PersonaIdx ?? -1));
        }
        else
        {
            m_UpdatePersonaIdx.OnNext(_shown.personaIdx = _ring.Step(direction));
            UpdatePersonaData(_shown.personaIdx, m_SoulDivedPersonaIdx, ACTOR_TYPE.PERSONA);
        }
    }

    private void UpdateDataHero()
    {
        if (CUserInfo.Instance.GetUserHero(_shown.heroIdx) is not { } hero)
            return;

        (btn_Cell as GridItem_HeroCell)?.SetData(new GridModel_HeroCell { heroVO = hero });
        Draw(LabActor.Of(hero), null);
    }

    private void Draw(LabActor actor, LabActor? basis)
    {
        var stats = actor.Stats();

        txt_Name.Text = actor.Name;
        txt_Lv.SetAmount(actor.Level);
        trs_Skill.Show(actor.Skill);
        _rows.Show(stats);
        _rows.Compare(basis?.Stats(), stats, StatChange.IfAny);
    }
}
