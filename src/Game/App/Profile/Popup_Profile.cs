namespace Kav.App;

/// <summary>The captain's card: picture, name, number and level.</summary>
public sealed class Popup_Profile : UiPopup
{
    public const string Key = "popup_profile";

    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private Button btn_Profile_NameSet = null!;
    private Button btn_Profile_ImageSet = null!;
    private Image tex_normalHeroThumb = null!;
    private Label txt_Name = null!;
    private Label txt_Num = null!;
    private Label txt_Lv = null!;

    public static void Open() => UiManager.Instance.OpenPopup(Key);

    public override void SetData(ISetData data) => txt_Name.Text = (data as Data_PopupProfile)?.nickname ?? CUserInfo.Instance.Nickname;

    protected override void OnCreated()
    {
        var user = CUserInfo.Instance;

        btn_Close.Clicked.Merge(btn_Background.Clicked).Subscribe(_ => Close()).AddTo(this);
        btn_Profile_NameSet.Clicked.Subscribe(_ => Piece_ProfileName.Open()).AddTo(this);
        btn_Profile_ImageSet.Clicked.Subscribe(_ => Piece_ProfileChange.Open()).AddTo(this);
        user.PhotourlAsOnChangeObservable.Subscribe(icon => tex_normalHeroThumb.Picture = ProfileDialog.Portrait(icon)).AddTo(this);
        user.NicknameAsOnChangeObservable.Subscribe(name => txt_Name.Text = name).AddTo(this);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        txt_Num.Text = $"{CUserInfo.Instance.Useridx}";
        txt_Lv.Text = Words.Of("PROFILE_POPUP_LEVELS", CUserInfo.Instance.Level.Value, CUserInfo.Instance.LeaderLevel);
    }
}

public sealed class Data_PopupProfile : ISetData
{
    public string nickname = "";
}
