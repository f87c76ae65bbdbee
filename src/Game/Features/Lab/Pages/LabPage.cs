using Engine.Animation;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

/// <summary>What the pages of heroes and personas share: one actor on show, the arrows to the next, tabs, stats and the level-up.</summary>
public abstract partial class LabPage : UiBase
{
    protected ActorShowcase trs_Showcase = null!;

    private ActorRing _ring = new([], 0);

    [Child("tgl_Menu")]
    private Dictionary<LAB_CATEGORY, Toggle> _tabs = null!;

    [Child("trs_Contents")]
    private Dictionary<LAB_CATEGORY, SceneObject> _contents = null!;

    [Child("trs_InfoPanel")]
    private Animator m_InfoPanelAnimator = null!;

    private ActorPlate trs_Plate = null!;
    private Label txt_ChCount = null!;
    private Button btn_Before = null!;
    private Button btn_Next = null!;
    private Button btn_Character = null!;
    private Button btn_View = null!;
    private Button btn_SoulDive = null!;

    /// <summary>Announces each actor that the page comes to show.</summary>
    public Subject<long> ActorIdxChangedSubject { get; } = new();

    public long CurrentActorIdx => Actor?.Idx ?? 0;

    /// <summary>The actor that the page shows. Null only for a player who owns nobody of this kind.</summary>
    public LabActor? Actor { get; private set; }

    /// <summary>The tab whose content is loaded.</summary>
    public LAB_CATEGORY CurrentMenu { get; private set; }

    protected static CUserInfo User => CUserInfo.Instance;

    protected static UiManager Ui => UiManager.Instance;

    protected abstract ACTOR_TYPE Kind { get; }

    protected Observable<LAB_CATEGORY> TabClicked => _tabs.Choices();

    /// <summary>The tab whose toggle is on. Setting it acts as a tap would; one without a toggle changes nothing.</summary>
    protected LAB_CATEGORY TabMenu
    {
        get => _tabs.Chosen();
        set => _tabs.GetValueOrDefault(value)?.IsOn = true;
    }

    protected Panel_Lab_Main? Lab => Object.InParents<Panel_Lab_Main>();

    /// <summary>Opens a tab as a tap would, and the level tab in place of one that the page does not have.</summary>
    public void ChangeTab(LAB_CATEGORY tab)
    {
        if (!_contents.ContainsKey(tab))
            tab = LAB_CATEGORY.LEVEL;

        if (_tabs.ContainsKey(tab) && TabMenu != tab)
            TabMenu = tab;
        else
            OnLoadContent(tab);
    }

    public void OnLoadContent(LAB_CATEGORY tab)
    {
        CurrentMenu = tab;
        tab = tab == LAB_CATEGORY.INFO ? LAB_CATEGORY.LEVEL : tab;
        CLabUtils.InitAnimation().Forget();

        foreach (var (category, content) in _contents)
            content.SetActive(category == tab);

        Lab?.ShowCounters(CountersOf(tab));
        UpdateData(isUpdate: false);
    }

    /// <summary>Draws all anew from the player's records.</summary>
    /// <param name="isUpdate">The actor has changed, and the page shows by how much.</param>
    public void UpdateData(bool isUpdate)
    {
        if (Actor is not { } actor)
            return;

        trs_Plate.Show(actor);
        trs_Plate.btn_Slot.Interactable = actor.Partner is not null;
        txt_ChCount.Text = $"{_ring.Position + 1} / {_ring.Count}";
        UpdateDataInfo(actor, isUpdate);
        UpdateOwnTabs(isUpdate);
        UpdatePrices();
    }

    protected abstract IReadOnlyList<HUD_RESOURCE_TYPE> CountersOf(LAB_CATEGORY tab);

    /// <summary>Draws what only this kind of page has.</summary>
    protected abstract void UpdateOwnTabs(bool isUpdate);

    /// <summary>Takes a list to step through. The open tab stays.</summary>
    /// <param name="first">Whom to show; if the player owns nobody of that index, the first of the list.</param>
    protected void Browse(IEnumerable<long> indexes, long first)
    {
        _ring = new ActorRing(indexes, first);
        UpdateActor(LabActor.Find(Kind, first) ?? LabActor.Find(Kind, _ring.Current));

        if (CurrentMenu == LAB_CATEGORY.NONE)
            OnLoadContent(LAB_CATEGORY.LEVEL);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Before.Action = () => Step(-1);
        btn_Next.Action = () => Step(1);
        btn_Character.Action = Touch;
        btn_View.Action = OpenPicker;
        btn_SoulDive.Action = OpenSoulDive;
        trs_Plate.btn_Slot.Action = OpenPartner;

        TabClicked.Subscribe(SwitchTab).AddTo(this);

        Observable.Merge(
                Price.ObserveStores(),
                User.Fuels.AsUnitObservable(),
                CAdventureSaveManager.Instance.NotifyLoadedStatus.AsUnitObservable())
            .Where(_ => Actor is not null).Subscribe(_ => UpdatePrices()).AddTo(this);

        InitLevel();
        InitDetails();
    }

    protected override void OnUpdate() => ArrowKeys.Press(btn_Before, btn_Next);

    private void UpdateActor(LabActor? actor)
    {
        (Actor, _baseline) = (actor, null);
        CLabUtils.InitAnimation().Forget();
        ActorIdxChangedSubject.OnNext(CurrentActorIdx);
        trs_Showcase.Show(actor);
        Object.SetActive(actor is not null);

        if (CurrentMenu != LAB_CATEGORY.NONE)
            UpdateData(isUpdate: false);
    }

    // Who turns to somebody else, by key too, has answered Dwindle's offer.
    private void Step(int direction)
    {
        MascotAnnouncer.Dismiss();
        m_InfoPanelAnimator.Play("change", 0);
        trs_Plate.PlayPartnerEffect();
        Sounds.Play("ui.swipe");
        UpdateActor(LabActor.Find(Kind, _ring.Step(direction)));
    }

    private void SwitchTab(LAB_CATEGORY tab)
    {
        ClearSubPanel();
        m_InfoPanelAnimator.Play("change", 0);
        OnLoadContent(tab);
    }

    private void Touch()
    {
        trs_Showcase.Flinch();
        Sounds.Play(Kind == ACTOR_TYPE.HERO ? $"voice.{Actor?.Row?.spine}.hurt" : "persona.appear");
    }

    private void OpenPartner()
    {
        if (Actor?.Partner is not { } partner)
            return;

        MascotAnnouncer.Dismiss();
        Lab?.OnLoadActorPanel(partner.Kind, partner.Idx, isUpdate: false);
    }

    private void OpenPicker() =>
        Panel_Lab_ActorList.Open(new Data_PanelLabActorList
        {
            parent_panel =
                Kind == ACTOR_TYPE.HERO ? CConstants.BelowHudPanelTag.LabHeroDetail : CConstants.BelowHudPanelTag.LabPersonaDetail,
            actor_type = Kind,
            actor_idx = CurrentActorIdx,
        });

    // The lab goes only once it is covered, so that nothing behind it shows through the fade.
    internal void OpenSoulDive() =>
        Ui.OpenPanel(
            nameof(Panel_SoulDive),
            data: new Data_PanelSoulDive { actor = Kind, actor_index = CurrentActorIdx },
            finished: _ => Panel_Lab_Main.Current?.OnHide());
}
