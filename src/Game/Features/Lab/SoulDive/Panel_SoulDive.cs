using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

/// <summary>Whom the soul dive opens with; the lab shows the same one again afterwards.</summary>
public sealed class Data_PanelSoulDive : ISetData
{
    public ACTOR_TYPE actor;
    public long actor_index;
}

/// <summary>A hero and a persona face to face, to be tried together and linked.</summary>
public sealed partial class Panel_SoulDive : UiBase
{
    private const float HeroPickerX = -180;
    private const float PersonaPickerX = 780;

    private List<SceneObject> m_DetailStatHideUI = [];
    private long[] m_UserHeroesIdx = [];
    private long[] m_UserPersonasIdx = [];
    private CUserHeroVO m_CurrentHeroVO = null!;
    private CUserPersonaVO? m_CurrentPersonaVO;

    [Child("sp_Star")]
    private List<Image> _stars = null!;

    private ActorShowcase trs_HeroShowcase = null!;
    private ActorShowcase trs_PersonaShowcase = null!;
    private ActorPlate trs_HeroPlate = null!;
    private ActorPlate trs_PersonaPlate = null!;
    private Label txt_TotalPowerNum = null!;
    private Label txt_PowerToGain = null!;
    private Label txt_Changes = null!;
    private Label txt_Bond = null!;
    private SceneObject sp_Main_Linked = null!;
    private SceneObject sp_Main_Unlinked = null!;
    private Button btn_SoulDive = null!;
    private Button btn_SoulDive_Off = null!;
    private Button btn_Detail = null!;
    private Button btn_Before_H = null!;
    private Button btn_Next_H = null!;
    private Button btn_View_Hero = null!;
    private Button btn_Before_P = null!;
    private Button btn_Next_P = null!;
    private Button btn_View_Persona = null!;

    public long HeroIdx => m_CurrentHeroVO?.HeroIdx ?? 0;

    /// <summary>The index of the chosen persona; 0 for a player who owns none.</summary>
    public long PersonaIdx => m_CurrentPersonaVO?.PersonaIdx ?? 0;

    public bool ActiveHideUIForDetailStat
    {
        set => m_DetailStatHideUI.ForEach(part => part.SetActive(value));
    }

    private static CUserInfo User => CUserInfo.Instance;

