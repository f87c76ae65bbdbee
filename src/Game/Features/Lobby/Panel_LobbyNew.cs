using Kav.App;
using Kav.Assets;
using Kav.Battle.Adventure;
using Kav.Features.Campaign;
using Kav.Features.GrowthGoals;
using Kav.Features.Tutorial;
using Kav.Kept;
using Kav.Ui.Hud;

namespace Kav.Features.Lobby;

/// <summary>Home between trips: the doors to everything else, and what is new behind them.</summary>
public sealed partial class Panel_LobbyNew : UiBase
{
    public TutorialMode tutorialMode;

    private readonly List<Data_GridItemLobbyCell> menuItems = [];
    private readonly Subject<Unit> onLobbyCardClickedSubject = new();
    private ContentType lobbyEntryContentType;
    private string _remark = "";

    [Child("ScrollView")]
    private Panel_LobbyNew_ScrollView scrollView = null!;

    private Button btn_Event = null!;
    private Button btn_Guide = null!;
    private Button btn_Continue = null!;
    private Label txt_Continue = null!;
    private Label txt_Stage = null!;
    private LobbyPilot trs_Pilot = null!;
    private ScrollItemContainer<ScrollItem_dot> stm_Dot = null!;

    public enum TutorialMode
    {
        None,
        AcceptOnlyClickCampaign,
        AcceptOnlyClickScanner,
    }

    public static Panel_LobbyNew? Instance => GameLoop.Current.Find<Panel_LobbyNew>() is { IsAlive: true } panel ? panel : null;

    /// <summary>Fires on every tap on the card in the middle, before it is acted on.</summary>
    public Observable<Unit> OnLobbyCardClickedObservable => onLobbyCardClickedSubject;

    private static CUserInfo User => CUserInfo.Instance;

    private static ContentManager Contents => ContentManager.Instance;

    private Data_GridItemLobbyCell SelectedCard => menuItems[Math.Max(scrollView.SelectedIndex, 0)];

    public static bool isBaseOpenContent(ContentType contentType) => contentType == ContentType.Mail;

    /// <summary>Whether anything lies behind the card.</summary>
    public static bool IsBuilt(ContentType content) => content == ContentType.Mail || LobbyDoors.Current.Find(content) is not null;

    /// <summary>Closes a panel that was entered by a card, and shows the cards again if this scene has them.</summary>
    public static void ReturnFrom(string panelKey)
    {
        UiManager.Instance.GetPanel<Panel_LobbyNew>()?.OnShow();
        UiManager.Instance.DestroyPanel(panelKey);
    }

    public override void SetData(ISetData data) => SetDataAsync(data).Forget();

    public override async Task SetDataAsync(ISetData data)
    {
        var wish = data as Data_PanelLobbyNew ?? Data_PanelLobbyNew.From(null);
        lobbyEntryContentType = wish.destContent;
        CApplicationManager.Instance?.UpdateNotificationActionLog();

        btn_Event.SetActive(false);
        DealCards();
        ShowRoad();
        ShowHud(wish);

        if (!KeptRequests.Current.Round.IsCompleted)
            ShowLateWins().Forget();

        if (User.HasBattlePlayData)
        {
            await CAdventureSaveManager.Instance.SendLoadProtocol().For(this);
            ShowRoad();
        }

        CheckLobbyInfo().Forget();

        if (LobbyDoors.Current.Find(wish.destContent) is { IsPanel: true } door)
        {
            await door.Enter(wish).For(this);

            // Left beneath the room, the cards would still answer keys and stray taps.
            OnHide(0);
        }

        _destination = wish.openContent;
        scrollView.FocusCell(GetCellIdxByContentType(wish.Focus), 0);
        scrollView.IsChosen = wish.openContent != ContentType.None;
        CGrowthGoalManager.Instance.SetData();
        EntryTutorialManager.Instance.OnLobbyEntered(out _);
    }

    // A visit behind a card may have given a waiting adventure up.
    public override void OnShow(float duration = 0, Action<UiBase>? finished = null, ISetData? data = null)
    {
        base.OnShow(duration, finished, data);
        scrollView.IsChosen = false;

        if (menuItems.Count > 0)
            ShowRoad();
    }

    /// <summary>What has no card of its own counts as the campaign's.</summary>
    public int GetCellIdxByContentType(ContentType contentType) =>
        menuItems.FindIndex(card => card.contentType == contentType) is >= 0 and var index
            ? index
            : menuItems.FindIndex(card => card.contentType == ContentType.Campaign);

