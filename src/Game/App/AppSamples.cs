using Engine.Assets.Downloads;
using Kav.Assets;
using Kav.DevTools;

namespace Kav.App;

/// <summary>A sample that only has to be asked to open.</summary>
internal abstract class AppSample(string key, Action open) : IScreenSample
{
    public string Key => key;

    public Task Open()
    {
        open();
        return Task.CompletedTask;
    }
}

internal sealed class TitleSample() : AppSample(Panel_Login.Key, () =>
{
    UIPrologueView.IsPrologueSeen = true;
    UiManager.Instance.OpenPanel<Panel_Login>();
});

internal sealed class PrologueSample() : AppSample("prologue", () =>
{
    UIPrologueView.IsPrologueSeen = false;
    UiManager.Instance.OpenPanel<Panel_Login>().Object.InChildren<UIPrologueView>()!.PlayPrologue();
});

internal sealed class TermsSample() : AppSample("piece_requireagreecheck", () => LoginTask_UserAgreement.Ask().Forget());

/// <summary>With something to download, it keeps setting out for a later planet until that has come.</summary>
internal sealed class DownloadSample() : AppSample("piece_resourcesdownload", () => SetOut().Forget())
{
    private static async Task SetOut()
    {
        var manager = AddressableManager.Instance;
        await manager.LoadCatalogs();

        if (manager.GetDownloadSizeBytes(AddressableLabel.AdditionalDownload) == 0)
            IDownloadDialogs.Current.ShowProgress(AssetDownloads.Current.Download(AddressableLabel.AdditionalDownload));

        while (!await manager.AdditionalBundleDownloads(int.MaxValue))
            await manager.DelaySeconds(1, Clock.Unscaled);
    }
}

internal sealed class PageSample() : AppSample(Popup_Page.Key, WebPages.ShowTerms);

internal sealed class OptionsSample() : AppSample(Piece_Option.Key, () => Piece_Option.Open().Forget());

internal sealed class AccountSample() : AppSample(
    Popup_Account_Option.Key, () => Popup_Account_Option.Open(Data_PopupAccountOption.OptionType.MoreSettings));

internal sealed class ConfirmationSample() : AppSample("piece_account_confirm", () => Popup_Account_Option.AskToStartOver().Forget());

internal sealed class ProfileSample() : AppSample(Popup_Profile.Key, Popup_Profile.Open);

internal sealed class NameSample() : AppSample(Piece_ProfileName.Key, Piece_ProfileName.Open);

internal sealed class PictureSample() : AppSample(Piece_ProfileChange.Key, Piece_ProfileChange.Open);

internal sealed class NameFormSample() : AppSample("popup_profilename", () => UiManager.Instance.OpenPopup<Popup_ProfileName>());

internal sealed class PictureFormSample() : AppSample("popup_profile_change", () => UiManager.Instance.OpenPopup<Popup_Profile_Change>());

internal sealed class TaggedProfileSample() : AppSample("pop_profile", () => CLobbyProfilePopupPresenter.Open());