    private static UiManager Ui => UiManager.Instance;

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelSoulDive)data;
        var isHero = wish.actor == ACTOR_TYPE.HERO;
        var persona = isHero ? User.GetUserPersonaByHeroIdx(wish.actor_index) : User.GetUserPersona(wish.actor_index);

        ActiveHideUIForDetailStat = true;
        ShowHud(wish);
        UpdateActorIndexList();
        InitSoulDive(isHero ? wish.actor_index : persona?.HeroIdx ?? 0, persona?.PersonaIdx ?? 0);
    }

    public override Task SetDataAsync(ISetData data)
    {
        SetData(data);
        return Task.CompletedTask;
    }

    /// <summary>Shows this pair; in place of a hero whom the player does not own, the strongest.</summary>
    public void InitSoulDive(long heroIdx, long personaIdx)
    {
        m_CurrentHeroVO = User.GetUserHero(heroIdx) ?? LabOrder.Heroes().First();
        UpdateData(personaIdx, isUpdate: false, isChangePersona: true);
    }

    /// <param name="personaIdx">0 for the hero's own; for a hero without one the proposed persona then stands by, not yet counted.</param>
    /// <param name="isUpdate">The pair has just been linked.</param>
    /// <param name="isChangePersona">Whether that persona takes the place of one that is shown already.</param>
    public void UpdateData(long personaIdx, bool isUpdate, bool isChangePersona)
    {
        var counted = personaIdx == 0 ? User.GetUserPersonaByHeroIdx(HeroIdx)
            : isChangePersona ? User.GetUserPersona(personaIdx)
            : m_CurrentPersonaVO ?? User.GetUserPersona(personaIdx);

        m_CurrentPersonaVO = counted ?? SoulLink.Proposal(HeroIdx);
        var (hero, persona) = (LabActor.Of(m_CurrentHeroVO), LabActor.Of(m_CurrentPersonaVO));
        var isLinked = persona?.HeroIdx == HeroIdx;

        btn_SoulDive.SetActive(!isLinked && persona is not null);
        btn_SoulDive_Off.SetActive(isLinked);
        sp_Main_Linked.SetActive(isLinked);
        sp_Main_Unlinked.SetActive(!isLinked);
        txt_TotalPowerNum.SetAmount(hero.OwnPower + (counted?.GetPower() ?? 0));
        txt_PowerToGain.Text = $"+{CMiscFunc.ChangeNumberToString(persona?.OwnPower ?? 0)}";
        txt_PowerToGain.SetActive(counted is null && persona is not null);
        txt_Changes.SetActive((txt_Changes.Text = Changes()) != "");

        ShowCard(hero, trs_HeroShowcase, trs_HeroPlate);
        ShowCard(persona, trs_PersonaShowcase, trs_PersonaPlate);
        ShowBond();
        PlayLinkEffect(isUpdate ? SOUL_DIVE_ANIMATION_STATUS.CONNECT : isLinked ? SOUL_DIVE_ANIMATION_STATUS.LOOP : default);

        if (isUpdate)
            UpdateActorIndexList();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Before_H.Action = () => StepHero(-1);
        btn_Next_H.Action = () => StepHero(1);
        btn_Before_P.Action = () => StepPersona(-1);
        btn_Next_P.Action = () => StepPersona(1);
        btn_View_Hero.Action = () => OpenPicker(ACTOR_TYPE.HERO, HeroIdx, HeroPickerX);
        btn_View_Persona.Action = () => OpenPicker(ACTOR_TYPE.PERSONA, PersonaIdx, PersonaPickerX);
        btn_Detail.Action = OpenDetails;
        btn_SoulDive.Action = LabCommands.Guarded(AskAndLink);
        btn_SoulDive_Off.Action = () => Refusal.Toast(Words.Of("SYSMSG_SOULDIVE_ALREADY_EQUIP"));

        User.ObserveUpdateUserHero.Where(hero => IsShown && hero.HeroIdx == HeroIdx && !hero.HasPersona)
            .Subscribe(_ => UpdateData(0, isUpdate: false, isChangePersona: false)).AddTo(this);

        User.ObserveUpdateUserPersona.Where(persona => IsShown && persona.HeroIdx == HeroIdx)
            .Subscribe(_ => UpdateData(0, isUpdate: true, isChangePersona: false)).AddTo(this);
    }

    private static void ShowCard(LabActor? actor, ActorShowcase showcase, ActorPlate plate)
    {
        showcase.Show(actor);
        plate.SetActive(actor is not null);

        if (actor is not null)
            plate.Show(actor);
    }

    private static void ShowHud(Data_PanelSoulDive wish) => Ui.SetHUD(new Data_PanelMainHud
    {
        isBack = true,
        isOption = true,
        isHome = true,
        contentType = ContentType.SoulDive,
        title = Words.Of("SOULDIVE_TITLE"),
        resources = [.. LabCounters.Heroes],
        actBack = () =>
        {
            Panel_Lab_Main.Current?.OnShow(
                data: new Data_PanelLabMain { entryContent = ContentType.SoulDive, actor = wish.actor, actor_idx = wish.actor_index });
            Panel_Lab_Main.ClearPanel();
        },
    });

    private static void OpenPicker(ACTOR_TYPE kind, long shownIdx, float x) => Panel_Lab_ActorList.Open(
        new Data_PanelLabActorList { parent_panel = CConstants.BelowHudPanelTag.LabSoulDive, actor_type = kind, actor_idx = shownIdx }, x);

    private void UpdateActorIndexList() =>
        (m_UserHeroesIdx, m_UserPersonasIdx) = ([.. LabOrder.Heroes().Indexes()], [.. LabOrder.Personas().Indexes()]);

    private void ShowBond()
    {
        var (stars, percent) = m_CurrentPersonaVO is { } persona ? SoulLink.Bond(m_CurrentHeroVO, persona) : default;

        txt_Bond.Text = SoulLink.BondText(percent);

        foreach (var (place, star) in _stars.Index())
            star.Show(place < stars ? "star/on" : "star/off");
    }

    /// <summary>What the shown persona changes against the hero's own, which the power does not tell: the level alone decides that.</summary>
    private string Changes()
    {
        if (User.GetUserPersonaByHeroIdx(HeroIdx) is not { } own || m_CurrentPersonaVO is not { } shown)
            return "";

        // Added up first, as "Compare" does, so that both round to the same numbers.
        var hero = ActorStats.Of(m_CurrentHeroVO);
        var (before, after) = (hero + ActorStats.Of(own), hero + ActorStats.Of(shown));

        (string Name, string Text)[] changes =
        [
            ("LAB_STAT_ATK", StatChange.IfAnyRounded(before.Atk, after.Atk)),
            ("LAB_STAT_DEF", StatChange.IfAnyRounded(before.Def, after.Def)),
            ("LAB_STAT_HP", StatChange.IfAnyRounded(before.MaxHp, after.MaxHp)),
        ];

        return string.Join('\n', changes.Where(change => change.Text != "").Select(change => $"{Words.Of(change.Name)} {change.Text}"));
    }

    private void StepHero(int direction)
    {
        var heroIdx = new ActorRing(m_UserHeroesIdx, HeroIdx).Step(direction);

        Sounds.Play("ui.swipe");
        PlayThumbnailEffects();
        InitSoulDive(heroIdx, SoulLink.Proposal(heroIdx)?.PersonaIdx ?? 0);
    }

    private void StepPersona(int direction)
    {
        Sounds.Play("ui.swipe");
        trs_PersonaPlate.PlayPartnerEffect();
        UpdateData(new ActorRing(m_UserPersonasIdx, PersonaIdx).Step(direction), isUpdate: false, isChangePersona: true);
    }

    private void OpenDetails()
    {
        if (m_CurrentPersonaVO is null)
            return;

        ActiveHideUIForDetailStat = false;

        Ui.OpenPanel<Panel_SoulDiveStatDetail>(new Data_PanelSoulDiveStatDetail
        {
            heroIdx = HeroIdx,
            soulDivedPersonaIdx = User.GetUserPersonaByHeroIdx(HeroIdx)?.PersonaIdx ?? -1,
            personaIdx = PersonaIdx,
        });
    }
}