    public void ScrollMoveToSelectCell(ContentType contentType)
    {
        SetContentCellLockState();
        _destination = contentType;
        scrollView.FocusCell(GetCellIdxByContentType(contentType), 0);
        scrollView.IsChosen = true;
    }

    public bool OnSelectionBlock(int index) => tutorialMode switch
    {
        TutorialMode.AcceptOnlyClickCampaign => menuItems[index].contentType != ContentType.Campaign,
        TutorialMode.AcceptOnlyClickScanner => menuItems[index].contentType != ContentType.Scanner,
        _ => false,
    };

    public void OnSelectionChanged(int index)
    {
        stm_Dot.Foreach((place, dot) => dot.sp_On.SetActive(place == index));
        btn_Guide.Interactable = Tables.ContentGuideTable.FindByContentType(GuideOf(SelectedCard)) is not null;
        RemarkOnCard();
        UnlockIfDue(SelectedCard).Forget();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameLoop.Current.Provide(this);
        scrollView.OnSelectionChanged(OnSelectionChanged);
        scrollView.OnSelectionCellClick((cell, index, subIndex) => OnSelectionCellClick(cell, index, subIndex));
        scrollView.OnSelectionBlock(OnSelectionBlock);

        btn_Event.Action = AttendanceManager.Instance.OpenAttendance;
        btn_Guide.Action = () => Contents.ShowContentGuidePopup(GuideOf(SelectedCard)).Forget();
        btn_Continue.Action = Continue;
        this.Every(CalendarMilliseconds, Clock.Unscaled).Subscribe(_ => CheckCalendar()).AddTo(this);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();

        if (!_hasAskedForNews)
            return;

        SetContentCellLockState();
        WelcomeBack().Forget();
    }

    private static CONTENT_BASE_TYPE GuideOf(Data_GridItemLobbyCell card) => Contents.ContentTypeToContentBaseType(card.contentType);

    private static void ShowHud(Data_PanelLobbyNew wish)
    {
        if (Contents.gotoContentType == CONTENT_OPEN_TYPE.NONE && wish.destContent != ContentType.Lobby)
            Contents.gotoContentType = Contents.contentTypeToContentOpenType(wish.destContent);

        var hud = Data_PanelMainHud.ForLobby();
        hud.beforeContentType = wish.entryContent;
        hud.isBackToLobby = wish.entryContent == ContentType.Lobby || wish.destContent == ContentType.Lobby;
        UiManager.Instance.SetHUD(hud);
    }

    private void DealCards()
    {
        var pictures = AddressableManager.Instance.LoadAtlas("Lobby");
        var split = Card(ContentType.Mission, "IMG_Lobby_Mission");
        (split.isDual, split.dualContentType, split.btndualImage) = (true, ContentType.Mail, pictures.GetSprite("IMG_Lobby_Mail"));

        menuItems.Clear();
        menuItems.AddRange(
            Card(ContentType.Cargo, "IMG_Lobby_Cargo"),
            Card(ContentType.Lab, "IMG_Lobby_Lab"),
            Card(ContentType.Campaign, "IMG_Lobby_Campagin"),
            Card(ContentType.Scanner, "IMG_Lobby_Scan"),
            Card(ContentType.Capsule, "IMG_Lobby_Fabricator"),
            Card(ContentType.Shop, "IMG_Lobby_Shop"),
            split);

        if (stm_Dot.Count != menuItems.Count)
            stm_Dot.Count = menuItems.Count;

        SetContentCellLockState();

        Data_GridItemLobbyCell Card(ContentType content, string picture) =>
            new() { contentType = content, btnImage = pictures.GetSprite(picture) };
    }

    // A slow server may book them when the cards have already been dealt, and what they open is in the middle.
    private async Task ShowLateWins()
    {
        await KeptRequests.Current.Round.For(this);
        SetContentCellLockState();
        ShowRoad();
        RemarkOnCard();
        await UntilUndisturbed();
        await UnlockIfDue(SelectedCard);
    }

    // News may have made what Dwindle has said of the card in the middle untrue.
    private void RemarkOnCard()
    {
        var remark = CardWords.Remark(SelectedCard is { isDualNew: true } ? SelectedCard.dualContentType : SelectedCard.contentType);

        if (remark != _remark)
            trs_Pilot.Say(_remark = remark);
    }

    private void ShowRoad() => (txt_Continue.Text, txt_Stage.Text) = (CampaignDoor.Call, CampaignDoor.StageNumber);

    private sealed class ScrollItem_dot : ScrollItemBase
    {
        public SceneObject sp_On = null!;
    }
}
