using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public sealed class CLabPersonaDetailPanelConfig : CBelowHudPanelConfig
{
    public long personaIdx;

    /// <summary>The personas that the arrows step through, in that order.</summary>
    public IEnumerable<CUserPersonaVO> personas = [];
}

/// <summary>The page of one persona: its skills, its next level or rank, and its gear, of which each grade opens a line.</summary>
public sealed class CLabPersonaDetailPanelPresenter : LabDetailPanelPresenter<ILabPersonaDetailPanelView, LabPersonaDetailMenuType>
{
    /// <summary>The persona whose gear was last raised and the gear's power before, until the gear window has shown the gain.</summary>
    private (long PersonaIdx, int Power)? _unseenGradeUp;

    protected override LabPersonaDetailMenuType InfoMenu => LabPersonaDetailMenuType.INFO;

    protected override string LevelupRefusal => Actor.IsBeforeRankUp ? "SYSMSG_PERSONA_DONT_RANKUP" : "SYSMSG_PERSONA_DONT_LEVELUP";

    private CUserPersonaVO m_CurrentVO => User.GetUserPersona(Actor.Idx)!;

    private CUserPersonaGearVO? m_PersonaGearVO => m_CurrentVO.PersonaGear;

    public static CLabPersonaDetailPanelPresenter Open(CLabPersonaDetailPanelConfig config)
    {
        var page = LabScreens.Instantiate<CLabPersonaDetailPanelPresenter>("UI_LabPersonaDetail");

        page.Setup(config);
        return page;
    }

    public void Setup(CLabPersonaDetailPanelConfig config)
    {
        LabScreens.Stack(BelowHudPanelTag.LabPersonaDetail, Object, "Personas");
        Browse(ACTOR_TYPE.PERSONA, config.personaIdx, config.personas.Indexes());

        User.ObserveUpdateUserPersona.Select(persona => persona.PersonaIdx)
            .Merge(User.ObserveUpdateUserPersonaSkill.Select(skill => skill.PersonaIdx))
            .Where(idx => idx == Actor.Idx).Subscribe(_ => UpdateData()).AddTo(this);

        View.LevelPrice.Done.Get<Button>()!.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_PERSONA_DONT_RANKUP");
        InitGear();
    }

    public override void UpdateData()
    {
        base.UpdateData();
        UpdateDataSkillup();
    }

    public override void UpdateDataLevelup()
    {
        base.UpdateDataLevelup();
        View.RankUp = Actor.IsBeforeRankUp;
        View.GearPrice.Show(m_PersonaGearVO is { } gear ? GrowthPrices.NextGrade(gear) : null);
    }

    public override void UpdateDataGear()
    {
        if (_unseenGradeUp?.PersonaIdx != Actor.Idx)
            _unseenGradeUp = null;

        View.ShowGear(m_PersonaGearVO);
    }

    public void UpdateDataSkillup()
    {
        var skills = m_CurrentVO.PersonaSkills;

        foreach (var (slot, skill) in View.PersonaSkillInfo(skills.Length).Zip(skills))
        {
            slot.Setup(Actor.Idx, skill.PskillIdx);
            slot.ShowIds($"{skill.PskillId}");
        }
    }

    protected override async Task<LevelUpResponse?> SendLevelup() =>
        await this.Spend(new CApplyLevelupPersonaProtocolParameter { persona_idx = Actor.Idx, amount = 1 });

    private void InitGear()
    {
        View.OnClickGearAsObservable().Subscribe(_ => OpenGearWindow()).AddTo(this);
        View.GearPrice.Buy.Action = () => RaiseGear().Forget();
        View.GearPrice.Short.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_EQUIPMENT_DONT_LEVELUP");
    }

    private void OpenGearWindow()
    {
        if (m_PersonaGearVO is null)
            return;

        View.OpenGearDetailWindow = true;
        View.PersonaGearDetailWindowlView.Setup(Actor.Idx, _unseenGradeUp is not null, _unseenGradeUp?.Power ?? 0);
        _unseenGradeUp = null;
    }

    private async Task RaiseGear()
    {
        var powerBefore = CombatPowerUtil.GetByPersonaGearIdx(Actor.Idx);

        if (await this.Spend(new CApplyRankupPersonaGearProtocolParameter { pgear_idx = m_PersonaGearVO!.PgearIdx, amount = 1 }) is null)
            return;

        _unseenGradeUp = (Actor.Idx, powerBefore);
        UpdateData();
        Sounds.Play("grow.rank");
        View.Cheer();

        if (View.OpenGearDetailWindow)
            OpenGearWindow();
    }
}
