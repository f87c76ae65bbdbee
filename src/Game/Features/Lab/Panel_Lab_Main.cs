using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

/// <summary>Whom the lab opens with, and where its back button leads.</summary>
public sealed class Data_PanelLabMain : ISetData
{
    /// <summary>The actor that is shown first; 0 for the one shown last.</summary>
    public long actor_idx;
    public ACTOR_TYPE actor = ACTOR_TYPE.HERO;
    public ContentType entryContent = ContentType.Lobby;
    public ContentType beforeContentType = ContentType.Lobby;

    /// <summary>The gear that the cargo shows again when the player goes back to it.</summary>
    public long gear_idx;
}

/// <summary>The lab's frame: it hosts the page of a hero or of a persona, and remembers whom the player looked at last.</summary>
public sealed partial class Panel_Lab_Main : UiBase
{
    private static readonly string[] KeptPanels = ["panel_lobbynew", "panel_loading", "panel_lab_main", "panel_labnew", "panel_cargo"];

    // Every request to the HUD holds this very list, so that the counters of the open tab come back with it.
    private readonly List<HUD_RESOURCE_TYPE> _counters = [.. LabCounters.Heroes];

    private ACTOR_TYPE m_CurrentActor;
    private long m_ChangedHeroIdx;
    private long m_ChangedPersonaIdx;
    private long m_CargoGearIdx;

    [Child("trs_ActorPanel")]
    private SceneObject m_ActorPanelTransform = null!;

    [Child("tgl_Actor")]
    private Dictionary<ACTOR_TYPE, Toggle> m_ActorToggles = null!;

    [Child("tex_HeroBg")]
    private SceneObject m_HeroBg = null!;

    [Child("tex_PersonaBg")]
    private SceneObject m_PersonaBg = null!;

    /// <summary>The open lab, shown or covered.</summary>
    public static Panel_Lab_Main? Current => UiManager.Instance.GetPanel<Panel_Lab_Main>();

    /// <summary>The tab to open with the next page; it is used once.</summary>
    public LAB_CATEGORY SetTargetMenu { get; set; }

    public ContentType BeforeContentType { get; set; }

    public LabPage? Page { get; private set; }

    public Panel_Lab_Hero? GetHeroPanel => Page as Panel_Lab_Hero;

    public Panel_Lab_Persona? GetPersonaPanel => Page as Panel_Lab_Persona;

    public Observable<ACTOR_TYPE> OnClickActorAsObservable => m_ActorToggles.Choices();

    /// <summary>Whether the background is that of the heroes, or that of the personas.</summary>
    public bool LabBgControl
    {
        set
        {
            m_HeroBg.SetActive(value);
            m_PersonaBg.SetActive(!value);
        }
    }

    public ACTOR_TYPE ActorMenu
    {
        get => m_ActorToggles.Chosen();
        set => m_ActorToggles.GetValueOrDefault(value)?.IsOn = true;
    }

    private static CUserInfo User => CUserInfo.Instance;

    private static UiManager Ui => UiManager.Instance;

    public static async Task Open(Data_PanelLabMain data, LAB_CATEGORY menu = LAB_CATEGORY.NONE)
    {
        var lab = (Panel_Lab_Main)await Ui.OpenPanelAsync(nameof(Panel_Lab_Main));

        if (menu != LAB_CATEGORY.NONE)
            lab.SetTargetMenu = menu;

        await lab.SetDataAsync(data);
    }

    /// <summary>Closes everything that was opened over the lab, but for the cargo.</summary>
    public static void ClearPanel() => Ui.GetPanels().Keys.Except(KeptPanels).ToList().ForEach(Ui.DestroyPanel);

    public override void SetData(ISetData data) => SetDataAsync(data).Forget();

    public override async Task SetDataAsync(ISetData data)
    {
        var wish = (Data_PanelLabMain)data;

        // Nothing helps a squad as much as one more hero.
        if (wish is { actor_idx: 0, entryContent: not ContentType.Scanner } && User.LeftBehind is { } waiting)
            (wish.actor, wish.actor_idx) = (ACTOR_TYPE.HERO, waiting.HeroIdx);

        var isPersona = wish.actor == ACTOR_TYPE.PERSONA;
        BeforeContentType = wish.entryContent is ContentType.Login or ContentType.Lobby ? ContentType.Lab : wish.entryContent;

        if (wish.entryContent != ContentType.SoulDive)
            ShowHud(wish.entryContent, m_ChangedHeroIdx);

        // A persona that the scanner asks for waits for the player to take up Dwindle's offer, if he makes one.
        if (wish.actor_idx != 0 && !(isPersona && wish.entryContent == ContentType.Scanner))
            Remember(wish.actor, wish.actor_idx);

        if (wish.gear_idx != 0 && !isPersona)
            m_CargoGearIdx = wish.gear_idx;

        OfferWish(wish);
        ShowLastSeen(isPersona ? ACTOR_TYPE.PERSONA : ACTOR_TYPE.HERO);
        OfferStoredGoal(wish);
        await this.NextFrame();
    }

