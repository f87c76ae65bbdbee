using Kav.App;
using Kav.Battle.Units;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Features.Tutorial;

namespace Kav.Ui.Hud;

/// <summary>The bar over the scanner: the ways out, and a counter for everything that a scan can pay.</summary>
public sealed partial class Panel_ScanHud : UiBase
{
    private readonly Stack<Data_PanelScanHud> uiOptionStack = new();
    private Data_PanelScanHud? uiHudOption;

    private SceneObject trs_Back = null!;
    private Button btn_Back = null!;
    private Label txt_Title = null!;
    private SceneObject trs_Profile = null!;
    private Button btn_Profile = null!;
    private Image tex_Thumb = null!;
    private Label txt_UserName = null!;
    private Button btn_Guide_ScanHud = null!;
    private SceneObject trs_SubOption = null!;
    private Button trs_Resources = null!;
    private SceneObject trs_Setting = null!;
    private Button btn_Settings = null!;
    private SceneObject trs_Home = null!;
    private Button btn_Home = null!;

    private static CUserInfo User => CUserInfo.Instance;

    public override void SetData(ISetData data) => SetData(data as Data_PanelScanHud, isBack: false);

    /// <param name="isBack">The request has just come off the stack, so it is only shown again.</param>
    public void SetData(Data_PanelScanHud? option, bool isBack)
    {
        if (!isBack)
            Push(option);

        if (uiHudOption is { } current)
            ShowAreas(current);

        EntryTutorialManager.Instance.OnScanHUDBeforeContentOpenPopup(out var proceedNext);

        if (proceedNext)
            ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.SCANNER).Forget();
    }

    /// <param name="acBack">With one, the title is a step of its own: the back button runs it and brings the old title again.</param>
    public void SetTitle(string title, Action? acBack = null)
    {
        if (uiHudOption is null)
            return;

        if (acBack is not null)
        {
            Push(uiHudOption.Clone());
            uiHudOption.actBack = acBack;
            btn_Back.Action = StepBack;
        }

        txt_Title.Text = uiHudOption.title = title;
    }

    public void EnableButton(bool value)
    {
        btn_Back.Interactable = btn_Settings.Interactable = btn_Home.Interactable = btn_Guide_ScanHud.Interactable = value;

        // The counters keep their light, since winnings fly to them.
        trs_Resources.Object.GetOrAdd<UiGroup>().Interactable = value;
    }

    public void OnActionBackHUD() => GoBack();

    /// <summary>What the arrow and the back key do. False during a scan, when the key only ends auto spin.</summary>
    public bool GoBack()
    {
        if (!btn_Back.IsUsable)
        {
            CScanModel.Current?.EndAutoWithScan();
            return false;
        }

        UiManager.Instance.OnBackPanel();
        StepBack();
        UiManager.Instance.HideScanHUD();
        return true;
    }

    public void OnClickHome()
    {
        uiOptionStack.Clear();
        UiManager.Instance.HideScanHUD();
        CSceneModel.Current.SetNextScene(
            SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lobby, entryContent = ContentType.Scanner });
    }

    public Task OpenOptionAsync() => Piece_Option.Open();

    public void OnClickSetting() => OpenOptionAsync().Forget();

    public void OnClickProfile() => Popup_Profile.Open();

    public void OnClickResourceInfo(List<HUD_RESOURCE_TYPE> list)
    {
        var tutorial = EntryTutorialManager.Instance;
        Piece_ResourceList.Open([.. list], new ButtonInfo(Words.Of("COMMON_OK_TEXT"), tutorial.OnScanHUDResourcePopupClosed));
        tutorial.OnScanHUDResourceBtnClicked();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Home.Action = OnClickHome;
        btn_Settings.Action = OnClickSetting;
        btn_Profile.Action = OnClickProfile;
        btn_Guide_ScanHud.Action = () => ContentManager.Instance.ShowContentGuidePopup(CONTENT_BASE_TYPE.SCANNER).Forget();

        FollowResources();
        UpdateScanProfile(isLevelUp: false).Forget();
        User.NicknameAsOnChangeObservable.Subscribe(txt_UserName, static (name, label) => label.Text = name).AddTo(this);
        User.PhotourlAsOnChangeObservable.Subscribe(ShowPhoto).AddTo(this);
    }

    private void ShowPhoto(string photo) => tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, photo);

    private void Push(Data_PanelScanHud? option)
    {
        if (uiHudOption is { } below)
            uiOptionStack.Push(below);

        uiHudOption = option;
        UiManager.Instance.OnPushPanel();
    }

    private void StepBack()
    {
        uiHudOption?.actBack?.Invoke();

        if (uiOptionStack.TryPop(out var below))
            SetData(uiHudOption = below, isBack: true);
    }

    private void ShowAreas(Data_PanelScanHud option)
    {
        btn_Back.Action = OnActionBackHUD;
        trs_Resources.Action = () => OnClickResourceInfo(option.resources);
        txt_Title.Text = option.title;
        trs_Back.SetActive(option.isBack);
        trs_Profile.SetActive(!option.isBack);
        trs_Home.SetActive(option.isHome);
        trs_Setting.SetActive(option.isOption);
        trs_SubOption.SetActive(!option.isOnlyTitle);
        ShowCounters(option);
    }
}
