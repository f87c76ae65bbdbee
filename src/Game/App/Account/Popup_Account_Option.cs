using static Kav.App.Data_PopupAccountOption;

namespace Kav.App;

/// <summary>The weighty account choices: another sign-in, another account, a fresh start, deletion.</summary>
public sealed class Popup_Account_Option : UiPopup
{
    public const string Key = "popup_account_option";

    private const string StartOver = "CREATE_NEW_ACCOUNT";
    private const string ChangeWord = "SETTINGS_MENU_ACCOUNT_CHANGE_POPUP_CONFIRM_TEXT";
    private const string EraseWord = "SETTINGS_MENU_ACCOUNT_INITIALIZATION_POPUP_CONFIRM_TEXT";

    private Label txt_Title = null!;
    private Label txt_desc = null!;
    private Button btn_GoogleLogin = null!;
    private Button btn_FacebookLogin = null!;
    private Button btn_CreateNewaccount = null!;
    private Button btn_AccountWithdrawal = null!;
    private Button btn_Close = null!;
    private OptionType _mode;
    private Task _flow = Task.CompletedTask;

    public static void Open(OptionType mode) =>
        UiManager.Instance.OpenSystemPopup(Key).SetData(new Data_PopupAccountOption { optionType = mode });

    public override void SetData(ISetData data)
    {
        _mode = (data as Data_PopupAccountOption)?.optionType ?? OptionType.MoreSettings;

        var hasMore = _mode == OptionType.MoreSettings;
        var stem = $"SETTINGS_MENU_ACCOUNT_SUBJECT_ACCOUNT_BUTTON_{(hasMore ? "MORE_OPTIONS" : "CHANGE_SOCIAL_ACCOUNT")}_POPUP";

        txt_Title.Text = Words.Of($"{stem}_TITLE");
        txt_desc.Text = AccountDialogs.OfferSignIns(btn_GoogleLogin, btn_FacebookLogin)
            ? Words.Of($"{stem}_DESC")
            : KAV_COMMON_EXCEPTION_ERROR_CODE.UNSUPPORTED_PLATFORM.GetError();
        btn_CreateNewaccount.Object.SetActive(hasMore);
        btn_AccountWithdrawal.Object.SetActive(hasMore && !CGameNetwork.IsOffline);
    }

    /// <param name="warning">The end of the warning's key; by default the one that fits this account.</param>
    internal static Task<bool> AskToStartOver(string? warning = null) =>
        AccountDialogs.Confirm(StartOver, AccountDialogs.Text(StartOver, warning ?? AccountDialogs.ForAccount), EraseWord);

    protected override void OnCreated()
    {
        Bind(btn_GoogleLogin, () => UsePlatform(PLATFORM_TYPE.AOS));
        Bind(btn_FacebookLogin, () => UsePlatform(PLATFORM_TYPE.FACEBOOK));
        Bind(btn_CreateNewaccount, CreateNewAccountAsync);
        Bind(btn_AccountWithdrawal, DeleteAccountAsync);
        btn_Close.Clicked.Subscribe(_ => Close()).AddTo(this);
    }

    private static async Task SignInWithOtherPlatformAsync(PLATFORM_TYPE platform)
    {
        const string flow = "LOGIN_OTHER_ACCOUNT";
        var (found, outcome) = await AuthManager.Instance.FindUserInfoWithPlatform(platform);

        if (found is not { nickname.Length: > 0 })
        {
            var nobody = new AuthOutcome(false, KAV_COMMON_EXCEPTION_ERROR_CODE.NOT_FOUND_PLATFORM_APP_ID);

            await AccountDialogs.TellFailure(flow, found is null ? outcome : nobody);
            return;
        }

        var warning = AccountDialogs.Text(flow, AccountDialogs.ForAccount, found.nickname, found.level);

        if (!await AccountDialogs.Confirm(flow, warning, ChangeWord))
            return;

        outcome = await AuthManager.Instance.SignInWithOtherPlatformAsync(found.platformType, found.token);
        await AccountDialogs.TellOutcome(flow, outcome);

        if (outcome.Success)
            CSceneModel.Current.MoveToLoginScene();
    }

    private static async Task CreateNewAccountAsync()
    {
        if (!await AskToStartOver())
            return;

        // The offline server has one player, whoever asks: a new guest alone would find the old game again.
        if (CGameNetwork.IsOffline && await CGameNetwork.Instance.Send(AuthManager.Identify(new CResetUserProtocolParameter())) is null)
            return;

        AuthManager.Instance.ClearAuths();
        await AccountDialogs.Tell(StartOver, "RESULT");
        CSceneModel.Current.MoveToLoginScene();
    }

    private static async Task DeleteAccountAsync()
    {
        const string flow = "DELETE_THIS_ACCOUNT";

        if (!await AccountDialogs.Confirm(flow, AccountDialogs.Text(flow, "DESC"), EraseWord))
            return;

        if (await CGameNetwork.Instance.SendForCode(new CDeleteAccountProtocolParameter()) is { has_error: true } refusal)
        {
            await AccountDialogs.TellFailure(flow, AuthManager.Refusal(refusal));
            return;
        }

        await AccountDialogs.Tell(flow, "RESULT");
        CSceneModel.Current.MoveToLoginScene();
    }

    private static async Task ChangeLinkedPlatformAccountAsync(PLATFORM_TYPE platform) =>
        await AccountDialogs.TellOutcome("RESYNC_SOCIAL_ACCOUNT", await AuthManager.Instance.ChangeLinkedPlatformAccountAsync(platform));

    private Task UsePlatform(PLATFORM_TYPE platform) =>
        _mode == OptionType.MoreSettings ? SignInWithOtherPlatformAsync(platform) : ChangeLinkedPlatformAccountAsync(platform);

    private void Bind(Button button, Func<Task> flow) =>
        button.Clicked.Where(_ => _flow.IsCompleted).Subscribe(_ => (_flow = flow()).Forget()).AddTo(this);
}

public sealed class Data_PopupAccountOption : ISetData
{
    public OptionType optionType;

    public enum OptionType
    {
        ChangeLinkedPlatformAccount,
        MoreSettings,
    }
}
