namespace Kav.App;

/// <summary>Asks for the terms, once on each device.</summary>
internal sealed class LoginTask_UserAgreement : LoginTask
{
    public override LoginTaskType type => LoginTaskType.UserAgreement;

    public static Task<bool> Ask() => UiManager.Instance.DisplaySystemInputDialogWithPieceAsync<Piece_RequireAgreeCheck>(
        Words.Of("TITLE_REQUIREAGREECHECK_POPUP_TITLE"),
        "TITLE_REQUIREAGREECHECK_POPUP_BUTTON_AGREE",
        "TITLE_REQUIREAGREECHECK_POPUP_BUTTON_LATER",
        new Data_PieceRequireAgreeCheck());

    protected override async Task<LoginTaskStatus> OnRunAsync()
    {
        if (Preferences.UserAgreement)
            return LoginTaskStatus.Succeeded;

        if (Panel_Login.Opened is { } title)
            await title.WaitForPrologue();

        if (!await Ask())
        {
            await SystemDialogs.Tell("TITLE_REQUIRETERMSAGREE_POPUP", "RETRY");
            return SetFailWithNext(LoginTaskType.ClearAssets);
        }

        Preferences.UserAgreement = true;
        Preferences.RequireGdprAgreement = true;
        return LoginTaskStatus.Succeeded;
    }
}

/// <summary>The body of the terms dialog: what the player is asked to agree to.</summary>
public sealed class Piece_RequireAgreeCheck : UiPiece
{
    private Button btn_TermsofService = null!;
    private Button btn_PrivacyPolicy = null!;

    protected override void OnCreated()
    {
        btn_TermsofService.Clicked.Subscribe(_ => WebPages.ShowTerms()).AddTo(this);
        btn_PrivacyPolicy.Clicked.Subscribe(_ => WebPages.ShowPrivacyPolicy()).AddTo(this);
    }
}

public sealed class Data_PieceRequireAgreeCheck : ISetData;
