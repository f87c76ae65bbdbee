namespace Kav.Ui.Framework;

/// <summary>A text that is shown as it stands.</summary>
public sealed class CMessagePopupConfig : CPopupConfig
{
    public string? message;
}

public interface IMessagePopupView : IPopupView
{
    string Message { set; }

    Observable<Unit> OnClickOkayAsObservable();
}

public sealed class CMessagePopupView : CPopupView, IMessagePopupView
{
    [Child("txt_Message")]
    private RichText m_MessageText = null!;

    [Child("btn_Okay")]
    private Button m_SuccessOkayButton = null!;

    public string Message
    {
        set => m_MessageText.Text = value;
    }

    public Observable<Unit> OnClickOkayAsObservable() => m_SuccessOkayButton.Clicked;
}

/// <summary>Shows a text and reports its okay button. It stays until its close button or its opener closes it.</summary>
public sealed class CMessagePopupPresenter : CPopupPresenter<IMessagePopupView>
{
    private readonly Subject<CMessagePopupPresenter> m_OnOkay = new();

    public Observable<CMessagePopupPresenter> ObserveOkay() => m_OnOkay;

    protected override void Init()
    {
        View.Message = GetConfig<CMessagePopupConfig>().message ?? "";
        View.OnClickOkayAsObservable().Subscribe(_ => m_OnOkay.OnNext(this)).AddTo(this);
    }
}
