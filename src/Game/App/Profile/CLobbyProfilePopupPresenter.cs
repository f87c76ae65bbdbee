namespace Kav.App;

/// <summary>The captain's card among the popups that open by tag: name, VIP level, and the ways to the settings.</summary>
public sealed class CLobbyProfilePopupPresenter : CPopupPresenter<ILobbyProfilePopupView>
{
    public static CLobbyProfilePopupPresenter? Open() =>
        CPopupModel.Current.Open<CLobbyProfilePopupPresenter>(CConstants.PopupTag.Profile, config: new CLobbyProfilePopupConfig());

    protected override void Init()
    {
        var user = CUserInfo.Instance;

        user.NicknameAsOnChangeObservable.Subscribe(name => View.UserName = name).AddTo(this);
        user.PhotourlAsOnChangeObservable.Subscribe(icon => View.Thumbnail = ProfileDialog.Portrait(icon)).AddTo(this);
        user.VIPLevel.Subscribe(level => View.VipLevel = level).AddTo(this);

        View.OnClickPhotoSetAsObservable().Subscribe(_ => Piece_ProfileChange.Open()).AddTo(this);
        View.OnClickNameSetAsObservable().Subscribe(_ => Piece_ProfileName.Open()).AddTo(this);
        View.OnClickSoundAsObservable().Subscribe(_ => Piece_Option.Open(OptionTap.Audio).Forget()).AddTo(this);
        View.OnClickAccountAsObservable().Subscribe(_ => Piece_Option.Open(OptionTap.Account).Forget()).AddTo(this);
        View.OnClickLanguageAsObservable().Subscribe(_ => UiManager.Instance.ToastMessage(Words.Of("PROFILE_ONE_LANGUAGE"))).AddTo(this);
        View.OnClickHelpAsObservable().Subscribe(_ => WebPages.ShowHelpCenter(user.Useridx).Forget()).AddTo(this);
    }
}

public sealed class CLobbyProfilePopupConfig : CPopupConfig;
