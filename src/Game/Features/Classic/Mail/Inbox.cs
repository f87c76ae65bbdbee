namespace Kav.Features.Classic.Mail;

/// <summary>A button that opens the message centre, with a mark that shows while there is new mail.</summary>
public sealed class Inbox : MonoBase
{
    private readonly SerialDisposable disposableMailBox = new();
    private Button btn_Menu = null!;
    private SceneObject trs_Notification = null!;

    public async Task CheckLobbyInfo()
    {
        if (await this.SendUnasked(new CGetLobbyInfoProtocolParameter()) is { } news)
            trs_Notification.SetActive(news.new_mail_count > 0);
    }

    protected override void OnCreated()
    {
        disposableMailBox.AddTo(this);
        btn_Menu.Action = Open;
    }

    private void Open() =>
        disposableMailBox.Disposable = Popup_MessageCenter.Open().refreshRedDot.Subscribe(_ => CheckLobbyInfo().Forget());
}
