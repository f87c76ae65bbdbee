namespace Kav.Ui.Framework;

/// <summary>A question, and what its two answers do.</summary>
public sealed class CYesNoPopupConfig : CPopupConfig
{
    public string Title = "";
    public string Desc = "";
    public Action? OnClickYes;
    public Action? OnClickNo;
}

public interface IDefaultPopupView : IPopupView
{
    Button YesButton { get; }

    void SetTitle(string title);

    void SetDesc(string desc);
}

public interface IYesNoPopupView : IDefaultPopupView;

/// <summary>A window with a title, a text and a yes button.</summary>
public class CDefaultPopupView : CPopupView, IDefaultPopupView
{
    private Button btn_Yes = null!;

    [Child("txt_Title")]
    protected RichText? TitleText;

    [Child("txt_Desc")]
    protected RichText? DescText;

    public Button YesButton => btn_Yes;

    public void SetTitle(string title) => TitleText?.Text = title;

    public void SetDesc(string desc) => DescText?.Text = desc;
}

public sealed class CYesNoPopupView : CDefaultPopupView, IYesNoPopupView;

/// <summary>Asks a question. The close button stands for no; after a yes it is for the asker to close the popup.</summary>
public sealed class CYesNoPopupPresenter : CPopupPresenter<IYesNoPopupView>
{
    protected override void Init()
    {
        var config = GetConfig<CYesNoPopupConfig>();

        View.SetTitle(config.Title);
        View.SetDesc(config.Desc);
        View.YesButton.Clicked.Subscribe(_ => config.OnClickYes?.Invoke()).AddTo(this);
        View.CloseButton?.Clicked.Subscribe(_ => config.OnClickNo?.Invoke()).AddTo(this);
    }
}

/// <summary>The short way to ask a yes or no.</summary>
public static class UIPopup
{
    public static CYesNoPopupPresenter? Open(string title, string desc, Action? onClickYes = null, Action? onClickNo = null) =>
        CPopupModel.Current.Open<CYesNoPopupPresenter>(
            CConstants.PopupTag.YesNo,
            config: new CYesNoPopupConfig { Title = title, Desc = desc, OnClickYes = onClickYes, OnClickNo = onClickNo });
}
