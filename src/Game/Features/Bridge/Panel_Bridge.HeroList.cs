using Kav.Battle.Rules;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Bridge;

// The list of heroes without a place, which slides in below the places, and its filters.
public sealed partial class Panel_Bridge
{
    private const float ListCellScale = 0.9f;

    private static readonly Color UndivedColor = Color.FromRgb(0xFF7A69);

    private readonly HashSet<ELEMENT_TYPE_12> selectElementFilters = [];
    private List<GridModel_BridgeCell> models = [];
    private List<GridModel_BridgeCell> currentViewModels = [];
    private bool isPersonaView;
    private bool isSystemView;

    private SceneObject trs_System = null!;
    private SceneObject trs_Doors = null!;
    private GenericRecyclingScrollRect svl_trs_HeroList = null!;
    private Label txt_EmptyList = null!;
    private Label txt_Nodive_cnt = null!;
    private Button btn_Change = null!;
    private Button btn_CloseBridgeList = null!;
    private Button btn_FilterWindow = null!;
    private SceneObject sp_FilterOn = null!;
    private Button btn_Tip = null!;
    private Toggle tgl_CharacterChange = null!;
    private Toggle tgl_FilterAttributeAll = null!;
    private Toggle tgl_FilterAttributeFire = null!;
    private Toggle tgl_FilterAttributeLight = null!;
    private Toggle tgl_FilterAttributeWater = null!;
    private Toggle tgl_FilterAttributeWind = null!;
    private Toggle tgl_FilterAttributeDarkness = null!;

    /// <summary>The weapons whose heroes are listed; with none chosen, heroes of all weapons are.</summary>
    public List<HERO_WEAPON_TYPE_12> selectWeaponFilters { get; private set; } = [];

    /// <summary>The heroes that the list shows, in its order.</summary>
    public IReadOnlyList<GridModel_BridgeCell> ListedHeroes => currentViewModels;

    private (ELEMENT_TYPE_12 Element, Toggle Toggle)[] ElementToggles => field ??=
    [
        (ELEMENT_TYPE_12.ALL, tgl_FilterAttributeAll), (ELEMENT_TYPE_12.FIRE, tgl_FilterAttributeFire),
        (ELEMENT_TYPE_12.LIGHT, tgl_FilterAttributeLight), (ELEMENT_TYPE_12.WATER, tgl_FilterAttributeWater),
        (ELEMENT_TYPE_12.WIND, tgl_FilterAttributeWind), (ELEMENT_TYPE_12.DARKNESS, tgl_FilterAttributeDarkness),
    ];

    /// <summary>Reads the heroes and their personas anew, and empties the places.</summary>
    public void ResetModels()
    {
        var undived = User.UserHeroes.Count(hero => !hero.HasPersona);

        txt_Nodive_cnt.Text = Words.Of("BRIDGE_NO_DIVED_COUNT_TEXT", undived);
        txt_Nodive_cnt.Color = undived == 0 ? Color.White : UndivedColor;
        models = GridModel_BridgeCell.OfLinkedHeroes();
        models.ForEach(model => (model.isPersonaView, model.Hero!.isAdventurePlayed) = (isPersonaView, false));
        Board.Reset(models);
    }

    public void Refresh(bool isSort)
    {
        if (!isInitialized || !isSystemView)
            return;

        if (isSort)
            Board.SortSpares(model => -model.Hero!.GetPower());

        currentViewModels = [.. Board.Spares.Where(PassesFilters)];
        ShowHeroList();

        // After a hero has left for a place, the player looks on from where the list stood.
        if (isSort)
            svl_trs_HeroList.ScrollTo(0);
    }

    public void OnClickSystemOnOff(bool isOpenSystem)
    {
        isSystemView = isOpenSystem;
        trs_System.SetActive(isOpenSystem);
        trs_Doors.SetActive(!isOpenSystem);
        trs_Squads.SetActive(false);
        animator.Play(isOpenSystem ? ListOpenState : ListClosedState, 0);
        CancelSelection();
        Refresh(isSort: true);
    }