    /// <summary>Replaces the hosted page.</summary>
    /// <param name="actorIdx">0 for the strongest.</param>
    /// <param name="isUpdate">Whether a persona's page, too, opens on the tab that was asked for.</param>
    public void OnLoadActorPanel(ACTOR_TYPE actor, long actorIdx, bool isUpdate)
    {
        var isPersona = actor == ACTOR_TYPE.PERSONA;

        ClearContent();
        ActorMenu = m_CurrentActor = actor;
        LabBgControl = !isPersona;
        Ui.SetHudSubType(isPersona ? ContentSubType.LAB_SOULS : ContentSubType.LAB_RENEGADES);

        var key = isPersona ? nameof(Panel_Lab_Persona) : nameof(Panel_Lab_Hero);
        Page = Template.Instantiate<LabPage>(UiManager.AddressOf(key), m_ActorPanelTransform);
        Page.ActorIdxChangedSubject.Subscribe(idx => Remember(actor, idx)).AddTo(Page);
        ShowActor(actor, actorIdx);

        if (SetTargetMenu != LAB_CATEGORY.NONE && (isUpdate || !isPersona))
        {
            Page.ChangeTab(SetTargetMenu);
            SetTargetMenu = LAB_CATEGORY.NONE;
        }

        if (isPersona)
            ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.LAB_SOULS).Forget();
    }

    /// <summary>Shows an actor on the open page and tab, or on a new page if it is of the other kind.</summary>
    public void ShowActor(ACTOR_TYPE actor, long actorIdx)
    {
        if (actor != m_CurrentActor)
            OnLoadActorPanel(actor, actorIdx, isUpdate: false);
        else if (actor == ACTOR_TYPE.PERSONA)
            Page?.SetData(new Data_PanelLabPersona { personas = LabOrder.Personas(), persona_idx = actorIdx });
        else
            Page?.SetData(new Data_PanelLabHero { heroes = LabOrder.Heroes(), hero_idx = actorIdx });
    }

    public void ShowCounters(IEnumerable<HUD_RESOURCE_TYPE> counters)
    {
        _counters.Clear();
        _counters.AddRange(counters);
        Ui.GetMainHud()?.SetHudResources(ContentType.Lab, _counters);
    }

    public void ClearContent()
    {
        m_ActorPanelTransform.DestroyChildren();
        Page = null;
        ClearPanel();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClickActorAsObservable.Where(actor => actor != m_CurrentActor).Subscribe(ShowLastSeen).AddTo(this);
    }

    private void ShowLastSeen(ACTOR_TYPE actor) =>
        OnLoadActorPanel(actor, actor == ACTOR_TYPE.PERSONA ? m_ChangedPersonaIdx : m_ChangedHeroIdx, isUpdate: true);

    private void Remember(ACTOR_TYPE actor, long idx)
    {
        if (actor == ACTOR_TYPE.PERSONA)
            m_ChangedPersonaIdx = idx;
        else
            m_ChangedHeroIdx = idx;
    }

    private void ShowHud(ContentType entry, long heroBefore)
    {
        Ui.SetHUD(new Data_PanelMainHud
        {
            isBack = true,
            isOption = true,
            isHome = true,
            beforeContentType = BeforeContentType,
            contentType = ContentType.Lab,
            contentSubType = ContentSubType.LAB_RENEGADES,
            title = Words.Of("LAB_TITLE"),
            resources = _counters,
            actBack = () => GoBack(entry, heroBefore),
        });

        // Written once: from here on each level-up runs the gauge on from where it stands.
        var hud = Ui.GetMainHud()!;
        hud.txt_LeaderLv_2.SetAmount(User.LeaderLevel);
        hud.sp_LeaderLv_Gauge_2.Amount = User.LeaderProgress;
    }
}
