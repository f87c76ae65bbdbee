using Kav.Assets;

namespace Kav.App;

/// <summary>Terms, privacy and help: on the game's web site if this build has one and a browser opens, else in the game itself.</summary>
public static class WebPages
{
    public static void ShowTerms() => Show(Const.TermsofServiceUrl, "PAGE_TERMS");

    public static void ShowPrivacyPolicy() => Show(Const.PrivacyPolicyUrl, "PAGE_PRIVACY");

    /// <summary>Ends when the player is back in the game, as far as the game can tell.</summary>
    public static Task ShowHelpCenter(long userIdx) =>
        WebViewHelper.ShowHelpCenter(userIdx) ? Task.CompletedTask : Popup_Page.Show("PAGE_HELP");

    private static void Show(string url, string page)
    {
        if (!WebViewHelper.ShowUrl(url))
            Popup_Page.Show(page).Forget();
    }
}
