namespace Kav.App;

/// <summary>The questions and results of account changes. A flow is the middle of its string keys.</summary>
internal static class AccountDialogs
{
    private const string Stem = "SETTINGS_MENU_ACCOUNT_DETAIL_POPUP_";

    /// <summary>The end of the key of a text that differs between guests and linked accounts.</summary>
    public static string ForAccount => CUserInfo.Instance.PrefAccountPlatform == PLATFORM_TYPE.GUEST ? "DESC_FOR_GUEST" : "DESC_FOR_SYNK";

    public static string Text(string flow, string part, params ReadOnlySpan<object?> arguments) =>
        Words.Of($"{Stem}{flow}_{part}", arguments);

    /// <summary>Hides the sign-ins that nobody would answer, and says whether any is left.</summary>
    public static bool OfferSignIns(Button google, Button facebook)
    {
        google.SetActive(AuthManager.Instance.IsAvailable(PLATFORM_TYPE.AOS));
        facebook.SetActive(AuthManager.Instance.IsAvailable(PLATFORM_TYPE.FACEBOOK));

        var isAnyLeft = google.Object.ActiveSelf || facebook.Object.ActiveSelf;
        google.Object.Parent!.SetActive(isAnyLeft);
        return isAnyLeft;
    }

    /// <summary>A question that only typing a word answers with yes.</summary>
    public static Task<bool> Confirm(string flow, string message, string wordKey) =>
        UiManager.Instance.DisplaySystemInputDialogWithPieceAsync<Piece_Account_Confirm>(
            Text(flow, "TITLE"),
            $"{Stem}{flow}_BUTTON_OK",
            $"{Stem}{flow}_BUTTON_CANCEL",
            new Data_PieceAccountConfirm { message = message, inputKey = wordKey },
            isLoss: true);

    public static Task Tell(string flow, string result, params ReadOnlySpan<object?> arguments) =>
        UiManager.Instance.DisplaySystemDialogAsync(
            Text(flow, $"{result}_TITLE"), Text(flow, $"{result}_DESC", arguments), $"{Stem}{flow}_{result}_BUTTON");

    public static Task TellOutcome(string flow, AuthOutcome outcome) =>
        outcome.Success ? Tell(flow, "RESULT_SUCCESS") : TellFailure(flow, outcome);

    public static Task TellFailure(string flow, AuthOutcome outcome) =>
        outcome.Code == 0 ? Task.CompletedTask : Tell(flow, "RESULT_FAIL", outcome.Code.GetError());
}
