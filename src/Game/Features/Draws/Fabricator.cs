using Kav.Features.Draws.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Ui.Hud;

namespace Kav.Features.Draws;

/// <summary>Where the player comes to the fabricator from, and so where its back button leads.</summary>
public sealed class Data_PanelFabricator : ISetData
{
    public ContentType entryContent = ContentType.Lobby;
}

/// <summary>The draw machine: the player chooses personas, gear or a hero, pulls the lever and sees what comes out.</summary>
public sealed partial class Fabricator : UiBase
{
    public const string Key = "panel_fabricator";

    /// <summary>The name of a scene in which the machine runs without HUD and server.</summary>
    public const string PreviewScene = "Fabricator";

    private const string Title = "Fabricator";

    private FabricatorResultData fabricatorResultData = null!;
    private DrawOffers _offers = new();
    private Task _asking = Task.CompletedTask;
    private bool isGetInfoComplete;

    private static UiManager Ui => UiManager.Instance;

    private static CUserInfo User => CUserInfo.Instance;

    private bool IsPreview => fabricatorResultData.isTest;

    private bool IsIdle => IsAlive && IsShown && uiMachine.Object.ActiveSelf;

    public static Fabricator Open(Data_PanelFabricator? data = null) => (Fabricator)Ui.OpenPanel(Key, data: data ?? new());

    public override void SetData(ISetData data)
    {
        fabricatorResultData.isTest = SceneManager.Current.Active.Name == PreviewScene;
        ResetResult();

        if (IsPreview)
        {
            (_offers, isGetInfoComplete) = (DrawOffers.ForPreview(), true);
            ShowOffers();
            return;
        }

        SetHud((data as Data_PanelFabricator)?.entryContent ?? ContentType.Lobby);
        SetToggleBtnActive(false);
        GetFabricatorInfo().Forget();
    }

    public override void OnEscape()
    {
        if (fabricatorItemInfoPopup.Object.ActiveSelf)
            fabricatorItemInfoPopup.Close();
        else if (IsIdle)
            base.OnEscape();
        else if (collectBtnParent.ActiveSelf)
            collectBtn.Click();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        fabricatorResultData = FabricatorResultData.Current;
        BindMachine();
        BindResults();

        Ui.GetMainHud()?.btn_Home.Clicked.Subscribe(_ => Object.Destroy()).AddTo(this);

        // The day's gift can arrive while the machine stands open.
        Observable.CombineLatest(User.SpecialPieces, User.EquipBoxes, User.Stars, (souls, boxes, stars) => (souls, boxes, stars))
            .DistinctUntilChanged().Where(_ => isGetInfoComplete && IsIdle).Subscribe(_ => RefreshOffers()).AddTo(this);
    }

    protected override void OnDestroyed()
    {
        DeleteGrowthGoalProduceData();
        base.OnDestroyed();
    }

    private static void SetHud(ContentType entry) => Ui.SetHUD(new Data_PanelMainHud
    {
        isBack = true,
        isOption = true,
        isHome = true,
        contentType = ContentType.Capsule,
        title = Title,
        resources = [HUD_RESOURCE_TYPE.SpecialPieces, HUD_RESOURCE_TYPE.EquipBoxes, HUD_RESOURCE_TYPE.Stars],
        actBack = entry == ContentType.Scanner ? ScannerDoor.Return : BackToLobby,
    });

    // Opened over a planet's map, there is no lobby, and the map comes back into view. Dwindle's offer means nothing there.
    private static void BackToLobby()
    {
        MascotAnnouncer.Dismiss();
        Panel_LobbyNew.ReturnFrom(Key);
    }

    private async Task GetFabricatorInfo()
    {
        if (!await _offers.Ask().For(this))
        {
            ShowState("FABRICATOR_STATE_SILENT", "bad");
            return;
        }

        isGetInfoComplete = true;
        ShowOffers();

        if (!await ShowUnseenDraw())
            await CheckGrowthGoalPopup();
    }

    private void RefreshOffers()
    {
        if (_asking.IsCompleted && !IsPreview)
            (_asking = Refresh()).Forget();

        async Task Refresh()
        {
            if (await _offers.Ask().For(this) && IsIdle)
                ShowOffers();
        }
    }
}

/// <summary>Leads to the fabricator: from the lobby's card, from the Stars of the top bar, and from the scanner's goals.</summary>
internal sealed class FabricatorDoor : ILobbyDoor
{
    public ContentType Content => ContentType.Capsule;

    public bool IsPanel => true;

    public string Note => Words.Of("FABRICATOR_CARD_NOTE");

    // The cards stay until the machine has faded in over them.
    public async Task Enter(Data_PanelLobbyNew? wish) =>
        await Fabricator.Open(new() { entryContent = wish?.entryContent ?? ContentType.Lobby })
            .DelaySeconds(UiManager.Instance.fadeDuration, Clock.Unscaled);
}
