using Engine.Assets.Pictures;

namespace Kav.App;

public interface ILobbyProfilePopupView : IPopupView
{
    Picture? Thumbnail { set; }

    int VipLevel { set; }

    string UserName { set; }

    Observable<Unit> OnClickNameSetAsObservable();

    Observable<Unit> OnClickPhotoSetAsObservable();

    Observable<Unit> OnClickSoundAsObservable();

    Observable<Unit> OnClickAccountAsObservable();

    Observable<Unit> OnClickLanguageAsObservable();

    Observable<Unit> OnClickHelpAsObservable();
}

public sealed class CLobbyProfilePopupView : CPopupView, ILobbyProfilePopupView
{
    [Child("txt_UserName")] private Label m_UserNameText = null!;
    [Child("txt_VipLevel")] private Label m_VipLevelText = null!;
    [Child("tex_Thumb")] private Image m_ThumbnailImage = null!;
    [Child("btn_NameSet")] private Button m_NameSetButton = null!;
    [Child("btn_PhotoSet")] private Button m_PhotoSetButton = null!;
    [Child("btn_Sound")] private Button m_SoundButton = null!;
    [Child("btn_Account")] private Button m_AccountButton = null!;
    [Child("btn_Language")] private Button m_LanguageButton = null!;
    [Child("btn_Help")] private Button m_HelpButton = null!;

    public Picture? Thumbnail
    {
        set => m_ThumbnailImage.Picture = value;
    }

    public int VipLevel
    {
        set => CUIFunc.SetText(m_VipLevelText, value, TextOptions.Number);
    }

    public string UserName
    {
        set => m_UserNameText.Text = value;
    }

    public Observable<Unit> OnClickNameSetAsObservable() => m_NameSetButton.Clicked;

    public Observable<Unit> OnClickPhotoSetAsObservable() => m_PhotoSetButton.Clicked;

    public Observable<Unit> OnClickSoundAsObservable() => m_SoundButton.Clicked;

    public Observable<Unit> OnClickAccountAsObservable() => m_AccountButton.Clicked;

    public Observable<Unit> OnClickLanguageAsObservable() => m_LanguageButton.Clicked;

    public Observable<Unit> OnClickHelpAsObservable() => m_HelpButton.Clicked;
}
