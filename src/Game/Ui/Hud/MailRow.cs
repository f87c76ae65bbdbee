using Kav.Features.Popups.Mail;
using Ondrel;

namespace Kav.Ui.Hud;

/// <summary>A letter as a list holds it. The letter itself is shared with the screen.</summary>
public abstract class MailRowModel : IGridListModel, IGridCellModel
{
    public int index;
    public required CMailListPacket data;
    public Action<int>? callSelectFunc;

    /// <summary>Hears of an unread letter whose gifts have just expired.</summary>
    public Action<int>? callChangeStatusFunc;

    public bool isSelect;
}

/// <summary>A letter in a list: title, date, and a tag that counts down while its gifts wait.</summary>
public abstract class MailRow : UiBase, IModelCell<MailRowModel>
{
    private const int WaitingTag = 0;
    private const int ExpiredTag = 1;
    private const int ClaimedTag = 2;

    protected Label txt_Message_Title = null!;
    private Label txt_Message_Time = null!;
    private Button btn_main = null!;

    [Child("grp_Tag")]
    private List<Group_Tag> list_Tag = null!;

    private MailRowModel? cellModel;
    private double _recountAt;

    public void OnCellActive(MailRowModel model)
    {
        cellModel = model;
        (txt_Message_Title.Text, txt_Message_Time.Text) = (model.data.title, ServerDates.Day(model.data.send_time));
        btn_main.Action = () => model.callSelectFunc?.Invoke(model.data.id);
        SetTag(model);
        DrawState(model);
    }

    protected abstract void DrawState(MailRowModel model);

    protected override void OnUpdate()
    {
        if (cellModel is { data: { State: MailState.Unread, HasGifts: true } } && Time.Unscaled >= _recountAt)
            SetTag(cellModel);
    }

    private void SetTag(MailRowModel model)
    {
        var (mail, left) = (model.data, model.data.TimeLeft);

        _recountAt = Time.Unscaled + 1;

        if (mail is { State: MailState.Unread, HasGifts: true } && left < TimeSpan.Zero)
        {
            mail.State = MailState.SeenExpired;
            model.callChangeStatusFunc?.Invoke(mail.id);
        }

        var shown = mail.State switch { MailState.Unread => WaitingTag, MailState.Claimed => ClaimedTag, _ => ExpiredTag };

        for (var tag = 0; tag < list_Tag.Count; tag++)
            list_Tag[tag].trs_Tag.Object.SetActive(mail.HasGifts && tag == shown);

        if (mail.HasGifts && shown == WaitingTag)
            list_Tag[shown].txt_LeftTime.Text = MailRules.TimeLeftText(left);
    }

    /// <summary>One of the three things that a row can say of its gifts.</summary>
    public sealed class Group_Tag
    {
        public UiRect trs_Tag = null!;
        public Label txt_LeftTime = null!;
    }
}
