using Kav.Features.Popups.Mail;

namespace Kav.Ui.Hud;

public sealed class GridModel_MessageCell : MailRowModel;

/// <summary>A row of the message centre, where every other row is a shade darker.</summary>
public sealed class GridItem_MessageCell : MailRow
{
    private const int SelectedColor = 4;

    private Image sp_Icon_Open = null!;
    private Image sp_Icon_Close = null!;
    private Image sp_Reward = null!;
    private UiRect trs_BG_Select = null!;

    /// <summary>Even and odd unread, even and odd read, selected.</summary>
    [TemplateMember] private List<Color> txtColorList = null!;

    /// <summary>Unread, and read.</summary>
    [Child("grp_BG")]
    private List<Group_BG> list_BG = null!;

    protected override void DrawState(MailRowModel model)
    {
        var (ground, shade) = (model.data.IsUnread ? 0 : 1, model.index % 2);

        foreach (var (index, group) in list_BG.Index())
            group.trs_BG.Object.SetActive(index == ground);

        list_BG[ground].sp_BG_Idx_0.Object.SetActive(shade == 0);
        list_BG[ground].sp_BG_Idx_1.Object.SetActive(shade == 1);
        txt_Message_Title.Color = txtColorList[model.isSelect ? SelectedColor : ground * 2 + shade];
        sp_Icon_Close.Object.SetActive(model.data.IsUnread);
        sp_Icon_Open.Object.SetActive(!model.data.IsUnread);
        sp_Reward.Object.SetActive(model.data.HasGifts);
        trs_BG_Select.Object.SetActive(model.isSelect);
    }

    /// <summary>A ground in its two shades.</summary>
    public sealed class Group_BG
    {
        public UiRect trs_BG = null!;
        public Image sp_BG_Idx_0 = null!;
        public Image sp_BG_Idx_1 = null!;
    }
}
