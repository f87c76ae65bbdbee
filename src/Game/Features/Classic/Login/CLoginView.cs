using Engine.Animation;

namespace Kav.Features.Classic.Login;

/// <summary>What the older login's presenter needs of its widgets.</summary>
public interface ILoginView
{
    bool ButtonInteractable { set; }

    bool VisibleLoadingUI { set; }

    string LoadingMessage { set; }

    /// <summary>How far the game has loaded, from 0 to 1. The percentage takes the place of the message.</summary>
    float LoadingProgress { set; }

    string DeviceId { set; }

    string Version { set; }

    string Nickname { set; }

    bool EnableButtons { set; }

    bool IsEnvironmentLoading { set; }

    string EnvKey { set; }

    Observable<Unit> OnClickLoginAsObservable();

    Observable<Unit> OnClickLoadAsObservable();

    Observable<int> OnChangeEnvironmentAsObservable();

    Observable<Unit> OnChangeEnvLoadingAsObservable();
}

/// <summary>The older title screen: new game, continue, a gauge, and a box of details about the build.</summary>
public sealed class CLoginView : View, ILoginView
{
    private readonly Subject<int> m_OnChangeEnvironment = new();

    [Child("btn_Login")]
    private Button m_LoginButton = null!;

    [Child("btn_Load")]
    private Button m_LoadButton = null!;

    [Child("trs_Loading")]
    private SceneObject m_LoadingUI = null!;

    [Child("sp_Gage")]
    private Image m_LoadingGageImage = null!;

    [Child("txt_Gage")]
    private Label m_LoadingGageText = null!;

    [Child("txt_DeviceId")]
    private Label m_DeviceIdText = null!;

    [Child("txt_Version")]
    private Label m_VersionText = null!;

    [Child("txt_Nickname")]
    private Label m_NicknameText = null!;

    [Child("btn_EnvLoad")]
    private Button m_EnvironmentLoadingButton = null!;

    [Child("sp_EnvLoading")]
    private Animator m_EnvironmentLoadingImage = null!;

    [Child("txt_EnvKey")]
    private Label m_EnvKeyText = null!;

    public bool ButtonInteractable { set => m_LoginButton.Interactable = m_LoadButton.Interactable = value; }

    public bool VisibleLoadingUI { set => m_LoadingUI.SetActive(value); }

    public string LoadingMessage { set => m_LoadingGageText.Text = value; }

    public float LoadingProgress
    {
        set
        {
            var share = Math.Min(value, 1);
            (m_LoadingGageImage.Amount, m_LoadingGageText.Text) = (share, $"{(int)(share * 100)}%");
        }
    }

    public string DeviceId { set => m_DeviceIdText.Text = $"mid: {value}"; }

    public string Version { set => m_VersionText.Text = $"version: {value}"; }

    public string Nickname { set => m_NicknameText.Text = value; }

    public bool EnableButtons
    {
        set
        {
            m_LoginButton.Object.SetActive(value);
            m_LoadButton.Object.SetActive(value);
        }
    }

    public bool IsEnvironmentLoading
    {
        set
        {
            m_EnvironmentLoadingButton.Interactable = !value;
            m_EnvironmentLoadingImage.Play(value ? "ANI_EnvLoading" : "None");
        }
    }

    public string EnvKey { set => m_EnvKeyText.Text = value; }

    public Observable<Unit> OnClickLoginAsObservable() => m_LoginButton.Clicked;

    public Observable<Unit> OnClickLoadAsObservable() => m_LoadButton.Clicked;

    public Observable<int> OnChangeEnvironmentAsObservable() => m_OnChangeEnvironment;

    public Observable<Unit> OnChangeEnvLoadingAsObservable() => m_EnvironmentLoadingButton.Clicked;
}
