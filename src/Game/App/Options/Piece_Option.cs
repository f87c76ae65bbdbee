using Engine.Graphics;
using Kav.Assets;
using static Kav.App.Data_PopupAccountOption;

namespace Kav.App;

/// <summary>The options, in five tabs.</summary>
public sealed class Piece_Option : UiPiece
{
    public const string Key = "piece_option";

    private static readonly Vector2 WindowSize = new(1200, 750);

    [Child("tgl_Menu")] private List<Toggle> list_Menu = null!;
    private List<SceneObject> m_Pages = null!;
    private Label txt_OptionTitle = null!;
    private Toggle tgl_BGM = null!;
    private Toggle tgl_SFX = null!;
    private Toggle tgl_FullScreen = null!;
    private Toggle tgl_QualityLevelHigh = null!;
    private Toggle tgl_QualityLevelMedium = null!;
    private Toggle tgl_QualityLevelLow = null!;
    private Toggle tgl_Shadow = null!;
    private Toggle tgl_Allow = null!;
    private SceneObject trs_Guest_account = null!;
    private SceneObject trs_Synced_account = null!;
    private Label txt_Account_status = null!;
    private Label txt_Guest = null!;
    private Button btn_GoogleLogin = null!;
    private Button btn_FacebookLogin = null!;
    private Button btn_AccountChange = null!;
    private Button btn_Account_Option = null!;
    private Button btn_HelpCenter = null!;
    private Button btn_TermsofService = null!;
    private Button btn_PrivacyPolicy = null!;
    private Label txt_Version = null!;

    public static Task Open(OptionTap tab = OptionTap.Audio) => UiManager.Instance.DisplayDialogWithPieceAsync(new MessageBoxInfo
    {
        mb_Title = Words.Of("COMMON_OPTION_TEXT"),
        windowSize = WindowSize,
        str_PieceName = Key,
        pieceData = new Data_PieceOption { Tab = tab },
        mb_BtnInfos = [new ButtonInfo(Words.Of("COMMON_CLOSE_TEXT"))],
    });

    public override void SetData(ISetData data) => list_Menu[(int)((data as Data_PieceOption)?.Tab ?? OptionTap.Audio)].IsOn = true;

    protected override void OnCreated()
    {
        foreach (var (tab, toggle) in list_Menu.Index())
            toggle.Values.Where(isOn => isOn).Subscribe(_ => SetActiveTap(tab)).AddTo(this);

        BindDeviceOptions();
        BindAccount();

        OnClick(btn_HelpCenter, () => WebPages.ShowHelpCenter(CUserInfo.Instance.Useridx).Forget());
        OnClick(btn_TermsofService, WebPages.ShowTerms);
        OnClick(btn_PrivacyPolicy, WebPages.ShowPrivacyPolicy);

        // A player reads the same as on the title screen.
        txt_Version.Text = Const.IsInternalBuild ? Const.VersionLine : CMiscFunc.GetAppVersion();
    }

    private static async Task ConnectGuestWithAccountAsync(PLATFORM_TYPE platform)
    {
        AuthOutcome outcome;

        using (EventSystemScope.Lock())
            outcome = await AuthManager.Instance.LinkGuestAccountWithPlatform(platform);

        await AccountDialogs.TellOutcome("SYNC_SOCIAL_ACCOUNT", outcome);
    }

    private void BindDeviceOptions()
    {
        var options = GameOptionManager.Instance;
        var preset = options.ActivePreset;

        Bind(tgl_BGM, preset.BGMOn, on: true, off: false);
        Bind(tgl_SFX, preset.SFXOn, on: true, off: false);
        Bind(tgl_FullScreen, options.FullScreen, on: true, off: false);
        Bind(tgl_Shadow, preset.ShadowType, on: ShadowType.Detail, off: ShadowType.Disable);
        BindQuality(tgl_QualityLevelLow, QualityLevel.Low);
        BindQuality(tgl_QualityLevelMedium, QualityLevel.Medium);
        BindQuality(tgl_QualityLevelHigh, QualityLevel.High);

        tgl_Allow.SetSilently(Reminders.AreAllowed);
        tgl_Allow.Changed.Subscribe(isOn => Reminders.AreAllowed = isOn).AddTo(this);

        void BindQuality(Toggle toggle, QualityLevel level)
        {
            if (preset.QualityLevel.Value == level)
                toggle.IsOn = true;

            toggle.OnActiveAsUnitObservable().Subscribe(_ => preset.QualityLevel.Value = level).AddTo(this);
        }
    }

    private void BindAccount()
    {
        OnClick(btn_GoogleLogin, () => ConnectGuestWithAccountAsync(PLATFORM_TYPE.AOS).Forget());
        OnClick(btn_FacebookLogin, () => ConnectGuestWithAccountAsync(PLATFORM_TYPE.FACEBOOK).Forget());
        OnClick(btn_AccountChange, () => Popup_Account_Option.Open(OptionType.ChangeLinkedPlatformAccount));
        OnClick(btn_Account_Option, () => Popup_Account_Option.Open(OptionType.MoreSettings));
        CUserInfo.Instance.OnChangeAccountPlatformAsObservable().Prepend(Unit.Default).Subscribe(_ => UpdateAccountButtons()).AddTo(this);
    }

    private void Bind<T>(Toggle toggle, Value<T> option, T on, T off) where T : struct
    {
        option.Subscribe(value => toggle.SetSilently(!value.Equals(off))).AddTo(this);
        toggle.Changed.Subscribe(isOn => option.Value = isOn ? on : off).AddTo(this);
    }

    private void OnClick(Button button, Action action) => button.Clicked.Subscribe(_ => action()).AddTo(this);

    private void SetActiveTap(int tab)
    {
        foreach (var (index, page) in m_Pages.Index())
            page.SetActive(index == tab);

        txt_OptionTitle.Text = list_Menu[tab].Object.InChildren<Label>(includeInactive: true)!.Text;
    }

    private void UpdateAccountButtons()
    {
        var platform = CUserInfo.Instance.PrefAccountPlatform;

        txt_Guest.Text = Words.Of(AccountDialogs.OfferSignIns(btn_GoogleLogin, btn_FacebookLogin)
            ? "SETTINGS_MENU_ACCOUNT_SUBJECT_ACCOUNT_ITEM_GUEST"
            : "SETTINGS_MENU_ACCOUNT_SUBJECT_ACCOUNT_ITEM_GUEST_ALONE");
        trs_Guest_account.SetActive(platform == PLATFORM_TYPE.GUEST);
        trs_Synced_account.SetActive(platform != PLATFORM_TYPE.GUEST);
        txt_Account_status.Text = platform switch
        {
            PLATFORM_TYPE.IOS => Words.Of("SETTINGS_MENU_ACCOUNT_SUBJECT_ACCOUNT_ITEM_APPLE_LINKED"),
            PLATFORM_TYPE.AOS => Words.Of("SETTINGS_MENU_ACCOUNT_SUBJECT_ACCOUNT_ITEM_GOOGLE_LINKED"),
            PLATFORM_TYPE.FACEBOOK => Words.Of("SETTINGS_MENU_ACCOUNT_SUBJECT_ACCOUNT_ITEM_FACEBOOK_LINKED"),
            _ => "",
        };
    }
}

public sealed class Data_PieceOption : ISetData
{
    public OptionTap Tab { get; init; }
}

public enum OptionTap
{
    Audio,
    Video,
    Account,
    About,
    Notification,
}
