using Kav.Features.Popups.Mail;

namespace Kav.Ui.Hud;

public sealed class GridModel_MailList : MailRowModel;

/// <summary>A row of the mailbox: sealed, opened or chosen.</summary>
public sealed class GridItem_MailList : MailRow
{
    private Image sp_BG_Idx_closed = null!;
    private Image sp_BG_Idx_opened = null!;
    private Image sp_BG_Idx_select = null!;
    private Image sp_Icon_Closed = null!;
    private Image sp_Icon_Opened = null!;
    private Image sp_Icon_Select = null!;

    protected override void DrawState(MailRowModel model)
    {
        Draw(model.isSelect, sp_BG_Idx_select, sp_Icon_Select, "letter_chosen");
        Draw(!model.isSelect && model.data.IsUnread, sp_BG_Idx_closed, sp_Icon_Closed, "white");
        Draw(!model.isSelect && !model.data.IsUnread, sp_BG_Idx_opened, sp_Icon_Opened, "letter_opened");
    }

    private void Draw(bool applies, Image ground, Image envelope, string titleColor)
    {
        ground.Object.SetActive(applies);
        envelope.Object.SetActive(applies);

        if (applies)
            txt_Message_Title.Color = Theme.Current.Color(titleColor);
    }
}
