using Kav.Assets;

namespace Kav.App;

// Which build, device and tables this is: a version for players, and a box of details for the game's makers.
public sealed partial class Panel_Login
{
    private SceneObject trs_DevInformation = null!;
    private Label txt_Version = null!;
    private Label txt_DeviceId = null!;
    private Label txt_Nickname = null!;
    private Label txt_EnvKey = null!;
    private Button btn_EnvLoad = null!;
    private Image sp_EnvLoadingCircle = null!;

    public static string GetActiveEnvKey() => CUserInfo.Instance.ActiveEnvKey;

    public async Task OnLoadEnvironment(bool forceReload)
    {
        ShowEnvironmentLoading(true);

        try
        {
            await Tables.LoadTablesByCdn(forceReload, GetActiveEnvKey(), nonPlayMode: false);
        }
        finally
        {
            if (IsAlive)
                ShowEnvironmentLoading(false);
        }
    }

    private void SetUpDevInformation()
    {
        var user = CUserInfo.Instance;

        trs_DevInformation.SetActive(Const.IsInternalBuild);
        btn_EnvLoad.Clicked.Subscribe(_ => OnLoadEnvironment(forceReload: true).Forget()).AddTo(this);
        user.ObserveEnvNickname.Merge(user.ObserveEnvTableKey).Subscribe(_ => ShowEnvironment()).AddTo(this);
    }

    private void ShowEnvironment()
    {
        txt_AppVersion.Text = CMiscFunc.GetAppVersion();
        txt_Version.Text = $"version: {Const.VersionLine} {CPreferences.NetworkType}";
        txt_DeviceId.Text = $"mid: {Preferences.DeviceName}";
        txt_Nickname.Text = CUserInfo.Instance.PrefEnvNickname;
        txt_EnvKey.Text = GetActiveEnvKey();
    }

    private void ShowEnvironmentLoading(bool isLoading)
    {
        btn_EnvLoad.Interactable = !isLoading;
        sp_EnvLoadingCircle.Object.SetActive(isLoading);
    }
}
