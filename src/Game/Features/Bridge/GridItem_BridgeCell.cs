using Kav.Battle.Rules;
using Kav.Ui.Hud;

namespace Kav.Features.Bridge;

/// <summary>A screen that deploys the heroes whose cells are tapped: the bridge, or the adventure's team change.</summary>
public interface IDeployScreen
{
    void DeployReady(GridModel_BridgeCell model, GridItem_BridgeCell? cell);
}

/// <summary>The lab's list of heroes or personas, which opens the one that is tapped.</summary>
public interface ILabActorList
{
    void OnHeroTapped(CUserHeroVO hero);

    void OnPersonaTapped(CUserPersonaVO persona);
}

/// <summary>A hero and its persona as two cards in one frame, one in front of the other.</summary>
public sealed class GridItem_BridgeCell : UiBase, IModelCell<GridModel_BridgeCell>
{
    public const string Address = "ui/griditem/griditem_bridgecell";

    private const float TurnSeconds = 0.1f;

    // What the card in front hides of the smaller one behind it, in units of that one.
    private const float HiddenWidth = 54;

    private SceneObject trs_HeroSlot = null!;
    private SceneObject trs_PersonaSlot = null!;
    private SceneObject trs_HeroDeployment = null!;
    private SceneObject trs_PersonaDeployment = null!;
    private Button btn_BridgeSelect = null!;
    private Button btn_PlusCharacter = null!;
    private GridItem_HeroCell heroCell = null!;
    private GridItem_PersonaCell personaCell = null!;
    private bool isLoadPrefabs;
    private bool _isTurning;

    /// <summary>The model of the last fill.</summary>
    public GridModel_BridgeCell? Model { get; private set; }

    public bool IsPersonaInFront => PersonaSide.SiblingIndex > HeroSide.SiblingIndex;

    private static ILabActorList? LabList => UiManager.Instance.GetPanel("panel_lab_actorlist") as ILabActorList;

    private SceneObject HeroSide => trs_HeroSlot.Parent!;

    private SceneObject PersonaSide => trs_PersonaSlot.Parent!;

    public void OnCellActive(GridModel_BridgeCell? model) => OnCellActiveLogic(model);

    public void OnCellActiveLogic(GridModel_BridgeCell? model)
    {
        if (model is { isLab: true })
            SetDataLab(model);
        else
            SetData(model);
    }

    public void SetData(GridModel_BridgeCell? model)
    {
        if (model is null)
            return;

        // Only a pair that the player was looking at is seen turning over; a recycled cell shows its new pair as it stands.
        var wasShown = Model == model && Object.ActiveInHierarchy;
        var (isPersonaView, isUsedUp) = (model.isPersonaView, model.Hero is { isAdventurePlayed: true });

        if (model.heroModel is { } hero)
            (hero.isSelected, hero.isDimmed) = (model.isDeployReady && !isPersonaView, isPersonaView || isUsedUp);

        if (model.personaModel is { } persona)
            (persona.isSelected, persona.isDimmed) = (model.isDeployReady && isPersonaView, !isPersonaView || isUsedUp);

        Fill(model, model.heroModel is not null, model.personaModel is not null);
        trs_HeroDeployment.SetActive(model.slotIdx >= 0 && !isPersonaView);
        trs_PersonaDeployment.SetActive(model.slotIdx >= 0 && isPersonaView);
        btn_BridgeSelect.SetActive(model.isSlotModel || (!isUsedUp && (trs_HeroSlot.ActiveSelf || trs_PersonaSlot.ActiveSelf)));

        if (_isTurning)
            return;

        if (wasShown && IsPersonaInFront != isPersonaView)
            TurnOver(isPersonaView).Forget();
        else
            Settle();
    }

    public void SetDataLab(GridModel_BridgeCell? model)
    {
        if (model is null)
            return;

        var (hasHero, hasPersona) = (model.heroModel is not null, model.personaModel is not null);
        var isPersonaList = model.actor == ACTOR_TYPE.PERSONA;

        Fill(model, isPersonaList ? hasPersona : hasHero, isPersonaList ? hasHero : hasPersona);
        trs_HeroDeployment.SetActive(model.isDeploied);
    }

    public void SelectBridgeCell(GridModel_BridgeCell model)
    {
        var ui = UiManager.Instance;
        var owner = model.isReplaceWindow ? ui.GetPiece("piece_changebattlehero") : ui.GetPanel("panel_bridge");

        (owner as IDeployScreen)?.DeployReady(model, this);
    }

    public void PlusCharacter() => UiManager.Instance.ToastMessage("SoulDive Open");

