using Kav.App;
using Kav.Battle.Units;
using Kav.Features.Tutorial;

namespace Kav.Ui.Hud;

/// <summary>The bar above nearly every screen: the way back or the player's profile, what they own, settings and home.</summary>
public sealed partial class Panel_MainHud : UiBase
{
    // The lab writes these three itself.
    public Image sp_LeaderLv_Gauge_2 = null!;
    public Label txt_LeaderLv_2 = null!;
    public SceneObject trs_Effect = null!;

    public Button btn_Home = null!;

    private readonly Stack<Data_PanelMainHud> uiOptionStack = new();
    private Data_PanelMainHud? uiHudOption;

    private SceneObject trs_Back = null!;
    private Button btn_Back = null!;
    private Label txt_Title = null!;
    private SceneObject trs_Guide = null!;
    private Button btn_Guide_Hud = null!;
    private SceneObject trs_Lab_Leader = null!;
    private SceneObject trs_Profile = null!;
    private Button btn_Profile = null!;
    private Image tex_Thumb = null!;
    private Image sp_LeaderLv_Gauge_1 = null!;
    private Label txt_LeaderLv_1 = null!;
    private Label txt_UserName = null!;
    private SceneObject trs_SubOption = null!;
    private SceneObject trs_Setting = null!;
    private Button btn_Settings = null!;
    private SceneObject trs_Home = null!;

    /// <summary>The requests of the screens below the one in front.</summary>
    public Stack<Data_PanelMainHud> GetOptionStack => uiOptionStack;

    private static CUserInfo User => CUserInfo.Instance;

    public override void SetData(ISetData data)
    {
        if (data is Data_PanelMainHud option)
            SetData(option, isBack: false);
        else
            Log.Warning($"The HUD takes no {data.GetType().Name}, and stays as it is.");
    }

    /// <param name="isBack">The request has just come off the stack, so it is only shown again.</param>
    public void SetData(Data_PanelMainHud option, bool isBack)
    {
        if (!isBack)
            Push(option);

        if (uiHudOption is not { } current)
            return;

        ShowAreas(current);
        SetHudResources(current.contentType, current.resources);
        SetPlusBtnInteractable();
        SetGuideBtn(current.contentType);
        UpdateScanProfile();
        ReportVisit(current);
    }

    /// <param name="acBack">With one, the title is a step of its own: back runs it and brings the old title again.</param>
    public void SetTitle(string title, Action? acBack = null)
    {
        if (uiHudOption is null)
            return;

        if (acBack is not null)
        {
            Push(uiHudOption.Clone());
            uiHudOption.actBack = acBack;
        }

        txt_Title.Text = uiHudOption.title = title;
    }

    public void SetSubType(ContentSubType hudSubType) => uiHudOption?.contentSubType = hudSubType;

    public void ClearOptionStack()
    {
        uiHudOption = null;
        uiOptionStack.Clear();
    }

    public Task OpenOptionAsync() => Piece_Option.Open();

    public void OnClickSetting()
    {
        if (!IsLeaving)
            OpenOptionAsync().Forget();
    }

    public void OnClickProfile()
    {
        if (!IsLeaving)
            Popup_Profile.Open();
    }

    /// <summary>Switches the ways out of the screen.</summary>
    public void EnableButton(bool value) => btn_Back.Interactable = btn_Settings.Interactable = btn_Home.Interactable = value;

    public void EnableButtons() => EnableAll(true);

    public void DisableButtons() => EnableAll(false);

    public void SetGuideBtn(ContentType hudType) => trs_Guide.SetActive(GetContentBaseTypeByHudType(hudType) != CONTENT_BASE_TYPE.NONE);

    /// <summary>The lab has a guide for each of its tabs.</summary>
    public CONTENT_BASE_TYPE GetContentBaseTypeByHudType(ContentType hudType)
    {
        var type = ContentManager.Instance.ContentTypeToContentBaseType(hudType);
        var showsHeroes = uiHudOption?.contentSubType == ContentSubType.LAB_RENEGADES;
        return type == CONTENT_BASE_TYPE.LAB_RENEGADES && !showsHeroes ? CONTENT_BASE_TYPE.LAB_SOULS : type;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Back.Action = OnClickBack;
        btn_Home.Action = OnClickHome;
        btn_Settings.Action = OnClickSetting;
        btn_Profile.Action = OnClickProfile;
        btn_Guide_Hud.Action = ShowGuide;

        FollowResources();
        User.NicknameAsOnChangeObservable.Subscribe(name => txt_UserName.Text = name).AddTo(this);
        User.PhotourlAsOnChangeObservable
            .Subscribe(photo => tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, photo))
            .AddTo(this);
    }

    private void Push(Data_PanelMainHud option)
    {
        if (uiHudOption is not null)
            uiOptionStack.Push(uiHudOption);

        UiManager.Instance.OnPushPanel();
        uiHudOption = option;
    }

    private void ShowAreas(Data_PanelMainHud option)
    {
        trs_Profile.SetActive(!option.isBack);
        trs_Back.SetActive(option.isBack);
        trs_SubOption.SetActive(!option.isOnlyTitle);
        trs_Setting.SetActive(option.isOption);
        trs_Home.SetActive(option.isHome);
        trs_Lab_Leader.SetActive(option.contentType == ContentType.Lab);
        txt_Title.Text = option.title;
        sp_LeaderLv_Gauge_1.Amount = User.LeaderProgress;
        txt_LeaderLv_1.SetNumber(User.LeaderLevel);
    }

    private void ReportVisit(Data_PanelMainHud option)
    {
        var (contents, tutorial) = (ContentManager.Instance, EntryTutorialManager.Instance);
        var visited = GetContentBaseTypeByHudType(option.contentType);
        tutorial.OnMainHUDBeforeContentOpenPopup(visited, out var proceedNext);

        if (!proceedNext)
            return;

        contents.SendContentOpenProtocol(visited).Forget();
        var opened = Array.Find(Enum.GetValues<CONTENT_OPEN_TYPE>(), contents.IsUnlockingContentByOpenType);

        if (option is { contentType: ContentType.Lobby, isBackToLobby: true } && contents.gotoContentType == CONTENT_OPEN_TYPE.NONE
            && opened != CONTENT_OPEN_TYPE.NONE)
            tutorial.OnLobbyBeforeContentOpen(opened);

        contents.gotoContentType = CONTENT_OPEN_TYPE.NONE;
    }

    private void ShowGuide()
    {
        if (uiHudOption is not null)
            ContentManager.Instance.ShowContentGuidePopup(GetContentBaseTypeByHudType(uiHudOption.contentType)).Forget();
    }

    private void EnableAll(bool value)
    {
        EnableButton(value);
        btn_Guide_Hud.Interactable = btn_Profile.Interactable = value;

        foreach (var group in dic_Resources.Values)
        {
            group.btn_Bg.Interactable = value;
            group.btn_Plus?.Interactable = value;
        }
    }
}