    public void OnClickFilterElement(ELEMENT_TYPE_12 element, bool isOn)
    {
        var meant = element == ELEMENT_TYPE_12.ALL ? ELEMENT_TYPE_UTIL.Elements : [element];

        if (isOn)
            selectElementFilters.UnionWith(meant);
        else
            selectElementFilters.ExceptWith(meant);

        foreach (var (each, toggle) in ElementToggles)
            toggle.SetSilently(
                each == ELEMENT_TYPE_12.ALL ? selectElementFilters.SetEquals(ELEMENT_TYPE_UTIL.Elements) : selectElementFilters.Contains(each));

        OnFiltersChanged();
    }

    public void SetWeaponFilters(List<HERO_WEAPON_TYPE_12> weapons)
    {
        selectWeaponFilters = weapons;
        sp_FilterOn.SetActive(weapons.Count > 0);
        OnFiltersChanged();
    }

    public void OnChangeCharacterView(bool isOn)
    {
        isPersonaView = isOn;

        foreach (var model in models)
        {
            model.isPersonaView = isOn;
            model.RefreshCell();
        }
    }

    public void OnClickFIlter() => UiManager.Instance.OpenPopup<Popup_FilterWindow>(new Data_PopupFilterWindow());

    public void OnClickTip() => UiManager.Instance.OpenPopup<Popup_BridgeTip>();

    private void BindHeroList()
    {
        btn_Change.Action = () => OnClickSystemOnOff(isOpenSystem: true);
        btn_CloseBridgeList.Action = () => OnClickSystemOnOff(isOpenSystem: false);
        btn_FilterWindow.Action = OnClickFIlter;
        btn_Tip.Action = OnClickTip;
        tgl_CharacterChange.Changed.Subscribe(OnChangeCharacterView).AddTo(this);

        foreach (var (element, toggle) in ElementToggles)
            toggle.Changed.Subscribe(isOn => OnClickFilterElement(element, isOn)).AddTo(this);

        svl_trs_HeroList.CellTemplate = Template.Instantiate(GridItem_BridgeCell.Address, svl_trs_HeroList.Content.Object, active: false);
        svl_trs_HeroList.CellTemplate.LocalScale = new Vector3(ListCellScale);
        svl_trs_HeroList.Init<GridItem_BridgeCell>(index => currentViewModels[index]);
    }

    private void ResetSystemView()
    {
        (isSystemView, isPersonaView, currentViewModels) = (false, false, []);
        ShowHeroList();
        trs_System.SetActive(false);
        trs_Squads.SetActive(false);
        trs_Doors.SetActive(true);
        tgl_CharacterChange.SetSilently(false);
        OnClickFilterElement(ELEMENT_TYPE_12.ALL, isOn: true);
        SetWeaponFilters([]);
    }

    private void ShowHeroList()
    {
        svl_trs_HeroList.Reset(currentViewModels.Count);
        txt_EmptyList.SetActive(currentViewModels.Count == 0);
        txt_EmptyList.Text = Words.Of(
            Board.Spares.Count > 0 ? "BRIDGE_LIST_FILTERED"
            : User.UserHeroes.All(hero => hero.HasPersona) ? "BRIDGE_LIST_EMPTY" : "BRIDGE_NO_DIVED_TIP");
    }

    // A pick that the filter hides could still be placed, unseen.
    private void OnFiltersChanged()
    {
        if (Board.Picked is { isSlotModel: false } pick && !PassesFilters(pick))
            CancelSelection();

        Refresh(isSort: false);
        svl_trs_HeroList.ScrollTo(0);
    }

    private bool PassesFilters(GridModel_BridgeCell model) =>
        model.Hero?.ActorData is { } hero && selectElementFilters.Contains(hero.element)
        && (selectWeaponFilters.Count == 0 || selectWeaponFilters.Contains(hero.weapon));
}
