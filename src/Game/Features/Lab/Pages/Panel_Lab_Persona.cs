using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Features.Lab.Wizard;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

public sealed class Data_PanelLabPersona : ISetData
{
    /// <summary>The personas that the arrows step through, in that order.</summary>
    public IEnumerable<CUserPersonaVO> personas = [];

    /// <summary>The persona that is shown first; 0 for the first of them.</summary>
    public long persona_idx;
}

/// <summary>The lab's page of one persona: levels and sign on one tab, its gear and its skills on two more.</summary>
public sealed partial class Panel_Lab_Persona : LabPage
{
    private const int DebugFontSize = 30;

    private readonly List<Piece_Skill_Info> m_PersonaSkillInfo = [];

    private ScrollView sv_Skills = null!;

    public LAB_CATEGORY ChangePersonaInfo
    {
        set => ChangeTab(value);
    }

    public LAB_CATEGORY LabPersonaMenu { get => TabMenu; set => TabMenu = value; }

    public Observable<LAB_CATEGORY> OnClickPersonaMenuAsObservable => TabClicked;

    protected override ACTOR_TYPE Kind => ACTOR_TYPE.PERSONA;

    private CUserPersonaVO m_CurrentVO => User.GetUserPersona(CurrentActorIdx)!;

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelLabPersona)data;
        Browse(wish.personas.Indexes(), wish.persona_idx);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        InitZodiac();
        InitGear();

        User.ObserveUpdateUserPersona.Where(persona => persona.PersonaIdx == CurrentActorIdx)
            .Subscribe(_ => UpdateData(isUpdate: true)).AddTo(this);

        User.ObserveUpdateUserPersonaSkill.Where(skill => skill.PersonaIdx == CurrentActorIdx)
            .Subscribe(_ => UpdateData(isUpdate: false)).AddTo(this);
    }

    protected override IReadOnlyList<HUD_RESOURCE_TYPE> CountersOf(LAB_CATEGORY tab) => tab switch
    {
        LAB_CATEGORY.LEVEL => LabCounters.Personas,
        LAB_CATEGORY.GEARS => LabCounters.PersonaGear,
        LAB_CATEGORY.SKILL => LabCounters.Skills,
        _ => LabCounters.Heroes,
    };

    protected override void UpdateOwnTabs(bool isUpdate)
    {
        if (GrowthPrices.EchoOf(m_CurrentVO) is { } echo)
            Ui.GetMainHud()?.ChangeSoulPieceHUD(echo);

        UpdateDataGear();
        UpdateDataSkill();
    }

    protected override void UpdatePrices()
    {
        base.UpdatePrices();
        UpdateDataZodiac();
        UpdateGearPrice();
    }

    protected override async Task<LevelUpResponse?> SendLevelUp() =>
        await this.Buy(new CApplyLevelupPersonaProtocolParameter { persona_idx = CurrentActorIdx, amount = 1 });

    protected override void RefuseLevelUp() => Toast("SYSMSG_PERSONA_DONT_LEVELUP");

    protected override void OpenWizard() => Piece_EasyUp_Persona.Open().Forget();

    private static void Toast(string key) => Refusal.Toast(Words.Of(key));

    private void UpdateDataSkill()
    {
        var skills = m_CurrentVO.PersonaSkills;

        while (m_PersonaSkillInfo.Count < skills.Length)
            m_PersonaSkillInfo.Add(Template.Instantiate<Piece_Skill_Info>(Piece_Skill_Info.Address, sv_Skills.Content.Object));

        foreach (var (place, piece) in m_PersonaSkillInfo.Index())
        {
            piece.SetActive(place < skills.Length);

            if (place >= skills.Length)
                continue;

            piece.SetData(new Data_PieceSkillInfo { persona_idx = CurrentActorIdx, skill_idx = skills[place].PskillIdx });

            if (User.PrefDebugShowCharId)
                CUIFunc.AddDebugText(piece.Object, $"{skills[place].PskillId}", 0, DebugFontSize);
        }
    }
}