    private void Fill(GridModel_BridgeCell model, bool showsMain, bool showsPartner)
    {
        (Model, model.cell) = (model, this);

        if (!isLoadPrefabs)
            MakeCards();

        // The main holder carries what the list is about.
        var isPersonaList = model is { isLab: true, actor: ACTOR_TYPE.PERSONA };
        heroCell.Object.SetParent(isPersonaList ? trs_PersonaSlot : trs_HeroSlot);
        personaCell.Object.SetParent(isPersonaList ? trs_HeroSlot : trs_PersonaSlot);
        trs_HeroSlot.SetActive(showsMain);
        trs_PersonaSlot.SetActive(showsPartner);
        PlaceNames();

        // Only the lab tells the two cards apart; elsewhere the whole pair is pressed, unless it is used up.
        trs_HeroSlot.GetOrAdd<UiGroup>().TakesTouches = trs_PersonaSlot.GetOrAdd<UiGroup>().TakesTouches = model.isLab;

        if (model.heroModel is { } hero)
        {
            heroCell.Object.Name = hero.heroVO?.ShownName ?? "";
            heroCell.SetData(hero);
        }

        if (model.personaModel is { } persona)
        {
            personaCell.Object.Name = persona.personaVO?.ActorData?.name ?? "";
            personaCell.SetData(persona);
        }
    }

    private void MakeCards()
    {
        isLoadPrefabs = true;
        heroCell = Template.Instantiate<GridItem_HeroCell>("ui/griditem/griditem_herocell", trs_HeroSlot);
        personaCell = Template.Instantiate<GridItem_PersonaCell>("ui/griditem/griditem_personacell", trs_PersonaSlot);
        heroCell.ObserveClickCell().Subscribe(_ => OnHeroCardTapped()).AddTo(this);
        personaCell.ObserveClickCell().Subscribe(_ => OnPersonaCardTapped()).AddTo(this);
        btn_BridgeSelect.Clicked.Subscribe(_ => SelectBridgeCell(Model!)).AddTo(this);
        btn_PlusCharacter.Clicked.Subscribe(_ => PlusCharacter()).AddTo(this);
    }

    private void OnHeroCardTapped()
    {
        if (Model is not { isLab: true, Hero: { } hero })
            return;

        heroCell.SetData(new GridModel_HeroCell { heroVO = hero, isSelected = true });
        LabList?.OnHeroTapped(hero);
    }

    private void OnPersonaCardTapped()
    {
        if (Model is not { isLab: true, Persona: { } persona })
            return;

        personaCell.SetData(new GridModel_PersonaCell { personaVO = persona, isSelected = true });
        LabList?.OnPersonaTapped(persona);
    }

    private async Task TurnOver(bool toPersona)
    {
        using var busy = EventSystemScope.Lock();
        _isTurning = true;

        await Shade(isPersona: !toPersona);
        BringToFront(toPersona);
        await Shade(isPersona: toPersona);

        // The cell may have been filled again meanwhile.
        _isTurning = false;
        Settle();
    }

    private Task Shade(bool isPersona) => isPersona
        ? personaCell.OnDimmed(Model!.personaModel is { isDimmed: true }, TurnSeconds)
        : heroCell.OnDimmed(Model!.heroModel is { isDimmed: true }, TurnSeconds);

    private void Settle()
    {
        BringToFront(Model!.isPersonaView);
        heroCell.DisabledCell = (Model.heroModel is { isDimmed: true }, true);
        personaCell.DisabledCell = (Model.personaModel is { isDimmed: true }, true);
    }

    // The two sides trade their order, their places and their sizes.
    private void BringToFront(bool isPersona)
    {
        if (IsPersonaInFront == isPersona)
            return;

        var (front, back) = isPersona ? (PersonaSide, HeroSide) : (HeroSide, PersonaSide);
        front.SiblingIndex = back.SiblingIndex;
        (front.LocalPosition, back.LocalPosition) = (back.LocalPosition, front.LocalPosition);
        (front.LocalScale, back.LocalScale) = (back.LocalScale, front.LocalScale);
        PlaceNames();
    }

    private void PlaceNames()
    {
        var slotBehind = IsPersonaInFront ? trs_HeroSlot : trs_PersonaSlot;

        foreach (var card in (ActorCell[])[heroCell, personaCell])
            card.HiddenWidth = card.Object.Parent == slotBehind ? HiddenWidth : 0;
    }
}

public sealed class GridItem_BridgeCell_ListViewsHolder : ListViewsHolder<GridItem_BridgeCell>;
