namespace Kav.Features.Classic.Lab;

public interface IChangeHeroNamePopupView : IPopupView
{
    /// <summary>The text of the field.</summary>
    string HeroName { get; set; }

    string NameLength { set; }

    bool IsWarningLength { set; }

    bool IsWarningInfo { set; }

    bool EnabledChangeButton { set; }

    string RequiredResources { set; }

    bool ShowConfirmUI { set; }

    string ChangedName { set; }

    /// <summary>The present text on subscribing, then every change.</summary>
    Observable<string> OnChangeNameAsObservable();

    Observable<Unit> OnClickChangeAsObservable();

    Observable<Unit> OnClickConfirmBackAsObservable();

    Observable<Unit> OnClickConfirmChangeAsObservable();
}

public sealed class CChangeHeroNamePopupView : FadingPopupView, IChangeHeroNamePopupView
{
    [Child("trs_Input")]
    private SceneObject m_ChageUI = null!;

    [Child("inputtxt_Name")]
    private InputField m_NameInputField = null!;

    [Child("txt_Length")]
    private Label m_NameLengthText = null!;

    [Child("txt_Rule")]
    private Label m_InfoText = null!;

    [Child("txt_Fee")]
    private Label m_RequiredResourcesText = null!;

    [Child("btn_Change")]
    private Button m_ChangeButton = null!;

    [Child("trs_Confirm")]
    private SceneObject m_ConfirmUI = null!;

    [Child("txt_NewName")]
    private Label m_ConfirmChangedNameText = null!;

    [Child("btn_Edit")]
    private Button m_ConfirmBackButton = null!;

    [Child("btn_Confirm")]
    private Button m_ConfirmChangeButton = null!;

    public string HeroName { get => m_NameInputField.Text; set => m_NameInputField.Text = value; }

    public string NameLength { set => m_NameLengthText.Text = value; }

    public bool IsWarningLength { set => m_NameLengthText.Color = ColorOf(value); }

    public bool IsWarningInfo { set => m_InfoText.Color = ColorOf(value); }

    public bool EnabledChangeButton { set => m_ChangeButton.Interactable = value; }

    public string RequiredResources { set => m_RequiredResourcesText.Text = value; }

    public bool ShowConfirmUI
    {
        set
        {
            m_ChageUI.SetActive(!value);
            m_ConfirmUI.SetActive(value);

            if (!value)
                m_NameInputField.Focus();
        }
    }

    public string ChangedName { set => m_ConfirmChangedNameText.Text = value; }

    public Observable<string> OnChangeNameAsObservable() => m_NameInputField.Values;

    public Observable<Unit> OnClickChangeAsObservable() => m_ChangeButton.Clicked;

    public Observable<Unit> OnClickConfirmBackAsObservable() => m_ConfirmBackButton.Clicked;

    public Observable<Unit> OnClickConfirmChangeAsObservable() => m_ConfirmChangeButton.Clicked;

    private static Color ColorOf(bool isWarning) => Theme.Current.Color(isWarning ? "bad" : "soft");
}
