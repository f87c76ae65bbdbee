/*
 * Brings up the screens around login, downloads, options and the player's profile, by pairing a
 * key with the call that opens the screen. The title and prologue samples share the IsPrologueSeen
 * preference, so both set it before they open the login panel and do not depend on what ran
 * earlier. Where an opening call is followed by Forget, the sample counts as open at once and the
 * dialog goes on by itself.
 */
using Engine.Assets.Downloads;
using Kav.App;
using Kav.Assets;

namespace Kav.DevTools.Samples;

internal sealed class TitleSample() : ScreenSample(Panel_Login.Key, () =>
{
    UIPrologueView.IsPrologueSeen = true;
    UiManager.Instance.OpenPanel<Panel_Login>();
});

internal sealed class PrologueSample() : ScreenSample("prologue", () =>
{
    UIPrologueView.IsPrologueSeen = false;
    UiManager.Instance.OpenPanel<Panel_Login>().Object.InChildren<UIPrologueView>()!.PlayPrologue();
});

internal sealed class TermsSample() : ScreenSample("piece_requireagreecheck", () => LoginTask_UserAgreement.Ask().Forget());

/// <summary>With something to download, it keeps setting out for a later planet until that has come.</summary>
internal sealed class DownloadSample() : ScreenSample("piece_resourcesdownload", () => SetOut().Forget())
{
    /// <summary>
    /// The catalogs are awaited first, since the download size is asked of them. With nothing left
    /// to fetch, the progress window is shown over a download of size 0, so that there is a screen
    /// in either case.
    /// </summary>
    private static async Task SetOut()
    {
        var manager = AddressableManager.Instance;
        await manager.LoadCatalogs();

        if (manager.GetDownloadSizeBytes(AddressableLabel.AdditionalDownload) == 0)
            IDownloadDialogs.Current.ShowProgress(AssetDownloads.Current.Download(AddressableLabel.AdditionalDownload));

        // A false answer means another try after a second, for as long as it takes. The unscaled
        // clock keeps that second real when game time is slowed or stopped.
        while (!await manager.AdditionalBundleDownloads(int.MaxValue))
            await manager.DelaySeconds(1, Clock.Unscaled);
    }
}

internal sealed class PageSample() : ScreenSample(Popup_Page.Key, WebPages.ShowTerms);

internal sealed class OptionsSample() : ScreenSample(Piece_Option.Key, () => Piece_Option.Open().Forget());

internal sealed class AccountSample() : ScreenSample(
    Popup_Account_Option.Key, () => Popup_Account_Option.Open(Data_PopupAccountOption.OptionType.MoreSettings));

internal sealed class ConfirmationSample() : ScreenSample("piece_account_confirm", () => Popup_Account_Option.AskToStartOver().Forget());

internal sealed class ProfileSample() : ScreenSample(Popup_Profile.Key, Popup_Profile.Open);

internal sealed class NameSample() : ScreenSample(Piece_ProfileName.Key, Piece_ProfileName.Open);

internal sealed class PictureSample() : ScreenSample(Piece_ProfileChange.Key, Piece_ProfileChange.Open);

internal sealed class NameFormSample() : ScreenSample("popup_profilename", () => UiManager.Instance.OpenPopup<Popup_ProfileName>());

internal sealed class PictureFormSample()
    : ScreenSample("popup_profile_change", () => UiManager.Instance.OpenPopup<Popup_Profile_Change>());

internal sealed class TaggedProfileSample() : ScreenSample("pop_profile", () => CLobbyProfilePopupPresenter.Open());
