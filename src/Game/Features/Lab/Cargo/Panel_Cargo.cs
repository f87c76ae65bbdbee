using Engine.Animation;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Features.Lab.Cargo;

/// <summary>The tabs of the cargo.</summary>
public enum CargoMenuType
{
    NONE = 0,
    GEARS = 1,
    DECOMPOSITION = 2,
    MISC = 3,
}

/// <summary>How the lab opens the cargo, or comes back to it.</summary>
public sealed class Data_PanelCargo : ISetData
{
    /// <summary>NONE keeps the tab and the HUD as they are.</summary>
    public CargoMenuType category;

    /// <summary>The gear to select first.</summary>
    public CUserHeroGearVO? gearVO;

    public ContentType entryContent = ContentType.Lobby;
    public ContentType beforeContentType = ContentType.Lobby;
}

/// <summary>The ship's hold: the player's gear to level up, lock and break down, and their stores.</summary>
public sealed partial class Panel_Cargo : GearPanel
{
    public const string Key = "panel_cargo";

    private const string LabGearKey = "panel_lab_cargo";

    private ContentType m_BeforeContentType;
    private Panel_CargoStorage m_CargoStorage = null!;

    private Dictionary<CargoMenuType, Toggle> m_CargoMenuToggles = null!;
    private SceneObject trs_Cargo = null!;

    [Child("Panel")]
    private Animator m_InfoPanelAnimator = null!;

    /// <summary>The tab that is showing.</summary>
    public CargoMenuType CargoMenu { get; private set; }

    public Observable<CargoMenuType> OnClickCargoMenuAsObservable => m_CargoMenuToggles.Choices();

    private static UiManager Ui => UiManager.Instance;

    /// <summary>Opens the cargo. Without a record it begins on the gear tab, and leads back to the lobby.</summary>
    public static Panel_Cargo Open(Data_PanelCargo? wish = null)
    {
        var cargo = Ui.OpenPanel<Panel_Cargo>();

        cargo.SetData(wish);
        return cargo;
    }

    public override void SetData(ISetData? data)
    {
        var wish = data as Data_PanelCargo;

        if (wish is not null)
            m_BeforeContentType = wish.entryContent is ContentType.Login or ContentType.Lobby ? ContentType.Cargo : wish.entryContent;

        if (wish is null)
            Enter(CargoMenuType.GEARS, BackToLobby);
        else if (wish.category != CargoMenuType.NONE)
            Enter(wish.category, BackToLab);
        else if (CargoMenu == CargoMenuType.NONE)
            UpdateCargoMenu(CargoMenuType.GEARS);

        InitPanelUI();
        InitDeposition();
        btn_Open.Action = () => OpenLootBox().Forget();

        OnClickCargoMenuAsObservable.Subscribe(ChangeTab).AddTo(this);

        ShowAreas();
        ReplaceStorage(wish?.gearVO);
    }

    /// <summary>Turns a tab's toggle on, without loading the tab.</summary>
    public void UpdateCargoMenu(CargoMenuType menu)
    {
        CargoMenu = menu;
        m_CargoMenuToggles.GetValueOrDefault(menu)?.SetSilently(true);
    }

    /// <summary>Shows a tab afresh, with all categories and its first entry selected.</summary>
    public void OnLoadContent(CargoMenuType tab)
    {
        UpdateCargoMenu(tab);
        ShowAreas();
        (m_CargoStorage.GearTabMenu, m_CargoStorage.SelectedGearIdx) = (ITEM_MOUNT_CATEGORY_TYPE.NONE, 0);

        if (tab == CargoMenuType.MISC)
            m_CargoStorage.OnLoadMiscList();
        else
            m_CargoStorage.OnLoadList();
    }

    public override void OnEscape()
    {
        if (!m_CargoStorage.CloseSortWindow())
            base.OnEscape();
    }

    protected override void OpenWearer(CUserHeroGearVO gear)
    {
        var wish = new Data_PanelLabMain
        {
            actor_idx = gear.HeroIdx,
            gear_idx = gear.HgearIdx,
            entryContent = ContentType.Cargo,
            beforeContentType = m_BeforeContentType,
        };

        Panel_Lab_Main.Open(wish, LAB_CATEGORY.GEARS).Forget();
        OnHide(Ui.fadeDuration);
    }

    private void Enter(CargoMenuType tab, Action back)
    {
        UpdateCargoMenu(tab);

        Ui.SetHUD(new Data_PanelMainHud
        {
            isBack = true,
            isOption = true,
            isHome = true,
            beforeContentType = m_BeforeContentType,
            contentType = ContentType.Cargo,
            title = Words.Of("CARGO_TITLE"),
            resources = [HUD_RESOURCE_TYPE.Minerals, HUD_RESOURCE_TYPE.Fuels, HUD_RESOURCE_TYPE.SliceFileDisk],
            actBack = back,
        });
    }

    private void ReplaceStorage(CUserHeroGearVO? selected)
    {
        if (m_CargoStorage != null)
            m_CargoStorage.Object.Destroy();

        m_CargoStorage = Template.Instantiate<Panel_CargoStorage>("ui/panel/panel_cargostorage", trs_Cargo);
        m_CargoStorage.SetData(new Data_PanelCargoStorage { parent_panel = CConstants.BelowHudPanelTag.Cargo, hGearVO = selected });
    }

    private void ChangeTab(CargoMenuType tab)
    {
        InitAnimation();
        OnLoadContent(tab);
        m_InfoPanelAnimator.Play("change", 0);
    }

    private void ShowAreas()
    {
        VisibleInfoPanelUI = CargoMenu != CargoMenuType.DECOMPOSITION;
        trs_GearStats.SetActive(CargoMenu == CargoMenuType.GEARS);
        trs_Decomposition.SetActive(CargoMenu == CargoMenuType.DECOMPOSITION);
        trs_MiscInfo.SetActive(CargoMenu == CargoMenuType.MISC);
        ClearTargetList();
    }

    private static void BackToLobby() => Panel_LobbyNew.ReturnFrom(Key);

    private void BackToLab()
    {
        if (Panel_Lab_Main.Current is { } lab)
        {
            lab.OnShow();
            Ui.GetPanel(LabGearKey)?.OnShow();
        }
        else
        {
            Ui.GetPanel<Panel_LobbyNew>()?.OnShow();
        }

        // The lab may itself have been opened from here, and will want to come back.
        if (Ui.GetMainHud()!.GetOptionStack.Any(option => option.contentType == ContentType.Cargo))
            OnHide();
        else
            Ui.DestroyPanel(Key);
    }
}

/// <summary>Leads from the lobby into the cargo.</summary>
internal sealed class CargoDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Cargo;

    public bool IsPanel => true;

    public string Note =>
        Words.Of("LOBBY_CARGO_GEAR", CUserInfo.Instance.UserHeroGears.Count, Tables.ConfigTable12.Data.cargo_max_capacity);

    // The cards stay until the cargo has faded in over them.
    public async Task Enter(Data_PanelLobbyNew? wish) =>
        await Panel_Cargo.Open().DelaySeconds(UiManager.Instance.fadeDuration, Clock.Unscaled);
}
