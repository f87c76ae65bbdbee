using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

/// <summary>A link that the player wants, and the key of the question that goes before it.</summary>
public sealed class CSoulDiveConfirmPopupConfig : CPopupConfig
{
    public long heroIdx;
    public long personaIdx;
    public string? bundleKey;

    /// <summary>Makes the link, with the input locked. False if it was refused or lost.</summary>
    public async Task<bool> Link(ILifetime sender)
    {
        using var busy = EventSystemScope.Lock();

        var request = new CApplyMountPersonaProtocolParameter { hero_idx = heroIdx, persona_idx = personaIdx, is_mount = true };

        if (await sender.Send(request) is null)
            return false;

        Sounds.Play("grow.grade");
        return true;
    }
}

public interface ISoulDiveConfirmPopupView : IPopupView
{
    string Title { set; }

    Observable<Unit> OnClickConfirmAsObservable();
}

public sealed class CSoulDiveConfirmPopupView : FadingPopupView, ISoulDiveConfirmPopupView
{
    [Child("txt_Question")]
    private Label m_TitleText = null!;

    [Child("btn_Confirm")]
    private Button m_ConfirmButton = null!;

    public string Title { set => m_TitleText.Text = value; }

    public Observable<Unit> OnClickConfirmAsObservable() => m_ConfirmButton.Clicked;
}

/// <summary>Asks before a link undoes another, and makes it.</summary>
public sealed class CSoulDiveConfirmPopupPresenter : CPopupPresenter<ISoulDiveConfirmPopupView>
{
    public static void Open(CSoulDiveConfirmPopupConfig config) =>
        CPopupModel.Current.Open<CSoulDiveConfirmPopupPresenter>(PopupTag.SoulDiveMessageBox, blockLayerCloseUse: true, config: config);

    protected override void Init()
    {
        var config = GetConfig<CSoulDiveConfirmPopupConfig>();

        View.OnClickConfirmAsObservable().Subscribe(_ => Confirm(config).Forget()).AddTo(this);
        View.Title = CLabUtils.GetClientString(config.bundleKey ?? "");
    }

    private async Task Confirm(CSoulDiveConfirmPopupConfig config)
    {
        if (await config.Link(this))
            ClosePopup();
    }
}
